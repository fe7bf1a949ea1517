#include "progression/tutorial/TutorialPointer.h"

#include <cmath>
#include <utility>

#include "engine/draw/Camera.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/RectTransform.h"

using engine::Rect;
using engine::Vector2;
using engine::Vector3;

DESCRIBE(TutorialPointer, engine::Graphic) {
    FIELDS(hand, buttons, detour, button, delay);
}

static Vector2 OnScreenOf(const engine::SceneObject& object, const Vector3& place) {
    return static_cast<Vector2>(engine::Canvas::Of(object)->WorldCamera()->WorldToScreen(place));
}

void TutorialPointer::OnEnable() {
    Graphic::OnEnable();
    hole_.reset();
    waited_ = 0;
    hand->SetAlpha(0);
    SetDirty();
}

void TutorialPointer::OnLateFrame() {
    const float before = Presence();
    std::optional<Rect> hole = FindHole(detour);
    if (std::exchange(isDetour_, hole.has_value()) != hole.has_value()) waited_ = 0;
    if (!hole) hole = FindHole(buttons.at(static_cast<size_t>(button)));
    waited_ = hole ? waited_ + engine::Time::UnscaledDelta() : 0;
    if (hole != hole_ || Presence() != before) SetDirty();
    hole_ = hole;
    hand->SetAlpha(Presence());
    if (!hole) return;
    const float besideLabel = 0.3f * std::max(hole->Size().x - hole->Size().y, 0.0f);
    hand->Owner().SetPosition(Owner().ToWorld(Vector3(hole->Center() + Vector2{besideLabel, 0}, 0)));
}

float TutorialPointer::Presence() const {
    constexpr float kFadeSeconds = 0.25f, kDetourDelay = 1.5f;
    return engine::Clamp01((waited_ - (isDetour_ ? kDetourDelay : delay)) / kFadeSeconds);
}

std::optional<Vector2> TutorialPointer::Fingertip() const {
    if (!IsLive() || Presence() < 1 || Owner().GetAbove<engine::CanvasGroup>()->Alpha() < 1) return {};
    return OnScreenOf(Owner(), hand->Owner().Position());
}

std::optional<Rect> TutorialPointer::FindHole(const std::string& path) const {
    const engine::SceneObject* target = path.empty() ? nullptr : engine::Canvas::Of(Owner())->Owner().FindChild(path);
    if (!target || !target->IsActive()) return {};
    const auto corners = engine::RectTransform::Of(*target)->WorldCorners();
    if (!IsTouchable(*target, (corners[0] + corners[2]) / 2)) return {};
    const Vector3 a = Owner().ToLocal(corners[0]), b = Owner().ToLocal(corners[2]);  // either may be the left one
    return Rect{std::min(a.x, b.x), a.y, std::abs(b.x - a.x), b.y - a.y};
}

bool TutorialPointer::IsTouchable(const engine::SceneObject& target, const Vector3& place) const {
    std::vector<engine::UIHit> hits;
    engine::Canvas::Of(Owner())->CollectHits(OnScreenOf(Owner(), place), hits);
    std::erase_if(hits, [&](const engine::UIHit& hit) { return hit.object == &Owner(); });
    return !hits.empty() && hits.back().object->IsChildOf(target);
}

// Three outlines with round corners around the hole: clear, dim, and far beyond the screen.
void TutorialPointer::OnPopulateMesh(engine::Geometry2D& mesh) {
    constexpr int kPerCorner = 7, kPoints = 4 * kPerCorner;
    constexpr float kInset = 18, kRadii[] = {26, 64, 4000};
    if (!hole_ || Presence() <= 0) return;
    const Vector2 half = hole_->Size() / 2 - Vector2{kInset, kInset};
    auto vertex = [&](int point, int outline) {
        const int corner = point % kPoints / kPerCorner;
        const float quarters = static_cast<float>(corner) + static_cast<float>(point % kPerCorner) / (kPerCorner - 1);
        const float angle = quarters * 90 * engine::kDegToRad;
        const Vector2 side = {corner == 0 || corner == 3 ? 1.0f : -1.0f, corner < 2 ? 1.0f : -1.0f};
        const Vector2 place =
            hole_->Center() + half * side + Vector2{std::cos(angle), std::sin(angle)} * kRadii[outline];
        return engine::Vertex2D{
            Vector3(place, 0), {}, GetColor().WithAlpha(outline ? Alpha() * Presence() : 0).Bytes()};
    };
    for (int outline : {0, 1})
        for (int point = 0; point < kPoints; ++point)
            mesh.AddQuad(vertex(point, outline), vertex(point + 1, outline), vertex(point + 1, outline + 1),
                         vertex(point, outline + 1));
}
