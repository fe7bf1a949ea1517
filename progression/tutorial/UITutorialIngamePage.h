#pragma once
// Over the lessons on the pitch: a line of text, a button that leads on, and a hand that shows a swipe again and again.
// All of it runs in real time, since a lesson may stop the game's clock.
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

    bool animating = false;              // the hand repeats the swipe
    engine::Vector2 swipeFrom, swipeTo;  // the swipe's start and end, in pixels

    void OnShow();
    void Signal_OnLanguageRelease();
    void ShowToolTip(const std::string& text);
    void ShowToolTipOfKey(const std::string& key);  // translates it again when the language changes
    void HideToolTip();
    void ShowButton(bool shown);
    void Step();  // called by the button

    void ShowHand();  // the hand that taps the button
    void HideHand();  // the hand that shows the swipe
    void Animate(engine::Vector2 start, engine::Vector2 end, bool showTrail);
    void EndAnim();
    bool IsAnimOutdated() const;  // the window's size has changed since Animate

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
    engine::Vector2 screen_;  // the window's size at Animate
};
