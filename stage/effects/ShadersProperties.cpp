#include "stage/effects/ShadersProperties.h"

#include "engine/scene/Type.h"

DESCRIBE(ShadersProperties) {}

const ShadersProperties::Keys& ShadersProperties::Ids() {
    static const Keys keys;
    return keys;
}
