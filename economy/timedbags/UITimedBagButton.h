#pragma once
// All timed bags and the free coins in one button. The main page shows the bar instead.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class UIPlayAnimWithFrequence;
enum class BagCategory;
namespace engine {
class Button;
class Text;
class UIImage;
}  // namespace engine

class UITimedBagButton : public engine::Component {
public:
    static inline engine::PerRun<bool> pressed;  // a bag is being opened: other buttons ignore presses

    // Set by the scene
    engine::Ref<engine::Button> button;
    engine::Ref<engine::UIImage> bg, bagIcon, currencyIconBig, currencyIconSmall;
    engine::Ref<engine::Text> tfLabel;
    engine::Ref<UIPlayAnimWithFrequence> playAnimWithFrequence;
    engine::Ref<engine::SceneObject> parentUiElement;

    bool isBonusReady = false, thereAreBags = false, thereAreBagsReady = false;

    void Setup();
    void UpdateText();
    void Signal_OnTimedBagsRelease();
    void Signal_onNormal();
    void Signal_onOver() { Signal_onNormal(); }
    void Signal_onDisabled();

private:
    void ShowBag(BagCategory category, const std::string& label, const engine::Color& color);
    void ShowBonus();
};
