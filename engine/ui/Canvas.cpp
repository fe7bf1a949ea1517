#include "engine/ui/Canvas.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SortingLayers.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasPicture.h"

namespace engine {

DESCRIBE(Canvas, Renderer) {
    // created early, because other components may read the layout while the scene is created
    type.Needs<RectTransform>();
    type.CreateOrder(-100);
    FIELDS(space, reference, camera, overrideSorting);
}

static std::vector<Canvas*>& Canvases() {
    static std::vector<Canvas*> canvases;
    return canvases;
}

Canvas::Canvas() : picture_(std::make_unique<Picture>()) {
    castsShadows = receivesShadows = false;
    Canvases().push_back(this);
}
Canvas::~Canvas() {
    std::erase(Canvases(), this);
}

// --- Nested canvases

static Canvas* Around(const Canvas& canvas) {
    return canvas.Owner().Parent() ? Canvas::Of(*canvas.Owner().Parent()) : nullptr;
}

Canvas* Canvas::Of(const SceneObject& object) {
    return object.GetAbove<Canvas>();
}

Canvas* Canvas::Root() {
    Canvas* root = this;
    while (Canvas* around = Around(*root)) root = around;
    return root;
}

bool Canvas::StandsAlone() const {
    return overrideSorting || !Around(*this);
}

std::vector<Canvas*> Canvas::OnScreen() {
    struct Place {
        Canvas* canvas;
        float camera;
        int layer, order;
        auto Rank() const { return std::tuple(camera, layer, order); }
    };
    std::vector<Place> places;
    for (Canvas* canvas : Canvases()) {
        if (!canvas->IsAlive() || !canvas->IsLive() || !canvas->StandsAlone()) continue;
        Camera* camera = canvas->WorldCamera();
        if (camera && (!camera->IsLive() || camera->target)) continue;
        places.push_back(
            {canvas, camera ? camera->order : 0, SortingLayers::Number(canvas->SortingLayer()), canvas->sortingOrder});
    }
    std::stable_sort(places.begin(), places.end(), [](const Place& a, const Place& b) { return a.Rank() < b.Rank(); });
    std::vector<Canvas*> canvases;
    for (const Place& place : places) canvases.push_back(place.canvas);
    return canvases;
}

// --- Size and place

Camera* Canvas::WorldCamera() {
    Canvas* root = Root();
    if (root->camera) return root->camera;
    Camera* front = nullptr;
    for (Camera* seeing : Camera::Live())
        if (!seeing->target && seeing->mask.Has(Owner().Layer())) front = seeing;
    return front;
}

Vector2 Canvas::Pixels() const {
    return camera ? Vector2(static_cast<float>(camera->PixelWidth()), static_cast<float>(camera->PixelHeight()))
                  : Screen::Size();
}

Vector2 Canvas::Units() const {
    Vector2 pixels = Pixels();
    if (pixels.x * reference.y <= pixels.y * reference.x) return {reference.x, pixels.y * reference.x / pixels.x};
    return {pixels.x * reference.y / pixels.y, reference.y};
}

float Canvas::ScaleFactor() {
    Canvas* root = Root();
    return root->space == CanvasSpace::World ? 1 : root->Pixels().y / root->Units().y;
}

void Canvas::Fit() {
    if (space == CanvasSpace::World || Around(*this)) return;
    Vector2 units = Units();
    float scale = kWorldHeight / units.y;
    RectTransform& rect = *RectTransform::Of(Owner());
    rect.SetSizeDelta(units);
    Owner().SetLocalScale({scale, scale, scale});
    Owner().SetPosition(units * rect.Pivot() * scale);
    if (!camera) return;
    camera->orthographic = true;
    camera->orthographicSize = kWorldHeight / 2;
    camera->Owner().SetPosition(Vector3(units * (scale / 2), -100));
}

static void FitAll() {
    for (Canvas* canvas : Canvases())
        if (canvas->IsAlive() && canvas->IsLive()) canvas->OnEnable();
}
static const AtPhase fit(Phase::Input, 100, &FitAll);

Bounds Canvas::WorldBounds() const {
    auto corners = RectTransform::Of(Owner())->WorldCorners();
    Bounds bounds{corners[0], {}};
    for (const Vector3& corner : corners) bounds.Include(corner);
    return bounds;
}

}  // namespace engine
