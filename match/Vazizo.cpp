#include "match/Vazizo.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/storage/Settings.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"

// The columns are the fields of ShotAnim, in their order.
const std::array<Vazizo::ShotAnim, 3> Vazizo::shotAnimations = {{
    {specialMoves::weak_shot, "Shot_Weak", 0.7f, 1, 0, 0, 1, 0, 1, 1, false, false, 1.11f},
    {specialMoves::strong_shot, "Shot", 0.7f, 1, 0, 0, 1, 0, 1, 1, false, false, 1.14f},
    {specialMoves::strong_shot, "Shot_Still", 0.21f, 1, 0, 0, 1, 0, 1, 1, false, false, 1},
}};
const std::array<Vazizo::ShotAnim, 6> Vazizo::shotAnimationsPenalty = {{
    {specialMoves::weak_shot, "Shot_Weak", 0.7f, 1, 0, 0, 1, 0, 1, 1, true, false, 0.97f},
    {specialMoves::strong_shot, "Shot", 0.7f, 1, 0, 0, 1, 0, 1, 1, true, false, 1.07f},
    {specialMoves::stop_fake, "FakeShot", 1.16f, 1, 0.09f, 0.02f, 0.72f, 0, 1, 1, true, false, 1.07f},
    {specialMoves::left_right, "FakeShot_02", 0.49f, 1, 0.07f, -0.12f, 0.68f, 0, 1, 1, true, false, 1.01f},
    {specialMoves::panenka, "Shot", 0.7f, 1, 0.25f, 0.105f, 0.63f, -9.3f, 1, 1, true, false, 1.07f},
    {specialMoves::rabona, "Shot_Rabona", 0.77f, 1, 0.09f, 0.055f, 0.77f, -6.1f, 1, 1, false, false, 0.98f},
}};

Vazizo::ShootPosition Vazizo::KickingSide() {
    return engine::Settings::Shared().GetInt(shotPos) == 1 ? ShootPosition::right : ShootPosition::left;
}

const Vazizo::ShotAnim& Vazizo::Kick(bool freeKick, int animId) {
    const auto row = static_cast<size_t>(std::max(animId, 0));
    return freeKick ? shotAnimationsPenalty[std::min(row, shotAnimationsPenalty.size() - 1)]
                    : shotAnimations[std::min(row, shotAnimations.size() - 1)];
}

int Vazizo::GetRandomWindDirection(WindDirectionCriteria criteria, std::optional<int> avoidLastValue) {
    static const std::vector<int> angles[] = {
        {180, 0, 30, -30, 150, 210},  // All
        {180, 0, 30, -210},           // NoUpwards
        {180, 0},                     // NoDiagonals
    };
    const std::vector<int>& choice = angles[static_cast<int>(criteria)];
    int angle = 0;
    for (int draw = 0; draw < 10; ++draw) {
        angle = choice[static_cast<size_t>(engine::Random::Shared().Range(0, static_cast<int>(choice.size())))];
        if (angle != avoidLastValue) break;
    }
    return angle;
}

bool Vazizo::IsVisibleFrom(const engine::Renderer& renderer, const engine::Camera& camera) {
    return camera.Sees(renderer.WorldBounds());
}

void Vazizo::ToggleCanvasGroup(engine::CanvasGroup* group, bool active, bool force) {
    if (!group) return;
    if (force || (group->Alpha() == 1) != active) {
        group->SetAlpha(active ? 1 : 0);
        if (group->Get<engine::Button>()) group->interactable = active;
        ToggleAllChildrenAnim(group->Owner(), active);
    }
    group->blocksRays = active;
}

void Vazizo::ToggleAllChildrenAnim(engine::SceneObject& object, bool active) {
    if (auto* player = object.Get<engine::ClipPlayer>()) {
        if (player->IsEnabled() != active) player->Rewind();
        player->SetEnabled(active);
    }
    for (engine::SceneObject* child : object.Children()) ToggleAllChildrenAnim(*child, active);
}
