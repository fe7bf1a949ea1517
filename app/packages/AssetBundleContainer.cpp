#include "app/packages/AssetBundleContainer.h"

#include "engine/scene/Type.h"

DESCRIBE(AssetBundleContainer) {}
