#pragma once
// How a button looks, by an object for each state: tabs, and buttons that are switched off. Where there is none for the
// pointer over it or for a selected one, the normal one stands in.
#include <functional>

#include "core/Signal.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/ui/EventTrigger.h"

class RtlTextEx;
namespace engine {
class Button;
class UIImage;
}  // namespace engine

class ButtonStateSwapper : public engine::Component {
public:
    // Set by the scene; all objects are optional
    engine::Ref<engine::SceneObject> normalGameObject, overGameObject, disabledGameObject, selectedGameObject;
    engine::Ref<RtlTextEx> tfLabel;
    engine::Color labelNormalColor, labelOverColor, labelDisabledColor, labelSelectedColor;
    engine::Ref<engine::UIImage> icon;
    engine::Color iconNormalColor, iconOverColor, iconDisabledColor, iconSelectedColor;
    // With this component, when the object of that state comes up.
    Vosk::Core::Signal onNormalSignal = Vosk::Core::Signal::Create<ButtonStateSwapper*>();
    Vosk::Core::Signal onOverSignal = Vosk::Core::Signal::Create<ButtonStateSwapper*>();
    Vosk::Core::Signal onDisabledSignal = Vosk::Core::Signal::Create<ButtonStateSwapper*>();
    Vosk::Core::Signal onSelectedSignal = Vosk::Core::Signal::Create<ButtonStateSwapper*>();

    void SetSelected(bool value);
    bool IsSelected() const { return selected_; }
    // Until the next frame, when the button's own `interactable` counts, unless it is selected.
    void SetEnabled();
    void SetDisabled();
    void UpdateGfx();
    // Events for touches on the button.
    void AddEventTrigger(std::function<void(engine::PointerEvent&)> action, engine::PointerEventKind triggerType);
    void AddEventTrigger(std::function<void()> action, engine::PointerEventKind triggerType);
    void OnPointerEnter(engine::PointerEvent& data);
    void OnPointerExit(engine::PointerEvent& data);

    void OnCreate() override;
    void OnStart() override { UpdateGfx(); }
    void OnFrame() override;

private:
    void SetOver(bool over);

    engine::Ref<engine::Button> button_;
    bool isButtonEnabled_ = true, isOver_ = false, selected_ = false;
};
