// What the player touches during a match, and the wind that he looks at before his shot.
#include <algorithm>

#include "app/GameManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/Text.h"
#include "match/bot/PlayerAI.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/PlayerShots.h"
#include "match/Vazizo.h"
#include "match/wall/WallManager.h"
#include "net/ServerConnection.h"
#include "physics/ball/BallPhysics.h"
#include "physics/targets/TargetsManager.h"
#include "progression/tutorial/TutorialManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/match/MatchFacts.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using engine::SceneObject;
using engine::Vector3;

// --- Pause

bool UIIngamePage::ShouldShowPauseButton() const {
    const TutorialManager* tutorial = TutorialManager::Get();
    return !tutorial || !tutorial->IsInFirstTutorialBotMatch();
}

void UIIngamePage::ApplyPauseButtonVisibility() {
    Show(PauseButton, ShouldShowPauseButton());
    Show(btPause, ShouldShowPauseButton());
}

bool UIIngamePage::isPauseButtonActive() const {
    return ShouldShowPauseButton() && PauseButton && PauseButton->IsActive();
}

// The match goes on below these popups.
void UIIngamePage::Signal_BtPauseRelease() {
    if (countdownStarted) return;
    const UIRoot& root = *UIRoot::Instance();
    for (UIPopup* popup :
         {root.PausePopupInstance.Get(), root.QuitConfirmPopupInstance.Get(), root.OptionsIngamePopupInstance.Get()})
        popup->pausesGame = false;
    UISound::Click();
    UIManager::Get()->PushPopup("PausePopup");
}

void UIIngamePage::OnApplicationPause(bool paused) {
    if (!paused || ServerConnection::Instance()->state == ClientState::Playing) return;
    if (!UIManager::Get()->BringPopupToFront("PausePopup")) UIManager::Get()->PushPopup("PausePopup");
}

// --- Practice

bool UIIngamePage::IsBarrierToggleOn() const {
    return barrierToggle && barrierToggle->IsOn();
}

void UIIngamePage::OnReleasePracticeDistance() {
    UISound::Click();
    GameplayManager::Get()->OnPracticeChangeDistance();
}

void UIIngamePage::OnReleasePracticePosition() {
    UISound::Click();
    GameplayManager::Get()->OnPracticeChangePosition();
}

void UIIngamePage::OnTogglePracticeWall() {
    WallManager* walls = MatchFacts::State().wallManager;
    if (!MatchFacts::State().isPractice || !walls) return;
    UISound::Click();
    if (IsBarrierToggleOn())
        walls->ShowWall();
    else
        walls->HideWall();
}

void UIIngamePage::OnTogglePracticeTargets() {
    TargetsManager* targets = MatchFacts::State().targetsManager;
    if (!MatchFacts::State().isPractice || !targets) return;
    UISound::Click();
    if (targetsToggle->IsOn())
        targets->OnStartGame(MatchFacts::State());
    else
        targets->cleanAllTarget();
}

void UIIngamePage::Signal_OnToggleInUse(bool pressed) {
    if (PlayerInputs* inputs = MatchFacts::State().playerInputs) inputs->isTouchingUI = pressed;
}

// --- Tricks

std::vector<engine::Toggle*> UIIngamePage::Feints() const {
    return feintsToggle ? feintsToggle->GetAllBelow<engine::Toggle>(true) : std::vector<engine::Toggle*>();
}

void UIIngamePage::ShowFeint(int trick) const {
    if (!feintsToggle) return;
    for (int i = 0; i < feintsToggle->ChildCount(); ++i) feintsToggle->Child(i)->SetActive(i == trick - 1);
    const GameManager* game = GameManager::Instance();
    const bool defends = game && game->PlayerAttackerDefenderRole == GameManager::AttackerDefenderRoleType::Defender;
    Show(FeintsToggleEffect, false);
    Show(FeintsToggleEffect, !defends && trick >= 1 && trick <= feintsToggle->ChildCount());
}

void UIIngamePage::PrepareFeints(const std::vector<int>& tricks) {
    recivedTrick_ = tricks;
    currentFeint_ = 0;
    ShowFeint(tricks.empty() ? 0 : tricks.front());  // 0 is none
}

void UIIngamePage::GiveExtraFeints() {
    if (!MatchFacts::State().hasUsedSpecialMove) return;
    if (++currentFeint_ >= std::ssize(recivedTrick_)) return;
    MatchFacts::State().hasUsedSpecialMove = false;
    ShowFeint(recivedTrick_[static_cast<size_t>(currentFeint_)]);
}

void UIIngamePage::GiveExtraFeintsBot() {
    PlayerAI& bot = *MatchFacts::State().otherPlayerAI;
    bot.hasUsedTrickShot = false;
    bot.useTrickShotProbability = 0.5f;
}

void UIIngamePage::Signal_ToggleFeint(int index) {
    StateData& match = MatchFacts::State();
    const std::vector<engine::Toggle*> feints = Feints();
    if (match.swipeStarted || match.ballPhysics->physicsEnabled) {  // too late
        for (engine::Toggle* feint : feints)
            if (feint->IsOn()) feint->SetIsOn(false);
        return;
    }
    const bool isAnyOn = std::any_of(feints.begin(), feints.end(), [](const auto* feint) { return feint->IsOn(); });
    match.playerShots->trickIndex = *feintIndex = isAnyOn ? index : 0;
    match.playerShots->animId = *feintIndex + 1;
}

// Tricks that can't be chosen are dim and take no touches, because a notice may cover them.
static void SetResting(SceneObject* feints, bool rests) {
    if (!feints) return;
    auto* group = feints->Get<engine::CanvasGroup>();
    group->SetAlpha(rests ? 0.5f : 1);
    group->blocksRays = !rests;
}

void UIIngamePage::SetFeintToggleOnChangeTurn(bool isStriker) {
    for (engine::Toggle* feint : Feints()) feint->SetIsOn(false);
    const StateData& match = MatchFacts::State();
    const bool isOffered =
        isStriker && match.gameType == GameType::PenaltyKicks && match.useSpecialMove && !match.hasUsedSpecialMove;
    Show(feintsToggle, isOffered);
    Show(FeintsToggleEffect, false);
    Show(FeintsToggleEffect, isOffered && !recivedTrick_.empty());
    SetResting(feintsToggle, false);
}

void UIIngamePage::DimFeints() {
    Show(FeintsToggleEffect, false);
    SetResting(feintsToggle, true);
}

void UIIngamePage::ResetFeintsToggle() {
    Show(FeintsToggleEffect, false);
    for (engine::Toggle* feint : Feints()) feint->SetIsOn(false);
    *feintIndex = 0;
}

// --- Wind

void UIIngamePage::UpdateWindUi(float wind, float angle, bool /*animate*/) {
    if (!windDirection) return;
    showingWind_.Stop();
    showingWind_ = StartRoutine(ShowWind(wind, angle));
}

// Shows the wind once the ball is at rest: large in the middle, then gliding to the corner without the striker.
engine::Routine UIIngamePage::ShowWind(float wind, float angle) {
    SceneObject& indicator = *windDirection->Parent();
    indicator.SetActive(false);
    while (IsCountdownActive() || MatchFacts::State().ballPhysics->physicsEnabled) co_await engine::NextFrame();
    co_await engine::NextFrame();  // the camera still shows the last shot

    engine::RectTransform& place = *engine::RectTransform::Of(indicator);
    if (!windCorner_) windCorner_ = place.AnchoredPosition();
    const bool isLeft = Vazizo::KickingSide() == Vazizo::ShootPosition::right;
    const engine::Vector2 side(isLeft ? 0.0f : 1.0f, 0),
        inCorner = *windCorner_ * engine::Vector2(isLeft ? -1.0f : 1.0f, 1);
    place.SetAnchors(side, side);
    place.SetAnchoredPosition(inCorner);
    const Vector3 corner = indicator.Position();
    windDirection->SetLocalAngles({0, 0, angle});
    windSpeed->SetText(MatchFacts::WindText(wind));
    indicator.SetPosition(windPlaceHolder->Position());
    indicator.SetLocalScale(Vector3::One() * 1.4f);
    indicator.SetActive(true);
    indicator.Get<engine::ClipPlayer>()->Play();
    co_await engine::Seconds(0.8);

    while (Distance(indicator.Position(), corner) > 1e-5f) {
        const float delta = engine::Time::Delta();
        indicator.SetPosition(MoveTowards(indicator.Position(), corner, 6 * delta));
        indicator.SetLocalScale(Lerp(indicator.LocalScale(), Vector3::One(), 12 * delta));
        co_await engine::NextFrame();
    }
    place.SetAnchoredPosition(inCorner);  // the window may have changed its shape meanwhile
    indicator.SetLocalScale(Vector3::One());
}
