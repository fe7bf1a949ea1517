#include "match/shooting/GhostLineRenderer.h"

#include <algorithm>

#include "engine/draw/effects/LineRenderer.h"
#include "engine/draw/Material.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

DESCRIBE(GhostLineRenderer) {
    type.Needs<engine::LineRenderer>();
    FIELDS(DesiredShowIntensity, ShowSpeed);
}

void GhostLineRenderer::OnCreate() {
    ClearAndHide();
}

void GhostLineRenderer::SetData(const std::vector<engine::Vector3>& positions) {
    Get<engine::LineRenderer>()->points = positions;
}

void GhostLineRenderer::SetCachedData() {
    if (!cachedPositions_.empty()) SetData(cachedPositions_);
}

// Long lines repeat their picture more often.
static float Tiling(const std::vector<engine::Vector3>& points) {
    float s = 0;
    for (size_t i = 1; i < points.size(); ++i) s += 10000 * (points[i] - points[i - 1]).SqrLength();
    return 3.385773f + 0.6884609f * s - 0.003729076f * s * s + 0.000007587512f * s * s * s;
}

void GhostLineRenderer::Show() {
    auto* line = Get<engine::LineRenderer>();
    if (auto material = line->OwnMaterial()) material->SetTiling("_MainTex", {Tiling(line->points), 1}, {});
    shouldBeVisible_ = true;
    SetOn(true);
}

void GhostLineRenderer::ClearAndHide() {
    shouldBeVisible_ = false;
    SetData({});
    cachedPositions_.clear();
    SetAlpha(0);
    SetOn(false);
}

void GhostLineRenderer::OnFrame() {
    float step = ShowSpeed * engine::Time::Delta();
    if (shouldBeVisible_ && currentAlpha_ < DesiredShowIntensity) {
        SetAlpha(std::min(currentAlpha_ + step, DesiredShowIntensity));
    } else if (!shouldBeVisible_) {
        SetAlpha(std::max(currentAlpha_ - step, 0.0f));
        if (currentAlpha_ == 0) SetOn(false);
    }
}

void GhostLineRenderer::SetAlpha(float alpha) {
    currentAlpha_ = alpha;
    auto* line = Get<engine::LineRenderer>();
    line->SetColors(line->colors.At(0).WithAlpha(alpha), line->colors.At(1).WithAlpha(alpha));
}

void GhostLineRenderer::SetOn(bool on) {
    SetEnabled(on);
    Get<engine::LineRenderer>()->SetEnabled(on);
}
