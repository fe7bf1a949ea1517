#pragma once
// Shows the line of an earlier swipe, and fades it in and out. On the object of its line renderer.
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class GhostLineRenderer : public engine::Component {
public:
    float DesiredShowIntensity = 0.5f;  // alpha
    float ShowSpeed = 3;                // alpha a second

    void SetData(const std::vector<engine::Vector3>& positions);
    void CacheData(const std::vector<engine::Vector3>& positions) { cachedPositions_ = positions; }
    void SetCachedData();
    void Show();
    void Hide() { shouldBeVisible_ = false; }
    void ClearAndHide();  // at once

    void OnCreate() override;
    void OnFrame() override;

private:
    void SetAlpha(float alpha);
    void SetOn(bool on);

    std::vector<engine::Vector3> cachedPositions_;
    bool shouldBeVisible_ = false;
    float currentAlpha_ = 0;
};
