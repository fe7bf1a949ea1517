#pragma once
// Draws the graphics below it, from back to front in the order of the hierarchy.
//
// A canvas of the screen is 10 world units high and has its lower left corner at the origin, so that all of these
// canvases, their cameras and what flies between them share one space. Inside, it has units of its own, scaled so that
// at least `reference` of them fit across and up.
#include <vector>

#include "engine/base/EnumNames.h"
#include "engine/draw/Renderer.h"
#include "engine/ui/RectTransform.h"

namespace engine {

struct UIHit;

enum class CanvasSpace { Screen, World };
template <>
struct EnumNames<CanvasSpace> {
    static constexpr EnumName<CanvasSpace> names[] = {{"Screen", CanvasSpace::Screen}, {"World", CanvasSpace::World}};
};

class Canvas : public Renderer {
public:
    Canvas();
    ~Canvas() override;

    static constexpr float kWorldHeight = 10;

    CanvasSpace space = CanvasSpace::Screen;  // World: wherever its object stands, as large as its rectangle
    Vector2 reference{640, 960};
    // The only camera that draws it; nullptr: all that see its layer. A canvas of the screen puts this camera in front
    // of itself and takes its size from the camera's picture.
    Ref<Camera> camera;
    // false: a canvas inside another one is drawn as a part of it. true: it is sorted by its own layer and order.
    bool overrideSorting = false;

    static Canvas* Of(const SceneObject& object);  // the nearest one, on it or above; nullptr outside of any
    Canvas* Root();                                // the outermost one around it, or itself
    float ScaleFactor();                           // pixels of the screen for each unit; 1 in the world
    // The camera that shows it on the screen: `camera`, or else the frontmost one that sees its layer.
    Camera* WorldCamera();

    void OnEnable() override { Fit(); }
    Bounds WorldBounds() const override;
    int SlotCount() const override { return StandsAlone() ? 1 : 0; }
    const Material* SlotMaterial(int) const override { return nullptr; }
    void Draw(RenderPass& pass, int slot) override;
    // Updates its picture for a camera. Returns false when nothing has changed, which takes very little time.
    bool Paint(const Matrix4& viewProjection);

    // For touches.
    static std::vector<Canvas*> OnScreen();  // from back to front
    void CollectHits(Vector2 screenPoint, std::vector<UIHit>& hits);
    Ray ScreenRay(Vector2 screenPoint);

    struct Picture;  // what it drew last, see CanvasPicture.h

private:
    bool StandsAlone() const;  // isn't drawn as a part of another one
    Vector2 Pixels() const;
    Vector2 Units() const;
    void Fit();  // to the screen

    std::unique_ptr<Picture> picture_;
};

}  // namespace engine
