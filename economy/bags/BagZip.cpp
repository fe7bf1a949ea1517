#include "economy/bags/BagZip.h"

#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

using namespace engine;

DESCRIBE(BagZip) {
    FIELDS(cloth, slider, from, to, opened, gape);
    METHODS(Shown);
}

void BagZip::OnLateFrame() {
    pulled_ = std::max(Clamp01(aim_), pulled_ - 1.5f * Time::Delta());
    slider->SetLocalPosition(Lerp(from, to, Shown()));
    cloth->OwnMaterial()->Set("_Zip", Shown());
    cloth->OwnMaterial()->Set("_Gape", gape);
}
