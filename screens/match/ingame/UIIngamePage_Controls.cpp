// What the player touches during a match, and the wind that he looks at before his shot.
#include <algorithm>

#include "app/GameAudioManager.h"
#include "app/GameManager.h"
#include "core/native/BackButtonManager.h"
#include "engine/base/Text.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/PlayerShots.h"
#include "match/wall/WallManager.h"
#include "physics/ball/BallPhysics.h"
#include "physics/targets/TargetsManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"

using engine::SceneObject;
using engine::Vector3;

static void PlayClick() {
    GameAudioManager::Instance()->PlaySound("click");
}

// --- Pause

bool UIIngamePage::isPauseButtonActive() const {
    return PauseButton && PauseButton->IsActive();
}

// The match goes on below these popups.
void UIIngamePage::Signal_BtPauseRelease() {
    if (IsCountdownActive()) return;
    const UIRoot& root = *UIRoot::Instance();
    for (UIPopup* popup :
         {root.PausePopupInstance.Get(), root.QuitConfirmPopupInstance.Get(), root.OptionsIngamePopupInstance.Get()})
        if (popup) popup->pausesGame = false;
    PlayClick();
    if (root.PausePopupInstance)
        UIManager::Get()->PushPopup("PausePopup");
    else if (auto* backKey = BackButtonManager::Instance())
        backKey->QuitGame();
}

// --- Practice

bool UIIngamePage::IsBarrierToggleOn() const {
    return barrierToggle && barrierToggle->IsOn();
}

void UIIngamePage::OnReleasePracticeDistance() {
    PlayClick();
    GameplayManager::Get()->OnPracticeChangeDistance();
}

void UIIngamePage::OnReleasePracticePosition() {
    PlayClick();
    GameplayManager::Get()->OnPracticeChangePosition();
}

void UIIngamePage::OnTogglePracticeWall() {
    WallManager* walls = GameplayManager::Get()->GetStateData().wallManager;
    if (!GameplayManager::Get()->GetStateData().isPractice || !walls) return;
    PlayClick();
    if (IsBarrierToggleOn())
        walls->ShowWall();
    else
        walls->HideWall();
}

void UIIngamePage::OnTogglePracticeTargets() {
    TargetsManager* targets = GameplayManager::Get()->GetStateData().targetsManager;
    if (!GameplayManager::Get()->GetStateData().isPractice || !targets) return;
    PlayClick();
    if (targetsToggle->IsOn())
        targets->OnStartGame(GameplayManager::Get()->GetStateData());
    else
        targets->cleanAllTarget();
}

void UIIngamePage::Signal_OnToggleInUse(bool pressed) {
    if (PlayerInputs* inputs = GameplayManager::Get()->GetStateData().playerInputs) inputs->isTouchingUI = pressed;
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
    Show(FeintsToggleEffect, !defends);
}

void UIIngamePage::PrepareFeints(const std::vector<int>& tricks) {
    recivedTrick_ = tricks;
    currentFeint_ = 0;
    ShowFeint(tricks.empty() ? 0 : tricks.front());  // 0 is none
}

void UIIngamePage::GiveExtraFeints() {
    if (!GameplayManager::Get()->GetStateData().hasUsedSpecialMove) return;
    if (++currentFeint_ >= std::ssize(recivedTrick_)) return;
    GameplayManager::Get()->GetStateData().hasUsedSpecialMove = false;
    ShowFeint(recivedTrick_[static_cast<size_t>(currentFeint_)]);
}

void UIIngamePage::Signal_ToggleFeint(int index) {
    StateData& match = GameplayManager::Get()->GetStateData();
    const std::vector<engine::Toggle*> feints = Feints();
    if (match.swipeStarted || match.ballPhysics->physicsEnabled) {  // too late
        for (engine::Toggle* feint : feints)
            if (feint->IsOn()) feint->SetIsOn(false);
        return;
    }
    const bool isAnyOn = std::any_of(feints.begin(), feints.end(), [](const auto* feint) { return feint->IsOn(); });
    match.playerShots->trickIndex = isAnyOn ? index : 0;
    match.playerShots->animId = match.playerShots->trickIndex + 1;
}

void UIIngamePage::SetFeintToggleOnChangeTurn(bool isStriker) {
    for (engine::Toggle* feint : Feints()) feint->SetIsOn(false);
    const StateData& match = GameplayManager::Get()->GetStateData();
    const bool isOffered =
        isStriker && match.gameType == GameType::PenaltyKicks && match.useSpecialMove && !match.hasUsedSpecialMove;
    Show(feintsToggle, isOffered);
    Show(FeintsToggleEffect, false);
    Show(FeintsToggleEffect, isOffered);
}

void UIIngamePage::ResetFeintsToggle() {
    Show(FeintsToggleEffect, false);
    for (engine::Toggle* feint : Feints()) feint->SetIsOn(false);
}

// --- Wind

void UIIngamePage::UpdateWindUi(float wind, float angle, bool /*animate*/) {
    if (!windDirection) return;
    showingWind_.Stop();
    showingWind_ = StartRoutine(ShowWind(wind, angle));
}

// It waits until the ball is at rest, shows large in the middle, and glides to its corner.
engine::Routine UIIngamePage::ShowWind(float wind, float angle) {
    SceneObject& indicator = *windDirection->Parent();
    indicator.SetActive(false);
    while (IsCountdownActive() || GameplayManager::Get()->GetStateData().ballPhysics->physicsEnabled)
        co_await engine::NextFrame();

    if (!windInitialPos_) windInitialPos_ = indicator.Position();
    windDirection->SetLocalAngles({0, 0, angle});
    const int tenths = engine::RoundToInt(wind * 10);
    windSpeed->SetText(engine::Str(tenths / 10, ".", tenths % 10));
    indicator.SetPosition(windPlaceHolder->Position());
    indicator.SetLocalScale(Vector3::One() * 1.4f);
    indicator.SetActive(true);
    co_await engine::Seconds(0.8);

    while (Distance(indicator.Position(), *windInitialPos_) > 1e-5f) {
        indicator.SetPosition(MoveTowards(indicator.Position(), *windInitialPos_, 0.1f));
        indicator.SetLocalScale(Lerp(indicator.LocalScale(), Vector3::One(), 0.2f));
        co_await engine::NextFrame();
    }
    indicator.SetLocalScale(Vector3::One());
}
