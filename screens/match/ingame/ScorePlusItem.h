#pragma once
// One look of the points that fly off a target: "+10", and up to two lines with the reasons for extra points.
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Camera;
class TextMesh;
}  // namespace engine

class ScorePlusItem : public engine::Component {
public:
    engine::Ref<engine::TextMesh> Points, FirstExtra, SecondExtra;  // set by the scene; the last two may be missing

    void Setup(const std::string& points, const std::string& firstExtra, const std::string& secondExtra);
    engine::Bounds OnScreen(const engine::Camera& camera) const;  // its texts, in pixels
};
