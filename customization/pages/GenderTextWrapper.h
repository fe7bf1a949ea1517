#pragma once
// Names the gender that was just chosen: slides in, stays for a while, and slides away.
#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
class RectTransform;
class Text;
}  // namespace engine

class GenderTextWrapper : public engine::Component {
public:
    engine::Ref<engine::CanvasGroup> canvasGroup;
    engine::Ref<engine::RectTransform> movedItem;
    engine::Ref<engine::Text> text;
    float showTime = 1.5f, animTime = 0.2f;  // seconds

    void Show();
    void Hide(bool force);  // forced: at once

    void OnCreate() override;
    void OnEnable() override { Hide(true); }
    void OnFrame() override;

private:
    void SlideTo(float time);

    float showTimer_ = 0, animTimer_ = 0;
    float stayPositionX_ = 0, stayWidth_ = 0;
};
