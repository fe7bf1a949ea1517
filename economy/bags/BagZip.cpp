#include "economy/bags/BagZip.h"

#include <cmath>

#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

using namespace engine;

DESCRIBE(BagZip) {
    FIELDS(cloth, slider, from, to, gape);
}

void BagZip::Close() {
    aim_ = opened_ = 0;
    opens_ = false;
}

void BagZip::OnLateFrame() {
    const float seconds = Time::Delta();
    opened_ =
        opens_ ? Lerp(opened_, 1.0f, 1 - std::exp(-11 * seconds)) : std::max(Clamp01(aim_), opened_ - 1.5f * seconds);
    slider->SetLocalPosition(Lerp(from, to, opened_));
    cloth->OwnMaterial()->Set("_Zip", opened_);
    cloth->OwnMaterial()->Set("_Gape", gape);
}
