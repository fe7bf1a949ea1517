#pragma once
// What the sources of this folder share to talk to the device. Nothing else includes it.
#include <cstdint>
#include <memory>

#include "engine/base/Math.h"
#include "engine/draw/Geometry2D.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/Shader.h"

namespace engine {

class Material;

namespace pipeline {

// What a shader is compiled with, besides its level.
enum Feature : unsigned { kSkinned = 1, kFog = 2, kShadows = 4, kMasked = 8 };
constexpr int kMaxBones = 64;
constexpr int kPointLights = 4;

// The same for all that a camera draws; laid out as the block of that name in common.glsl.
struct View {
    Matrix4 viewProjection;
    Matrix4 shadow;  // from the world into the shadow map
    Vector4 eye;     // w: 0 for an orthographic camera, whose gaze is then in xyz
    Vector4 gaze;    // depth of a point = dot(gaze.xyz, point) + gaze.w
    Vector4 fogColor;
    // x: 1 / (end - start), y: end. Without fog it begins far away: a figure that stands in the menu and on the pitch
    // needs one shader, and not another one just when the match begins.
    Vector4 fog{1, 1e6f, 0, 0};
    Vector4 sky, equator, ground;
    Vector4 sun;                       // towards it; w: how soft its shadows' edges are, on their map
    Vector4 sunColor;                  // w: how dark its shadows are
    Vector4 pointPlace[kPointLights];  // w: 1 / range²
    Vector4 pointColor[kPointLights];
    Vector4 time;  // x: game time, y: real time; both wrap after an hour
};

// An image in front of which nothing shows but where it is opaque, as one of a canvas' rectangles.
struct Mask {
    std::shared_ptr<Texture> texture;
    Matrix4 fromWorld;  // into 0..1 across the rectangle
    Vector4 uv;         // left, bottom, right, top of the picture
    Vector4 border;     // left, bottom, right, top, as shares of the rectangle
    Vector4 borderUv;   // the same as shares of the picture
    bool operator==(const Mask&) const = default;
};

bool IsMirrored(const Matrix4& place);  // then clockwise becomes anticlockwise

void Open();
void Close();

// The part of the target that is drawn into from now on, in pixels from the lower left, and what is cleared of it.
void SetArea(const Rect& area, const Color* color, bool depth);

void SetView(const View& view);
void SetShadowMap(const std::shared_ptr<Texture>& map);
void SetMask(const Mask* mask);
void SetBones(const Matrix4* bones, int count);  // from the mesh's space into the world

// Gets everything ready for drawing with the material; false when that's impossible. `features` are those wanted
// beyond what the view asks for.
bool Use(const Material& material, const PropertyTable* over, unsigned features, const Matrix4& world);
void Count(int triangles);
GraphicsDevice::Counts TakeCounts();  // since the last call
void ForgetState();                   // after something else has used the device

// Draws points that are made anew each time.
void DrawStream(const Vertex2D* vertices, size_t vertexCount, const uint32_t* indices, size_t indexCount);

}  // namespace pipeline
}  // namespace engine
