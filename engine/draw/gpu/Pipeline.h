#pragma once
// The OpenGL state that the sources of engine/draw share. Not for other code.
#include <cstdint>
#include <memory>

#include "engine/base/Math.h"
#include "engine/draw/Geometry2D.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/Shader.h"

namespace engine {

class Material;

namespace pipeline {

// Options that a shader is compiled with, besides Shader::Level().
enum Feature : unsigned { kSkinned = 1, kFog = 2, kShadows = 4, kMasked = 8 };
constexpr int kMaxBones = 64;
constexpr int kPointLights = 4;

// Values that are the same for everything that a camera draws. The layout must match the block "View" in common.glsl.
struct View {
    Matrix4 viewProjection;
    Matrix4 shadow;  // from the world into the shadow map
    Vector4 eye;     // position, w: 1; for an orthographic camera its viewing direction, w: 0
    Vector4 gaze;    // depth of a point = dot(gaze.xyz, point) + gaze.w
    Vector4 fogColor;
    // x: 1 / (end - start), y: end. Without fog the end is far away. So a figure uses the same shader in the menu and
    // on the pitch, and none must be compiled when the match begins.
    Vector4 fog{1, 1e6f, 0, 0};
    Vector4 sky, equator, ground;
    Vector4 sun;       // direction to it; w: softness of its shadows' edges, as a share of the shadow map
    Vector4 sunColor;  // w: how dark its shadows are
    Vector4 pointPlace[kPointLights];  // w: 1 / range²
    Vector4 pointColor[kPointLights];
    Vector4 time;  // x: game time, y: real time; both wrap after an hour
};

// A mask over a rectangle of the user interface: what is drawn is visible only where the picture is opaque.
struct Mask {
    std::shared_ptr<Texture> texture;
    Matrix4 fromWorld;  // from the world to 0..1 across the rectangle
    Vector4 uv;         // left, bottom, right, top of the picture
    Vector4 border;     // left, bottom, right, top, as shares of the rectangle
    Vector4 borderUv;   // the same as shares of the picture
    bool operator==(const Mask&) const = default;
};

bool IsMirrored(const Matrix4& place);  // clockwise triangles become anticlockwise

void Open();
void Close();

// Sets the part of the target to draw into, in pixels from the lower left, and what to clear in it.
void SetArea(const Rect& area, const Color* color, bool depth);

void SetView(const View& view);
void SetShadowMap(const std::shared_ptr<Texture>& map);
void SetMask(const Mask* mask);
void SetBones(const Matrix4* bones, int count);  // from the mesh's space into the world

// Sets all state for drawing with the material; false if its shader doesn't compile. `features` needn't include fog and
// masks, which are added here.
bool Use(const Material& material, const PropertyTable* over, unsigned features, const Matrix4& world);
void Count(int triangles);
GraphicsDevice::Counts TakeCounts();  // since the last call
void ForgetState();                   // call it after other code has changed the device's state

// Draws vertices that are uploaded for this call only.
void DrawStream(const Vertex2D* vertices, size_t vertexCount, const uint32_t* indices, size_t indexCount);

}  // namespace pipeline
}  // namespace engine
