#pragma once
// The card of one item of a progressive offer: how many are collected, and the button that buys one more.
#include "engine/scene/Component.h"
#include "promotions/game/panels/PromoPriceRow.h"

struct POMItemUIDataSO;
namespace engine {
class Button;
class Graphic;
}  // namespace engine

class UIPOMItem : public engine::Component {
public:
    using Part = engine::Ref<engine::Graphic>;

    // Set by the scene
    engine::Ref<engine::SceneObject> contentHolder, completedGo;
    engine::Ref<engine::Text> tfProgress, tfMultiplier;
    engine::Ref<engine::Button> btBuy;
    PromoPriceRow price;
    Part progressBar, bottomStroke, stroke, blackStroke, background, background2, priceUnderline;
    Part gradient, topGradient, insideGradient, insideStroke;

    void Setup(int buttonIndex, const engine::SceneObject& content, const POMItemUIDataSO& colors);
    void Refresh();
    void Deactivate();  // the offer has ended
    void Signal_OnBuyRelease();

private:
    void Paint(const POMItemUIDataSO& colors);

    int buttonIndex_ = 0;
};
