#include "engine/ui/Canvas.h"

#include <algorithm>

#include "engine/draw/Batch2D.h"
#include "engine/draw/Camera.h"
#include "engine/draw/RenderPass.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SortingLayers.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/UiParts.h"

namespace engine {

static const auto type = Describe<Canvas, Renderer>("Canvas")
    .Needs<RectTransform>()
    .CreateOrder(-100)  // whoever reads places while a scene wakes finds them right
    .Field("space", &Canvas::space)
    .Field("reference", &Canvas::reference)
    .Field("camera", &Canvas::camera)
    .Field("overrideSorting", &Canvas::overrideSorting);

static std::vector<Canvas*>& Canvases() {
    static std::vector<Canvas*> canvases;
    return canvases;
}

Canvas::Canvas() {
    castsShadows = receivesShadows = false;
    Canvases().push_back(this);
}
Canvas::~Canvas() { std::erase(Canvases(), this); }

// --- Family

static Canvas* Around(const Canvas& canvas) { return canvas.Owner().Parent() ? Canvas::Of(*canvas.Owner().Parent()) : nullptr; }

Canvas* Canvas::Of(const SceneObject& object) { return object.GetAbove<Canvas>(); }

Canvas* Canvas::Root() {
    Canvas* root = this;
    while (Canvas* around = Around(*root)) root = around;
    return root;
}

bool Canvas::StandsAlone() const { return overrideSorting || !Around(*this); }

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
        places.push_back({canvas, camera ? camera->order : 0, SortingLayers::Number(canvas->SortingLayer()), canvas->sortingOrder});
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
    return camera ? Vector2(static_cast<float>(camera->PixelWidth()), static_cast<float>(camera->PixelHeight())) : Screen::Size();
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

// --- Drawing

namespace {

// What the objects further up say about how those below look.
struct Look {
    float alpha = 1;
    bool usable = true;   // by the groups
    bool bent = false;    // a pressed control gives way, and what lies on it with it
    Matrix4 bend;
};

class Painter {
public:
    Painter(const Canvas& canvas, Batch2D& shapes) : canvas_(canvas), shapes_(shapes) {}

    // Takes up what the object says about itself and those below; Leave ends its mask.
    Look Enter(const SceneObject& object, const UiParts& parts, Look look) {
        if (parts.group && parts.group->IsLive()) {
            look.alpha *= parts.group->Alpha();
            look.usable = look.usable && parts.group->interactable;
        }
        if (parts.control && parts.control->IsLive()) {
            parts.control->ShowState(look.usable);
            if (parts.control->Scale() != 1) Bend(object, parts.control->Scale(), look);
        }
        return look;
    }

    void Below(const SceneObject& object, const Look& look) {
        for (SceneObject* child : object.Children())
            if (child->IsActive()) Object(*child, look);
    }

    void Object(const SceneObject& object, const Look& above) {
        const RectTransform* rect = RectTransform::Of(object);
        if (!rect) return Below(object, above);
        const UiParts& parts = rect->Parts();
        if (parts.canvas && parts.canvas != &canvas_ && parts.canvas->IsLive() && parts.canvas->overrideSorting) return;
        Look look = Enter(object, parts, above);
        if (look.alpha <= 0) return;
        Matrix4 world = look.bent ? look.bend * object.WorldMatrix() : object.WorldMatrix();
        bool masked = parts.mask && parts.mask->IsLive();
        if (!masked || parts.mask->showGraphic)
            for (Graphic* graphic : parts.graphics)
                if (graphic && graphic->IsLive()) Show(*graphic, world, look.alpha);
        if (masked) PushMask(*rect, parts, world);
        Below(object, look);
        if (masked) PopMask(parts);
    }

    // A canvas with an order of its own still obeys what it lies in.
    Look Above(const SceneObject* object) {
        if (!object) return {};
        Look look = Above(object->Parent());
        const RectTransform* rect = RectTransform::Of(*object);
        if (!rect) return look;
        look = Enter(*object, rect->Parts(), look);
        if (rect->Parts().mask && rect->Parts().mask->IsLive()) {
            PushMask(*rect, rect->Parts(), object->WorldMatrix());
            masksAbove_.push_back(&rect->Parts());
        }
        return look;
    }

    void Draw() {
        Object(canvas_.Owner(), Above(canvas_.Owner().Parent()));
        for (; !masksAbove_.empty(); masksAbove_.pop_back()) PopMask(*masksAbove_.back());
    }

private:
    void Show(Graphic& graphic, const Matrix4& world, float alpha) {
        const Geometry2D& mesh = graphic.Mesh();
        if (mesh.IsEmpty()) return;
        Color tint = graphic.tint;
        tint.a *= alpha;
        shapes_.Draw(mesh, graphic.MainTexture(), world, tint, graphic.ShownMaterial());
    }

    static const std::shared_ptr<const Sprite>* PictureOf(const UiParts& parts) {
        for (Graphic* graphic : parts.graphics)
            if (auto* image = dynamic_cast<UIImage*>(graphic); image && image->ShownSprite()) return &image->ShownSprite();
        return nullptr;
    }
    void PushMask(const RectTransform& rect, const UiParts& parts, const Matrix4& world) {
        if (auto* picture = PictureOf(parts)) shapes_.PushMask(*picture, rect.LocalRect(), world);
        else shapes_.PushClip(rect.LocalRect(), world);
    }
    void PopMask(const UiParts& parts) { PictureOf(parts) ? shapes_.PopMask() : shapes_.PopClip(); }

    static void Bend(const SceneObject& object, float scale, Look& look) {
        Vector3 middle = object.ToWorld(RectTransform::Of(object)->LocalRect().Center());
        Matrix4 bend = Matrix4::Translate(middle) * Matrix4::Scale({scale, scale, scale}) * Matrix4::Translate(-middle);
        look.bend = look.bent ? look.bend * bend : bend;
        look.bent = true;
    }

    const Canvas& canvas_;
    Batch2D& shapes_;
    std::vector<const UiParts*> masksAbove_;
};

}  // namespace

void Canvas::Draw(RenderPass& pass, int) { Painter(*this, pass.Shapes()).Draw(); }

}  // namespace engine
