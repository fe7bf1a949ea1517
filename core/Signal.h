#pragma once
// Calls methods by name: each target is a scene object and the name of a method, called on every component of the
// object that has it. Buttons, pages and popups reach the game's handlers this way. In content:
//     <UIButton onReleaseEvent="ShopPage.Signal_OnBuyRelease; .Signal_OnRelease"/>  ".Name": on the same object
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/scene/NamedCall.h"

namespace Vosk::Core {

using SignalTarget = engine::NamedCall;

class Signal {
public:
    Signal() = default;
    static Signal CreateVoid() { return {}; }
    template <class T>
    static Signal Create() {  // T is the type of the handlers' argument
        Signal signal;
        signal.argType_ = &typeid(T);
        return signal;
    }
    const std::type_info* ArgType() const { return argType_; }  // nullptr without argument

    // Calls the targets in the order in which they were added. Handlers may change the list; the changes count from the
    // next call on. A target without such a method, or whose object is destroyed or inactive, is skipped.
    void Invoke(const engine::Value& value = {}) const;

    void AddTarget(engine::SceneObject& object, std::string_view method);
    void RemoveTarget(const engine::SceneObject* object, std::string_view method);
    void RemoveTarget(const engine::SceneObject* object);  // nullptr: all whose objects are destroyed
    void RemoveAllTargets() { targets_.clear(); }
    const std::vector<SignalTarget>& Targets() const { return targets_; }

private:
    friend struct engine::FieldTraits<Signal>;
    std::vector<SignalTarget> targets_;
    const std::type_info* argType_ = nullptr;
};

}  // namespace Vosk::Core

template <>
struct engine::FieldTraits<Vosk::Core::Signal> {
    static bool Parse(const FieldSource& source, Vosk::Core::Signal& signal);
    static std::string Text(const Vosk::Core::Signal& signal);
    static void Redirect(Vosk::Core::Signal& signal, const CloneMap& map);
};
