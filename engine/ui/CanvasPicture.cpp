#include "engine/ui/CanvasPicture.h"

#include "engine/draw/Camera.h"
#include "engine/draw/gpu/RenderPass.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Selectable.h"
#include "engine/ui/Mask.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/UIParts.h"

namespace engine {

namespace {

// What an object inherits from those above it.
struct Look {
    float alpha = 1;
    bool usable = true;             // all groups above are interactable
    const Matrix4* bend = nullptr;  // scales a pressed control and everything on it
};

// Walks down the hierarchy and notes what is to be drawn.
class Walk {
public:
    using Step = Canvas::Picture::Step;
    Walk(const Canvas& canvas, std::vector<Step>& steps) : canvas_(canvas), steps_(steps) {}

    void Run() { Above(canvas_.Owner().Parent()); }

private:
    // A canvas with its own order still gets the masks and opacity of the objects above it.
    void Above(const SceneObject* object) {
        std::vector<const SceneObject*> ancestors;
        for (; object; object = object->Parent()) ancestors.push_back(object);
        Through(ancestors, {});
    }
    void Through(std::vector<const SceneObject*>& ancestors, const Look& look) {
        if (ancestors.empty()) return Visit(canvas_.Owner(), look);
        const SceneObject& object = *ancestors.back();
        ancestors.pop_back();
        Enter(object, look, false, [&](const Look& below) { Through(ancestors, below); });
    }

    void Visit(const SceneObject& object, const Look& look) {
        Enter(object, look, true, [&](const Look& below) {
            for (const SceneObject* child : object.Children())
                if (child->IsActive()) Visit(*child, below);
        });
    }

    // Adds the object's mask and, if `drawn`, its graphics. `goOn` adds what is below, with the look that it inherits.
    template <class GoOn>
    void Enter(const SceneObject& object, Look look, bool drawn, const GoOn& goOn) {
        const RectTransform* rect = RectTransform::Of(object);
        if (!rect) return goOn(look);
        const UIParts& parts = rect->Parts();
        if (drawn && parts.canvas && parts.canvas != &canvas_ && parts.canvas->IsLive() &&
            parts.canvas->overrideSorting)
            return;
        if (parts.group && parts.group->IsLive()) {
            look.alpha *= parts.group->Alpha();
            look.usable = look.usable && parts.group->interactable;
        }
        Matrix4 bend;
        if (parts.control && parts.control->IsLive()) {
            if (drawn) parts.control->ShowState(look.usable);
            const Graphic* target = parts.control->target;
            if (parts.control->Scale() != 1) (target ? target->OwnRect().Parts() : parts).squeezedBy = parts.control;
        }
        if (const Selectable* by = parts.squeezedBy; by && by->IsLive() && by->Scale() != 1) {
            bend = Bend(object, by->Scale(), look.bend);
            look.bend = &bend;
        }
        if (look.alpha <= 0) return;
        bool masked = parts.mask && parts.mask->IsLive();
        if (drawn && (!masked || parts.mask->showGraphic))
            for (Graphic* graphic : parts.graphics)
                if (graphic && graphic->IsLive()) Note(*graphic, PlaceOf(object, look), look.alpha);
        if (masked) OpenMask(*rect, parts, PlaceOf(object, look));
        goOn(look);
        if (masked) steps_.push_back({.kind = Step::CloseMask});
    }

    static Matrix4 PlaceOf(const SceneObject& object, const Look& look) {
        return look.bend ? *look.bend * object.WorldMatrix() : object.WorldMatrix();
    }
    static Matrix4 Bend(const SceneObject& object, float scale, const Matrix4* around) {
        Vector3 middle = object.ToWorld(RectTransform::Of(object)->LocalRect().Center());
        Matrix4 bend = Matrix4::Translate(middle) * Matrix4::Scale({scale, scale, scale}) * Matrix4::Translate(-middle);
        return around ? *around * bend : bend;
    }

    void Note(Graphic& graphic, const Matrix4& world, float alpha) {
        if (graphic.Mesh().IsEmpty()) return;
        Color tint = graphic.tint;
        tint.a *= alpha;
        steps_.push_back(
            {.kind = Step::Shape, .version = graphic.MeshVersion(), .graphic = &graphic, .world = world, .tint = tint});
    }

    void OpenMask(const RectTransform& rect, const UIParts& parts, const Matrix4& world) {
        Step step{.kind = Step::OpenMask, .area = rect.LocalRect(), .world = world};
        for (Graphic* graphic : parts.graphics)
            if (auto* image = dynamic_cast<UIImage*>(graphic); image && image->ShownSprite()) step.mask = image;
        if (step.mask) step.maskSprite = step.mask->ShownSprite().get();
        steps_.push_back(step);
    }

    const Canvas& canvas_;
    std::vector<Step>& steps_;
};

void Take(const Canvas::Picture::Step& step, Batch2D& shapes, std::vector<bool>& masks) {
    using Step = Canvas::Picture::Step;
    if (step.kind == Step::Shape) {
        Graphic& graphic = *step.graphic;
        shapes.Draw(graphic.Mesh(), graphic.MainTexture(), step.world, step.tint, graphic.ShownMaterial());
    } else if (step.kind == Step::OpenMask) {
        masks.push_back(step.mask != nullptr);
        if (step.mask)
            shapes.PushMask(step.mask->ShownSprite(), step.area, step.world);
        else
            shapes.PushClip(step.area, step.world);
    } else {
        if (masks.back())
            shapes.PopMask();
        else
            shapes.PopClip();
        masks.pop_back();
    }
}

}  // namespace

bool Canvas::Paint(const Matrix4& viewProjection) {
    Picture& picture = *picture_;
    std::swap(picture.steps, picture.before);
    picture.steps.clear();
    Walk(*this, picture.steps).Run();
    if (viewProjection == picture.viewProjection && picture.steps == picture.before) return false;
    picture.viewProjection = viewProjection;
    picture.shapes.BeginInPass(viewProjection);
    std::vector<bool> masks;
    for (const Picture::Step& step : picture.steps) Take(step, picture.shapes, masks);
    return true;
}

void Canvas::Draw(RenderPass& pass, int) {
    const Camera* own = Root()->camera;
    if (own && own != &pass.camera) return;
    Paint(pass.camera.ViewProjection());
    pass.Shapes().Flush();
    picture_->shapes.Show();
}

}  // namespace engine
