#pragma once
// A flat box that can be touched: the buttons, scrollers and text fields of ui/core have one.
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

namespace engine {

class BoxCollider2D : public Component {
public:
    Vector2 offset;  // of its center, from the object
    Vector2 size{1, 1};

    bool Contains(const Vector2& worldPoint) const;
    // All that contain the point, the oldest first, at most 16.
    static std::vector<BoxCollider2D*> AllAt(const Vector2& worldPoint, LayerMask mask = {});

    void OnEnable() override;
    void OnDisable() override;

private:
    const unsigned number_ = ++made_;
    static inline unsigned made_ = 0;
};

}  // namespace engine
