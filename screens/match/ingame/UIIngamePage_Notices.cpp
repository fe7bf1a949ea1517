// What the page calls out: notices, banners, points, the speed of a shot and the thunder bar.
#include "core/TimeManager.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "match/GameplayManager.h"
#include "physics/ball/BallBonus.h"
#include "physics/ball/BallPhysics.h"
#include "screens/match/ingame/ScorePlusContainer.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "ui/Show.h"

using engine::Color;
using engine::SceneObject;

// Its clip plays from the start.
static void ShowAnew(SceneObject* object) {
    Show(object, false);
    Show(object, true);
}

// A bar from its beginning to a share of its length.
static void Fill(engine::UIImage& bar, float share, const Color& color) {
    bar.Owner().SetLocalScale({engine::Clamp01(share), 1, 1});
    bar.SetColor(color);
}

// --- Notices and banners

void UIIngamePage::ShowGeneralNotice(const std::string& textKey, GeneralNoticeTypes type, float speed) {
    if (!GeneralNotice) return;
    Show(thunderEffect, false);
    ShowAnew(GeneralNotice);
    GeneralNoticeText->SetKey(textKey);
    GeneralNoticeText->SetOutlineColor(type == GeneralNoticeTypes::Positive   ? PositiveColorOutline
                                       : type == GeneralNoticeTypes::Negative ? NegativeColorOutline
                                                                              : DefaultColorOutline);
    if (auto* animator = GeneralNotice->Get<engine::Animator>()) {
        animator->SetSpeed(speed);
        animator->Play("Enter", 0, 0);
    }
}

void UIIngamePage::ShowGoalNotice(bool isBad) {
    Show(thunderEffect, false);
    Show(GoalPositive, false);
    Show(GoalNegative, false);
    Show(isBad ? GoalNegative : GoalPositive, true);
}

void UIIngamePage::ShowGKMistakeNotice(const std::string& feedbackText) {
    constexpr std::pair<const char*, const char*> notices[] = {
        {"EARLY", "ingame_early"}, {"LATE", "ingame_late"}, {"WRONG", "ingame_wrong_ball"}};
    for (const auto& [word, key] : notices)
        if (feedbackText.find(word) != std::string::npos)
            return ShowGeneralNotice(key, GeneralNoticeTypes::Negative, 1);
}

// Practice has nobody else who would call it out; a hit target speaks for itself.
void UIIngamePage::OnGoal(bool isPlayer) {
    const StateData& match = GameplayManager::Get()->GetStateData();
    if (isPlayer && match.isPractice && !match.ballPhysics->hasHitTarget) ShowGoalNotice(false);
}

void UIIngamePage::ShowSuperCharged() {
    ShowAnew(SuperCharged);
}

void UIIngamePage::ShowGoldBonus() {
    ShowAnew(GoldBonus);
}

void UIIngamePage::HideBanners() {
    for (const Object& notice : {GeneralNotice, GoalPositive, GoalNegative}) Show(notice, false);
}

void UIIngamePage::HideNotices() {
    HideBanners();
    HidePlayerPointsNotice();
}

// --- Points

void UIIngamePage::ShowPlayerPointsNotice(int points, int extraScore, const TargetHit& hit) {
    if (scorePlusContainer) scorePlusContainer->ShowPlayerPointsNotice(points, extraScore, hit);
}

void UIIngamePage::HidePlayerPointsNotice() {
    if (scorePlusContainer) scorePlusContainer->HidePlayerPointsNotice();
}

// --- The speed of a shot

void UIIngamePage::ShowTouchSpeed(bool, int, float) {}
void UIIngamePage::HideTouchSpeed() {}
// --- The thunder bar

void UIIngamePage::DrawThunderBar() {
    const BallBonus* bonus = GameplayManager::Get()->GetStateData().ballBonus;
    if (!bonus || !thunderProgressFill) return;
    constexpr Color burning = {0, 161 / 255.0f, 214 / 255.0f, 1},
                    filling = {232 / 255.0f, 233 / 255.0f, 49 / 255.0f, 1};
    const bool isFull = bonus->thunderBonus || bonus->willHaveThunderBonus;
    const Color& shown = thunderProgressFill->GetColor();
    Fill(*thunderProgressFill, isFull ? 1 : bonus->thunderProgress / 100,
         isFull ? Lerp(shown, burning, TimeManager::deltaTime() * 8) : filling);
    Show(thunderEffect, isFull);
}
