#pragma once
// A speech bubble that explains something on a page. InfoBalloonShower creates it. It shows until Hide() is called,
// whose delay is game time.
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class RtlTextEx;
namespace engine {
class Animator;
class RectTransform;
}  // namespace engine

class InfoBalloonImage : public engine::Component {
public:
    using Rect = engine::RectTransform;

    // Of the template. The upper pointer shows when the balloon hangs below what it explains; the pivots are the tips.
    engine::Ref<Rect> topTriangle, bottomTriangle, topPivot, bottomPivot;
    engine::Ref<Rect> content;  // grows with the text
    engine::Ref<engine::Animator> animation;
    engine::Ref<RtlTextEx> textUI;

    engine::Event<InfoBalloonImage*> onDisable;

    // Points at a place on `anchoredObj`: `anchorPivot` is a share of its size from the upper left corner, `offset` is
    // added in units. It becomes a child of `parent`, or of `anchoredObj` when there is none.
    void Setup(const std::string& text, Rect* anchoredObj, engine::SceneObject* parent, engine::Vector2 anchorPivot,
               engine::Vector2 offset, bool upsideDown);
    void SetColor(const engine::Color& color);  // of the text
    void SetMaxWidth(float width);              // of the text; below 0: as the screen allows
    void Hide(float delay = 0);                 // seconds

    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void Place();
    void KeepOnScreen();
    void PlaySwishSound() const;

    engine::Ref<Rect> anchoredObj_, tip_;
    engine::Vector2 anchoredPos_;  // from the upper left corner
    engine::Vector2 placedSize_;   // of `content` at the last Place()
    double futureHide_ = -1;       // game time; -1: never
};
