#pragma once
// An eye in the scene. It looks along +z of its object and draws, once a frame, what it sees onto the screen or into a
// texture. Everything about places on the screen works without a graphics device too.
//
// Screen points count pixels from the lower left corner; viewport points are shares of the camera's own rectangle. Both
// have the distance along the camera's gaze as their z.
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
    Ref<SceneObject> subject;  // sees only what is below it; none: everything
    CameraClear clear = CameraClear::Skybox;
    Color background = {0.19f, 0.3f, 0.47f, 1};  // where there is no sky, too
    Rect viewport = {0, 0, 1, 1};                // the part of its target that it fills
    std::shared_ptr<RenderTexture> target;       // none: the screen
    std::shared_ptr<Material> replacement;       // everything is drawn with it instead of its own materials
    bool smoothEdges = false;                    // costs much; it neither meets nor leaves depths of other cameras

    void Render();  // now, also when it isn't live

    int PixelWidth() const;
    int PixelHeight() const;
    Rect PixelRect() const;
    float Aspect() const;
    Matrix4 ViewMatrix() const;  // looks along -z, as the device wants it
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

    // Told of every camera that draws, also where there is nothing to draw on.
    class Observer {
    public:
        virtual void BeforeCulling(Camera&) {}
        virtual void BeforeRender(Camera&) {}
        virtual void AfterRender(Camera&) {}

    protected:
        ~Observer() = default;
    };
    static void AddObserver(Observer* observer);  // twice is once
    static void RemoveObserver(Observer* observer);

    static void RenderAll();  // the live ones, and tells renderers that came into view or left it

private:
    void Render(bool seen);  // else everything but the drawing
};

}  // namespace engine
