#pragma once
// A camera in the scene. It looks along +z of its object. Once a frame it draws what it sees onto the screen or into a
// texture. Conversions between the screen and the world work without a graphics device, too.
//
// Screen points are pixels from the lower left corner. Viewport points are shares of the camera's own rectangle, 0 to
// 1. In both, z is the distance from the camera, measured along its viewing direction.
#include <memory>
#include <vector>

#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

namespace engine {

class Material;
class RenderTexture;

enum class CameraClear { Skybox, Color, Depth, Nothing };
template <>
struct EnumNames<CameraClear> {
    static constexpr EnumName<CameraClear> names[] = {{"Skybox", CameraClear::Skybox},
                                                      {"Color", CameraClear::Color},
                                                      {"Depth", CameraClear::Depth},
                                                      {"Nothing", CameraClear::Nothing}};
};

class Camera : public Component {
public:
    Camera();
    ~Camera() override;

    float fieldOfView = 60;  // degrees from bottom to top
    bool orthographic = false;
    float orthographicSize = 5;  // half of the height that it sees
    float nearPlane = 0.3f, farPlane = 1000;
    float order = 0;  // lower ones draw first
    LayerMask mask;
    Ref<SceneObject> subject;  // draws only this object and what is below it; nullptr: all objects
    CameraClear clear = CameraClear::Skybox;
    Color background = {0.19f, 0.3f, 0.47f, 1};  // for CameraClear::Color, and instead of a missing skybox
    Rect viewport = {0, 0, 1, 1};                // the part of its target that it fills
    std::shared_ptr<RenderTexture> target;       // none: the screen
    std::shared_ptr<Material> replacement;       // meshes are drawn with it instead of their own materials
    bool smoothEdges = false;                    // anti-aliasing: expensive; has a depth buffer of its own

    void Render();  // at once, also when it is disabled or inactive

    int PixelWidth() const;
    int PixelHeight() const;
    Rect PixelRect() const;
    float Aspect() const;
    Matrix4 ViewMatrix() const;  // view space looks along -z, as OpenGL expects
    Matrix4 ProjectionMatrix() const;
    Matrix4 ViewProjection() const { return ProjectionMatrix() * ViewMatrix(); }

    Vector3 WorldToScreen(const Vector3& point) const;
    Vector3 WorldToViewport(const Vector3& point) const;
    Vector3 ScreenToWorld(const Vector3& point) const;
    Vector3 ViewportToWorld(const Vector3& point) const;
    Vector3 ScreenToViewport(const Vector3& point) const;
    Ray ScreenRay(Vector2 point) const;  // starts on the near plane
    bool Sees(const Bounds& bounds) const;

    static Camera* Main();               // the live one whose object has the tag "MainCamera"
    static std::vector<Camera*> Live();  // in drawing order

    // Called for every camera that draws, also when no graphics device is open.
    class Observer {
    public:
        virtual void BeforeCulling(Camera&) {}
        virtual void BeforeRender(Camera&) {}
        virtual void AfterRender(Camera&) {}

    protected:
        ~Observer() = default;
    };
    static void AddObserver(Observer* observer);  // added twice, it is still called once
    static void RemoveObserver(Observer* observer);

    static void RenderAll();  // all live cameras; then notifies the renderers whose visibility has changed

private:
    void Render(bool seen);  // false: does everything except drawing
};

}  // namespace engine
