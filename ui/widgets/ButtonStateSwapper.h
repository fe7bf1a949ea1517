#pragma once
// Shows one of several objects by the state of a button, such as a tab. Without an object for "over" or "selected", the
// normal one shows.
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
    // Sent with this component, just before the object of that state shows.
    Vosk::Core::Signal onNormalSignal = Vosk::Core::Signal::Create<ButtonStateSwapper*>();
    Vosk::Core::Signal onOverSignal = Vosk::Core::Signal::Create<ButtonStateSwapper*>();
    Vosk::Core::Signal onDisabledSignal = Vosk::Core::Signal::Create<ButtonStateSwapper*>();
    Vosk::Core::Signal onSelectedSignal = Vosk::Core::Signal::Create<ButtonStateSwapper*>();

    void SetSelected(bool value);
    bool IsSelected() const { return selected_; }
    // Both last until the next frame. Then the button's `interactable` decides again, unless it is selected.
    void SetEnabled();
    void SetDisabled();
    void UpdateGfx();
    // Calls `action` for that kind of touch on the button.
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
