#include "stage/animation/FlagsEmissionSet.h"

#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Type.h"

DESCRIBE(FlagsEmissionSet) {
    FIELDS(emission, materialTextName, textureArray);
    METHODS(setEmission, setTexture);
}

std::shared_ptr<engine::Material> FlagsEmissionSet::OwnMaterial() const {
    auto* renderer = Get<engine::Renderer>();
    return renderer ? renderer->OwnMaterial() : nullptr;
}

void FlagsEmissionSet::setEmission() {
    if (auto material = OwnMaterial()) material->Set("_Emission", emission);
}

void FlagsEmissionSet::setTexture(int stadiumnumber) {
    if (stadiumnumber < 0 || stadiumnumber >= std::ssize(textureArray)) return;
    if (auto material = OwnMaterial()) material->Set(materialTextName, textureArray[stadiumnumber]);
}
