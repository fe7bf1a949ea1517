#include "core/Signal.h"

#include <algorithm>

#include "engine/scene/Type.h"

namespace Vosk::Core {

void Signal::Invoke(const engine::Value& value) const {
    const std::vector<SignalTarget> targets = targets_;
    for (const SignalTarget& target : targets)
        if (target.object) target.object->Send(target.method, value);
}

void Signal::AddTarget(engine::SceneObject& object, std::string_view method) {
    targets_.push_back({&object, std::string(method)});
}

void Signal::RemoveTarget(const engine::SceneObject* object, std::string_view method) {
    std::erase_if(targets_,
                  [&](const SignalTarget& target) { return target.object == object && target.method == method; });
}

void Signal::RemoveTarget(const engine::SceneObject* object) {
    std::erase_if(targets_, [&](const SignalTarget& target) { return target.object == object; });
}

}  // namespace Vosk::Core

namespace engine {

using Vosk::Core::Signal;
using Vosk::Core::SignalTarget;

static bool Answers(const SceneObject& object, std::string_view method) {
    const auto& components = object.Components();
    return std::any_of(components.begin(), components.end(), [&](const Component* component) {
        return component && component->Type().FindMethod(method, false);
    });
}

bool FieldTraits<Signal>::Parse(const FieldSource& source, Signal& signal) {
    signal.targets_.clear();
    bool good = true;
    for (const FieldSource& item : source.Items()) {
        std::string_view text = item.Text();
        size_t dot = text.rfind('.');
        std::string_view path = dot == text.npos ? "" : text.substr(0, dot), method = text.substr(dot + 1);
        SceneObject* object = item.Object(path);
        if (object && !Answers(*object, method))
            good = item.Fail(Str("nothing on ", object->Path(), " answers to ", method));
        else if (object)
            signal.AddTarget(*object, method);
        else
            good = false;
    }
    return good;
}

std::string FieldTraits<Signal>::Text(const Signal& signal) {
    std::string text;
    for (const SignalTarget& target : signal.targets_)
        text += Str(text.empty() ? "" : "; ", target.object ? target.object->Path() : "none", ".", target.method);
    return text;
}

void FieldTraits<Signal>::Redirect(Signal& signal, const CloneMap& map) {
    for (SignalTarget& target : signal.targets_)
        if (Entity* copy = map.Find(target.object.Get())) target.object = static_cast<SceneObject*>(copy);
}

}  // namespace engine
