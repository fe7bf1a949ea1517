#pragma once
// An outline around the text mesh on the same object, made of copies a little behind it, shifted in all directions.
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Camera;
class TextMesh;
}  // namespace engine

class TextMeshOutline : public engine::Component {
public:
    static constexpr int SN = 16;  // copies

    engine::Ref<engine::Camera> refCamera;
    float pixelSize = 1;                     // in that camera's picture
    engine::Color outlineColor{0, 0, 0, 1};  // its opacity follows the text's
    bool resolutionDependant = false;        // twice as wide on screens with a side above doubleResolution
    int doubleResolution = 1024;
    float textDepth = 0.1f;

    void OnCreate() override;
    void OnLateFrame() override { Setup(true); }
    void Setup(bool showOutline);
    static engine::Vector3 GetOffset(int i);

private:
    std::vector<engine::Ref<engine::TextMesh>> outlines_;
};
