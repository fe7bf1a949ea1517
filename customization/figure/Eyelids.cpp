#include "customization/figure/Eyelids.h"

#include "customization/figure/FigurePiece.h"
#include "engine/base/Hash.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

DESCRIBE(Eyelids) {
    type.Needs<FigurePiece>();
}

static constexpr float kClosing = 0.07f, kOpening = 0.13f;  // seconds

void Eyelids::OnStart() {
    chance_.Seed(static_cast<uint32_t>(engine::Hash32(Owner().Path())));
    untilShut_ = chance_.Range(1.0f, 4.0f);
}

void Eyelids::OnFrame() {
    static const engine::PropertyName kShut("_Shut");
    untilShut_ -= engine::Time::UnscaledDelta();  // goes on in a pause, so that no eyes stay shut
    if (untilShut_ < -kOpening) untilShut_ = chance_.Range(1.5f, 5.0f);
    float away = untilShut_ > 0 ? untilShut_ / kClosing : -untilShut_ / kOpening;
    Get<FigurePiece>()->properties.Set(kShut, engine::Clamp01(1.3f * (1 - away)));
}
