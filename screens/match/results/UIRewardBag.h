#pragma once
// The timed bag of a match on the results page: it is revealed and flies to the home button. Or a note says why there
// is none.
#include <functional>
#include <string>

#include "engine/draw/effects/Curve.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace engine {
class CanvasGroup;
class ClipPlayer;
class Text;
class UIImage;
}  // namespace engine
enum class BagCategory;

class UIRewardBag : public engine::Component {
public:
    using Object = engine::Ref<engine::SceneObject>;
    using Callback = std::function<void()>;

    // Set by the scene
    engine::Ref<engine::CanvasGroup> timedBagAnimParent;
    engine::Ref<engine::UIImage> timedBagAnimBg, timedBagAnimIcon, timedBagAnimShadow;
    Object timedBagAnimPlaceholder;  // stands for the bag until it is revealed
    Object timedBagAnimTextParent;
    engine::Ref<engine::Text> timedBagAnimTextName;
    Object timedBagsParticles;
    Object timedBag_CommonParticlePrefab, timedBag_PremiumParticlePrefab, timedBag_VipParticlePrefab;
    engine::Color commonTextStrokeColor, premiumTextStrokeColor, vipTextStrokeColor;
    engine::Curve timedBagMovementCurve{0, 1}, timedBagScaleCurve{0, 1};
    engine::Ref<engine::ClipPlayer> noTimedBagAnimParent;
    engine::Ref<engine::Text> noTimedBagText;

    // `onDone` is called when the page may go on; not when it is hidden before.
    void ShowBagAnim(BagCategory category, float delay, Callback onDone);
    void ShowNoBagAnim(const std::string& textKey, Callback onDone);
    void Hide();

    void OnCreate() override;

private:
    engine::Routine Award(BagCategory category, float delay, Callback onDone);
    engine::Routine Reveal(BagCategory category);
    engine::Routine FlyHome();
    engine::Routine Note(Callback onDone);
    void Celebrate(BagCategory category);
    static void LightHome(float share);

    engine::Vector3 iconPlace_;
    engine::Color backgroundColor_, shadowColor_;
    Object burst_;
};
