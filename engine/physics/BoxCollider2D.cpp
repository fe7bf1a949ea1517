#include "engine/physics/BoxCollider2D.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(BoxCollider2D) {
    FIELDS(offset, size);
}

constexpr size_t kMostAtOnePoint = 16;

static std::vector<BoxCollider2D*> live;

void BoxCollider2D::OnEnable() {
    auto later = [](const BoxCollider2D* a, const BoxCollider2D* b) { return a->number_ < b->number_; };
    live.insert(std::upper_bound(live.begin(), live.end(), this, later), this);
}

void BoxCollider2D::OnDisable() {
    std::erase(live, this);
}

bool BoxCollider2D::Contains(const Vector2& worldPoint) const {
    Vector3 local = Owner().ToLocal({worldPoint, Owner().Position().z});
    return std::abs(local.x - offset.x) * 2 <= size.x && std::abs(local.y - offset.y) * 2 <= size.y;
}

std::vector<BoxCollider2D*> BoxCollider2D::AllAt(const Vector2& worldPoint, LayerMask mask) {
    std::vector<BoxCollider2D*> found;
    for (BoxCollider2D* box : live)
        if (found.size() < kMostAtOnePoint && mask.Has(box->Owner().Layer()) && box->Contains(worldPoint))
            found.push_back(box);
    return found;
}

}  // namespace engine
