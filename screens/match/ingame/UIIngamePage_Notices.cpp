// What the page calls out: notices, banners, points, the speed of a shot and the thunder bar.
#include <algorithm>

#include "app/sound/GameAudioManager.h"
#include "app/Translate.h"
#include "core/TimeManager.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Random.h"
#include "engine/draw/Screen.h"
#include "engine/text/Unicode.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ScreenView.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "match/StateData.h"
#include "physics/ball/BallBonus.h"
#include "physics/ball/BallPhysics.h"
#include "physics/ball/BallSounds.h"
#include "progression/tutorial/TutorialManager.h"
#include "screens/match/ingame/ScorePlusContainer.h"
#include "screens/match/ingame/SimpleNotificationArea.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/match/ingame/UISwipeSpeed.h"
#include "screens/match/MatchFacts.h"
#include "stage/crowd/CrowdManager.h"
#include "ui/Show.h"

// --- Notices and banners

void UIIngamePage::ResetNotices() {
    opponentNotificationArea->Reset();
    engine::RectTransform::Of(*GeneralNoticeParent)->SetAnchoredPosition({0, 55});
    HideNotices();
    HideTouchSpeed();
    for (const Object& sign : {SuperCharged, GoldBonus, SuperChargedPlayer, SuperChargedOpponent}) Show(sign, false);
    superChargedText->SetText(engine::UpperLetters(Translate("ingame_supercharged")));
    goldBonusText->SetText(engine::UpperLetters(Translate("ingame_magicball")));
}

void UIIngamePage::ShowGeneralNotice(const std::string& textKey, GeneralNoticeTypes type, float speed, float height) {
    Show(PlayerSwipeSpeedGo, false);
    Show(thunderEffect, false);
    Show(GeneralNotice, true);
    engine::RectTransform::Of(*GeneralNotice)->SetAnchoredY(height);
    GeneralNoticeText->SetKey(textKey);
    GeneralNoticeText->SetOutlineColor(type == GeneralNoticeTypes::Positive   ? PositiveColorOutline
                                       : type == GeneralNoticeTypes::Negative ? NegativeColorOutline
                                                                              : DefaultColorOutline);
    auto& animator = *GeneralNotice->Get<engine::Animator>();
    animator.SetSpeed(speed);
    animator.Play("Enter", 0, 0);
}

void UIIngamePage::ShowGoalNotice(bool isBad) {
    Show(PlayerSwipeSpeedGo, false);
    Show(thunderEffect, false);
    Show(isBad ? GoalPositive : GoalNegative, false);
    ShowAnew(isBad ? GoalNegative : GoalPositive);
}

void UIIngamePage::ShowExtraTimeNotice() {
    HideBonusSigns();
    ++Score().drawCount;
    ShowGeneralNotice("ingame_draw", GeneralNoticeTypes::Default, 0.8f);
    GameAudioManager::Instance()->PlayGoalPostExultSoundSR({}, true);
    if (CrowdManager* crowd = CrowdManager::Get()) crowd->OnPlayerScored();
}

void UIIngamePage::HideExtraTimeNotice() {
    Show(GeneralNotice, false);
}

void UIIngamePage::ShowTimeoutNotice() {
    if (!GeneralNotice->IsActive()) ShowGeneralNotice("ingame_timeout", GeneralNoticeTypes::Negative, 1);
    OnPenaltyShotMiss(MatchFacts::State().ballPhysics->Owner().IsActive());
}

void UIIngamePage::HideTimeoutNotice() {
    Show(GeneralNotice, false);
}

void UIIngamePage::ShowToEarlyNotice() {
    ShowGeneralNotice("ingame_early", GeneralNoticeTypes::Negative, 1);
}

void UIIngamePage::ShowToLateNotice() {
    ShowGeneralNotice("ingame_late", GeneralNoticeTypes::Negative, 1);
}

void UIIngamePage::ShowGKMistakeNotice(const std::string& feedbackText) {
    auto says = [&](const char* word) { return feedbackText.find(word) != std::string::npos; };
    if (says("EARLY"))
        ShowToEarlyNotice();
    else if (says("LATE"))
        ShowToLateNotice();
    else if (says("WRONG"))
        ShowGeneralNotice("ingame_wrong_ball", GeneralNoticeTypes::Negative, 1);
}

static constexpr float kSignHeight = -242;  // of a sign that stands alone

static void PlaceSign(engine::SceneObject& sign, float y, float scale) {
    engine::RectTransform::Of(sign)->SetAnchoredY(y);
    sign.SetLocalScale(engine::Vector3::One() * scale);
    sign.Get<engine::ClipPlayer>()->Find()->speed = 1;  // FadeOut() may have changed it
}

static bool IsInSight(const engine::SceneObject& sign) {  // at its clip's end, it is invisible
    return sign.IsActive() && sign.Get<engine::ClipPlayer>()->Find()->NormalizedTime() < 1;
}

static bool IsToCome(const engine::SceneObject& sign) {
    return IsInSight(sign) && sign.Get<engine::CanvasGroup>()->Alpha() == 0;
}

static void FadeOut(engine::SceneObject& sign) {
    constexpr float kFading = 0.3f;  // seconds at the end of its clip

    if (!IsInSight(sign)) return;  // otherwise a hidden sign would start at its clip's end the next time
    if (IsToCome(sign)) return Show(&sign, false);
    engine::ClipState& clip = *sign.Get<engine::ClipPlayer>()->Find();
    clip.SetTime(std::max(clip.Time(), clip.Length() - kFading));
    clip.speed = 4;  // quickly, because the points appear there
}

// The sign's clip begins with a pause, in which the last shot's notices disappear. The pause is skipped if the thunder
// ball is there already.
void UIIngamePage::ShowSuperCharged() {
    constexpr float kWaiting = 0.85f;  // seconds of pause in its clip, and in the thunder's sound

    PlaceSign(*SuperCharged, kSignHeight, 1);
    ShowAnew(SuperCharged);
    const BallBonus* bonus = MatchFacts::State().ballBonus;
    if (!bonus || !bonus->thunderBonus) return;
    SuperCharged->Get<engine::ClipPlayer>()->Find()->SetTime(kWaiting);
    bonus->Get<BallSounds>()->PlayThunderStart(kWaiting);
}

// Between medals and targets there is room for one of the two signs, or for two small ones.
void UIIngamePage::ShowGoldBonus() {
    const bool areTwo = IsInSight(*SuperCharged);
    PlaceSign(*GoldBonus, areTwo ? -266 : kSignHeight, areTwo ? 0.56f : 1);
    if (areTwo) PlaceSign(*SuperCharged, -232, 0.56f);
    Show(GoldBonus->FindChild("Shine"), !areTwo);  // it would cover the other sign's text
    ShowAnew(GoldBonus);
    Show(PlayerSwipeSpeedGo, false);
}

void UIIngamePage::HideBonusSigns() {
    const BallBonus* bonus = MatchFacts::State().ballBonus;
    if (bonus && IsToCome(*SuperCharged)) bonus->Get<BallSounds>()->StopThunderStart();  // no thunder without the sign
    FadeOut(*SuperCharged);
    FadeOut(*GoldBonus);
}

bool UIIngamePage::IsCallingOut() const {
    const bool isNoticeInSight =
        GeneralNotice->IsActive() && GeneralNotice->Get<engine::Animator>()->Current().time < 1;
    return isNoticeInSight || IsInSight(*GoalPositive) || IsInSight(*GoalNegative) || IsInSight(*SuperCharged) ||
           IsInSight(*GoldBonus);
}

float UIIngamePage::LowerEdgeOfDisplay() const {
    float edge = engine::Screen::Size().y;
    for (const engine::SceneObject* row :
         {&tfPlayerName->Owner(), miniGamesMedalsGroup.Get(), penaltyMedalsGroup.Get()})
        if (const auto area = engine::ScreenView::ShownArea(*row)) edge = std::min(edge, area->y);
    return edge;
}

void UIIngamePage::HideBanners() {
    for (const Object& notice : {GeneralNotice, GoalPositive, GoalNegative}) Show(notice, false);
}

void UIIngamePage::HideNotices() {
    HideBanners();
    HidePlayerPointsNotice();
}

void UIIngamePage::ShowOpponentNotificationArea(const std::string& textKey) {
    opponentNotificationArea->Show(Translate(textKey));
}

void UIIngamePage::HideOpponentNotificationArea() {
    opponentNotificationArea->Hide();
}

// --- Points. The first lesson in shooting has none.

void UIIngamePage::ShowPlayerPointsNotice(int points, int extraScore, const TargetHit& hit) {
    if (!MatchFacts::IsTutorialDone(TutorialStates::ShootingRaceTutorial)) return;
    scorePlusContainer->ShowPlayerPointsNotice(points, extraScore, hit);
    const BallBonus* bonus = MatchFacts::State().ballBonus;  // the points name the bonus, too
    if (bonus && bonus->thunderBonus) FadeOut(*SuperCharged);
    if (bonus && bonus->goldBonus) FadeOut(*GoldBonus);
}

void UIIngamePage::ShowMultiplePlayerPointsNotice(int points, int extraScore, const TargetHit& hit, float life) {
    if (MatchFacts::IsTutorialDone(TutorialStates::ShootingRaceTutorial))
        scorePlusContainer->ShowMultiplePlayerPointsNotice(points, extraScore, hit, life);
}

void UIIngamePage::HidePlayerPointsNotice() {
    scorePlusContainer->HidePlayerPointsNotice();
}

// --- The speed of a shot

void UIIngamePage::ShowTouchSpeed(bool isPlayer, int speed, float force) {
    (isPlayer ? PlayerSwipeSpeedGo : swipeSpeedOpp)->Show(speed, force);
}

void UIIngamePage::HideTouchSpeed() {
    PlayerSwipeSpeedGo->Hide();
    swipeSpeedOpp->Hide();
}

// --- The thunder bar

void UIIngamePage::SetThunderModeBarFillColor(const engine::Color& color) {
    thunderProgressFill->SetColor(color);
}

static bool Burns(const BallBonus* bonus) {
    return bonus && (bonus->thunderBonus || bonus->willHaveThunderBonus);
}

void UIIngamePage::DrawThunderBar() {
    const StateData& match = MatchFacts::State();
    const BallBonus* bonus = match.ballBonus;
    if (!bonus) return;
    const bool burns = Burns(bonus);
    Show(SuperChargedPlayer, burns);
    Show(SuperChargedOpponent, Burns(match.otherBallBonus));
    Show(thunderEffect, burns && bonus->thunderNextProgress > 0);  // a hit with the thunder ball sets it to 0

    thunderProgressFill->SetFillAmount(bonus->thunderProgress / 100);
    thunderProgressBack->SetFillAmount(bonus->thunderNextProgress / 100);
    if (std::exchange(thunderEarned_, bonus->thunderNextProgress) < bonus->thunderNextProgress)
        thunderIcon->Get<engine::ClipPlayer>()->Play();

    if (!burns) return SetThunderModeBarFillColor(ghostThunderModeBarColor);
    if (TimeManager::time() < thunderFlashTime_)
        return SetThunderModeBarFillColor(
            Lerp(thunderProgressFill->GetColor(), activeThunderModeBarColor, TimeManager::deltaTime()));
    thunderFlashTime_ = TimeManager::time() + engine::Random::Shared().Range(0.5f, 2.0f);
    SetThunderModeBarFillColor(engine::Color::White());
}
