#pragma once
// Over the lessons on the pitch: a line of text, a button that leads on, and a hand that shows a swipe again and again.
// All of it takes real time, since a lesson may stop the game's.
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace engine {
class Animator;
class Canvas;
class RectTransform;
class Text;
class TrailRenderer;
class UIImage;
}  // namespace engine

class UITutorialIngamePage : public engine::Component {
public:
    engine::Ref<engine::RectTransform> hand;  // anchored at the upper left corner
    engine::Ref<engine::RectTransform> description;
    engine::Ref<engine::RectTransform> button;
    engine::Ref<engine::Text> tfOtherLanguage;  // on the button that changes to it

    bool animating = false;              // the hand goes on showing
    engine::Vector2 swipeFrom, swipeTo;  // this, in pixels

    void OnShow();
    void Signal_OnLanguageRelease();
    void ShowToolTip(const std::string& text);
    void ShowToolTipOfKey(const std::string& key);  // which follows the language
    void HideToolTip();
    void ShowButton(bool shown);
    void Step();  // the button's

    void ShowHand();  // the one on the button taps
    void HideHand();  // the travelling one
    void Animate(engine::Vector2 start, engine::Vector2 end, bool showTrail);
    void EndAnim();
    bool IsAnimOutdated() const;  // the window has got another size since

private:
    void Initialize();
    void ShowOtherLanguage();
    engine::Text& Words() const;
    engine::Routine Travel(engine::Vector2 start, engine::Vector2 end);
    engine::Routine FadeIn();
    engine::Routine FadeOut();
    engine::Routine Vanish();
    void Tint(const engine::Color& color);
    void DrawTrail(bool draws);

    engine::Ref<engine::Canvas> canvas_;
    engine::Ref<engine::UIImage> handImg_;
    engine::Ref<engine::TrailRenderer> handTrail_;
    engine::Ref<engine::Animator> anim_;
    std::string toolTipKey_;
    engine::Vector2 screen_;  // its size when the hand began
};
