#pragma once
#include "engine/scene/Component.h"

// Holds content that came into the scene from a package.
class AssetBundleContainer : public engine::Component {
public:
    virtual int GetChildCount() const = 0;
};
