#include "engine/scene/NamedCall.h"

#include <algorithm>

#include "engine/scene/Type.h"

namespace engine {

void NamedCall::Invoke(const Value& value) const {
    if (object) object->Send(method, argument.empty() ? value : Value(argument));
}

static bool Answers(const SceneObject& object, std::string_view method) {
    const auto& components = object.Components();
    return std::any_of(components.begin(), components.end(), [&](const Component* component) {
        return component && component->Type().FindMethod(method, false);
    });
}

bool FieldTraits<NamedCall>::Parse(const FieldSource& source, NamedCall& call) {
    std::string_view text = source.Text(), argument;
    if (size_t start = text.find('('); start != text.npos && text.ends_with(')')) {
        argument = text.substr(start + 1, text.size() - start - 2);
        text = text.substr(0, start);
    }
    size_t dot = text.rfind('.');
    std::string_view path = dot == text.npos ? "" : text.substr(0, dot);
    SceneObject* object = source.Object(path);
    call = {object, std::string(text.substr(dot + 1)), std::string(argument)};
    if (!object) return false;
    return Answers(*object, call.method) ||
           source.Fail(Str("nothing on ", object->Path(), " answers to ", call.method));
}

std::string FieldTraits<NamedCall>::Text(const NamedCall& call) {
    return Str(call.object ? call.object->Path() : "none", ".", call.method,
               call.argument.empty() ? "" : "(" + call.argument + ")");
}

void FieldTraits<NamedCall>::Redirect(NamedCall& call, const CloneMap& map) {
    if (Entity* copy = map.Find(call.object.Get())) call.object = static_cast<SceneObject*>(copy);
}

bool ParseCalls(const FieldSource& source, std::vector<NamedCall>& calls) {
    return fields::Parse(source, calls);
}
std::string TextOfCalls(const std::vector<NamedCall>& calls) {
    return fields::Get(calls).Text();
}

}  // namespace engine
