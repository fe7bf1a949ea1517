#include "core/Signal.h"

#include <algorithm>

#include "engine/scene/Type.h"

namespace Vosk::Core {

void Signal::Invoke(const engine::Value& value) const {
    const std::vector<SignalTarget> targets = targets_;
    for (const SignalTarget& target : targets) target.Invoke(value);
}

void Signal::AddTarget(engine::SceneObject& object, std::string_view method) {
    targets_.push_back({&object, std::string(method), {}});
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

bool FieldTraits<Signal>::Parse(const FieldSource& source, Signal& signal) {
    return fields::Parse(source, signal.targets_);
}

std::string FieldTraits<Signal>::Text(const Signal& signal) {
    return fields::Get(signal.targets_).Text();
}

void FieldTraits<Signal>::Redirect(Signal& signal, const CloneMap& map) {
    fields::Redirect(signal.targets_, map);
}

}  // namespace engine
