#include "stage/effects/ParticleCameraRatioFitter.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "ui/layout/UIRatioAdapter.h"

DESCRIBE(ParticleCameraRatioFitter) {
    type.Needs<engine::Camera>();
    FIELDS(uiRatioReference, autoFit, fitterEnabled);
    METHODS(Fit);
}

void ParticleCameraRatioFitter::OnEnable() {
    if (autoFit && fitterEnabled) Fit();
}

void ParticleCameraRatioFitter::Fit() {
    const engine::Canvas* canvas = uiRatioReference ? engine::Canvas::Of(uiRatioReference->Owner()) : nullptr;
    if (!canvas) return;
    const float height = canvas->Get<engine::RectTransform>()->Height();
    const float bottom = (uiRatioReference->BottomMargin() + FOOTER_HEIGHT) / height;
    const float share = 1 - (uiRatioReference->TopMargin() + HEADER_HEIGHT) / height - bottom;
    auto* camera = Get<engine::Camera>();
    camera->viewport = {0, bottom, 1, share};
    camera->orthographicSize = 5 * share;
    const engine::Vector3 place = Owner().Position();
    Owner().SetPosition({place.x, 2 * bottom + share - 1, place.z});
}
