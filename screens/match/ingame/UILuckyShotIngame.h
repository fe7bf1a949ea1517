#pragma once
// The page over a lucky shot: wind, the speed of the swipe, a word on how it went, and the lesson about the wind.
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace engine {
class ClipPlayer;
class Graphic;
class Text;
}  // namespace engine
class PlayerShots;
class UIElasticInAndOut;
class UIPage;
class UISwipeSpeed;

class UILuckyShotIngame : public engine::Component {
public:
    using Object = engine::Ref<engine::SceneObject>;

    // Set by the scene
    Object feedbackContainer;
    engine::Ref<engine::Text> tfFeedback;
    engine::Ref<engine::ClipPlayer> feedbackAnim;
    engine::Ref<engine::Graphic> baseGlow;
    std::vector<engine::Ref<engine::Graphic>> imagesToChangeColor;
    Object windPlaceHolder, windPlaceholderTutorial;  // where the wind shows first
    Object windDirection;                             // an arrow; its parent is the indicator
    engine::Ref<engine::Text> tfWindSpeed;
    engine::Ref<engine::ClipPlayer> windAnim;
    engine::Ref<UISwipeSpeed> playerSwipeSpeedGo;
    Object topBar, currencyBarPlaceholder;
    Object tutorialUI;
    engine::Ref<engine::Text> tfTapToContinue;
    engine::Ref<UIElasticInAndOut> toolTipAnim;

    float lastSwipeSpeed = 0;  // km/h, as last shown

    void OnShow(UIPage* page);
    void OnHide(UIPage* page);

    void UpdateWindUi(float windSpeed, float angle, bool afterTutorial);
    void HideWindUI();
    void SetTouchSpeed(const PlayerShots* lastShot, bool visible);
    // `customAlpha` is the outline's opacity; 0 also hides the glow.
    void StartFeedback(const std::string& feedbackText, const engine::Color& feedbackColor,
                       const engine::Color& glowColor, float customAlpha);
    void ShowCurrencyBar();
    void HideCurrencyBar();

    void SetUIForTutorial(float windSpeed, float angle);
    void OnTutorialButtonRelease();

private:
    engine::SceneObject& WindIndicator() const;
    void PlaceWind(float windSpeed, float angle, const engine::SceneObject& place);
    engine::Routine GlideWind(bool afterTutorial);
    engine::Routine ShrinkWind();
    engine::Routine Tutorial();
    void StopTutorial();

    std::optional<engine::Vector2> windCorner_;
    engine::Vector3 windInitialPos_;  // the indicator's position in that corner, in world coordinates
    engine::RoutineHandle movingWind_, tutorial_;
};
