#include "screens/match/ingame/ScorePlusContainer.h"

#include <algorithm>
#include <cmath>

#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "match/GameplayManager.h"
#include "match/StateData.h"
#include "physics/ball/BallBonus.h"
#include "physics/targets/TargetBase.h"
#include "screens/match/ingame/LevelManager.h"
#include "screens/match/ingame/ScorePlusItem.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/match/MatchFacts.h"
#include "ui/Show.h"

using engine::Vector3;

DESCRIBE(ScorePlusContainer) {
    FIELDS(SuperchargedOrange, SuperchargedBlue, NormalOrange, NormalBlue, NormalWhite, NormalMinigame,
           NormalMinigameRed);
}

static engine::Camera& MatchCamera() {
    return *LevelManager::Instance()->Camera();
}

static Vector3 PlaceBefore(const TargetHit& hit) {
    constexpr float kBeforeHit = 1.5f;  // metres towards the camera
    return hit.point - (hit.point - MatchCamera().Owner().Position()).Normalized() * kBeforeHit;
}

void ScorePlusContainer::FaceCamera() {
    Vector3 way = MatchCamera().Owner().Position() - Owner().Position();
    way.y = 0;
    if (way.SqrLength() > 1e-6f) Owner().SetRotation(engine::Quaternion::LookRotation(way));
}

void ScorePlusContainer::HidePlayerPointsNotice() {
    Owner().SetActive(false);
    for (const Item& flyer : BoxFlyers()) Show(flyer, false);
}

// --- The points of a target

ScorePlusItem* ScorePlusContainer::ChooseLook(int points, const TargetHit& hit, bool thunder) const {
    const bool isInner = hit.target && points == ConfigurationManager::Instance()->GetTargetPoints(
                                                     hit.target->targetType, TargetPart::Inner);
    if (thunder) return isInner ? SuperchargedOrange : SuperchargedBlue;
    return isInner ? NormalOrange : hit.target ? NormalBlue : NormalWhite;
}

void ScorePlusContainer::ShowOnly(ScorePlusItem* look) {
    look_ = look;
    for (const Item& item : {SuperchargedOrange, SuperchargedBlue, NormalOrange, NormalBlue, NormalWhite})
        Show(item, item.Get() == look);
}

void ScorePlusContainer::ShowPlayerPointsNotice(int points, int extraScore, const TargetHit& hit) {
    const BallBonus* bonus = MatchFacts::State().ballBonus;
    const bool thunder = bonus && bonus->thunderBonus, gold = bonus && bonus->goldBonus;
    const std::string reason = hit.target && hit.target->Speed() > 0 ? Translate("ingame_moving_target")
                               : gold                                ? Translate("ingame_magicball")
                                                                     : "";
    HidePlayerPointsNotice();
    ScorePlusItem& look = *ChooseLook(points, hit, thunder);
    ShowOnly(&look);
    const char* charge = MatchFacts::State().UsesFireRing() ? "ingame_fire_ring" : "ingame_supercharged";
    look.Setup(engine::Str("+", points + extraScore), thunder ? Translate(charge) : reason, thunder ? reason : "");
    place_ = PlaceBefore(hit);
    Owner().SetPosition(place_);
    FaceCamera();
    Owner().SetActive(true);  // its clip plays whenever it is shown
}

bool ScorePlusContainer::IsOverTarget() const {
    return look_ && look_->Owner().IsActive();
}

// While the camera comes to rest, this keeps the text over a target on the screen, and below names and medals.
void ScorePlusContainer::OnLateFrame() {
    const UIIngamePage* page = GameplayManager::Page();
    if (!look_ || !page) return;
    const engine::Camera& camera = MatchCamera();
    Owner().SetPosition(place_);
    const engine::Bounds words = look_->OnScreen(camera);
    const float width = engine::Screen::Size().x, margin = 0.02f * width;
    Vector3 place = camera.WorldToScreen(place_);
    place.x += std::max(margin - words.Min().x, 0.0f) - std::max(words.Max().x + margin - width, 0.0f);
    place.y -= std::max(words.Max().y + margin - page->LowerEdgeOfDisplay(), 0.0f);
    Owner().SetPosition(camera.ScreenToWorld(place));
}

// --- The points of boxes

std::vector<ScorePlusContainer::Item> ScorePlusContainer::BoxFlyers() const {
    std::vector<Item> all = {NormalMinigame, NormalMinigameRed};
    all.insert(all.end(), duplicatedScoreItems_.begin(), duplicatedScoreItems_.end());
    all.insert(all.end(), duplicatedRedScoreItems_.begin(), duplicatedRedScoreItems_.end());
    return all;
}

ScorePlusItem& ScorePlusContainer::TakeFlyer(ScorePlusItem& original, std::vector<Item>& copies) {
    if (!original.Owner().IsActiveSelf()) return original;
    for (const Item& copy : copies)
        if (!copy->Owner().IsActiveSelf()) return *copy;
    return *copies.emplace_back(engine::World::Clone(original.Owner(), &Owner())->Get<ScorePlusItem>());
}

void ScorePlusContainer::ShowMultiplePlayerPointsNotice(int points, int extraScore, const TargetHit& hit, float life) {
    ShowOnly(nullptr);
    if (!Owner().IsActiveSelf()) {
        Owner().SetPosition(PlaceBefore(hit));
        FaceCamera();
        Owner().SetActive(true);
    }
    ScorePlusItem& flyer = points < 0 ? TakeFlyer(*NormalMinigameRed, duplicatedRedScoreItems_)
                                      : TakeFlyer(*NormalMinigame, duplicatedScoreItems_);
    flyer.Owner().SetPosition(PlaceBefore(hit));
    MoveAside(flyer);
    flyer.Setup(engine::Str(points < 0 ? "-" : "+", std::abs(points) + extraScore), "", "");
    Show(&flyer, true);
    StartRoutine(HideAfter(&flyer, life));
}

// Moves the text into a gap between the others on the screen, or beside all of them.
void ScorePlusContainer::MoveAside(ScorePlusItem& flyer) const {
    constexpr float kHalfWidth = 0.5f;  // metres
    const engine::Camera& camera = MatchCamera();
    std::vector<Vector3> others;
    for (const Item& other : BoxFlyers())
        if (other.Get() != &flyer && other->Owner().IsActive())
            others.push_back(camera.WorldToScreen(other->Owner().Position()));
    if (others.empty()) return;
    std::ranges::stable_sort(others, {}, &Vector3::x);

    auto moveTo = [&](const Vector3& beside, float x) {
        flyer.Owner().SetPosition(camera.ScreenToWorld({x, beside.y, beside.z}));
    };
    const Vector3 place = flyer.Owner().Position(), edge = place + camera.Owner().Right() * kHalfWidth;
    const float x = camera.WorldToScreen(place).x, half = camera.WorldToScreen(edge).x - x;
    for (size_t i = 1; i < others.size(); ++i) {
        const float from = others[i - 1].x + half, to = others[i].x - half;
        if (x - half >= from && x + half <= to) return;
        if (to - from > 2 * half) return moveTo(others[i - 1], (from + to) / 2);
    }
    const float left = others.front().x - 2 * half, right = others.back().x + 2 * half;
    if (std::abs(left - x) < std::abs(right - x)) return moveTo(others.front(), left);
    moveTo(others.back(), right);
}

engine::Routine ScorePlusContainer::HideAfter(Item flyer, float seconds) {
    co_await engine::Seconds(seconds);
    Show(flyer, false);
}

void ScorePlusContainer::ClearInstantiated() {
    for (std::vector<Item>* copies : {&duplicatedScoreItems_, &duplicatedRedScoreItems_})
        for (const Item& copy : std::exchange(*copies, {})) copy->Owner().Destroy();
}
