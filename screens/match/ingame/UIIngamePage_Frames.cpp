// Who plays, and how much time they have left.
#include <algorithm>
#include <cmath>

#include "app/GameManager.h"
#include "app/GameUtils.h"
#include "app/PlayerData.h"
#include "app/sound/GameAudioManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/text/TextTags.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "match/clock/TurnManager.h"
#include "match/StateData.h"
#include "net/ServerConnection.h"
#include "progression/tutorial/TutorialManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/match/MatchFacts.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"

static bool IsRace() {
    return GameManager::Instance()->CurrentGameplay() == GameplayTypes::TargetRace;
}

static bool Attacks(GameManager::AttackerDefenderRoleType role) {
    return role == GameManager::AttackerDefenderRoleType::Attacker;
}

static void KeepPlaying(engine::ClipPlayer& alert) {
    if (!alert.IsPlaying()) alert.Play();
}

// --- The frames

void UIIngamePage::SetupPlayers() {
    const StateData& match = MatchFacts::State();
    const TurnManager& turns = *TurnManager::Instance();
    const bool isPractice = GameManager::Instance()->CurrentGameplay() == GameplayTypes::Practice;
    Show(PlayerGroup, !isPractice);
    const bool isAlone = match.gameType == GameType::MiniGame;
    Show(OpponentGroup, !isPractice && !isAlone);
    Show(tfPlayerName->Owner().Parent(), !isAlone);  // the plate behind the name
    OnPlayerAvatarReceived();
    avatarImageOpponent->SetSprite(UIData::AvatarOrDefault(match.isPractice ? nullptr : turns.opponentAvatarSprite));
    tfPlayerName->SetText(PlayerData::Instance()->GetLocalPlayerMatchLabel());
    tfOppName->SetText(engine::NeutraliseTags(turns.opponentName));
    shootingRaceTimeOutSndPlayed_ = hurryUpLoopSndPlaying_ = false;
}

void UIIngamePage::OnPlayerAvatarReceived() {
    avatarImage->SetSprite(UIData::AvatarOrDefault(PlayerData::Instance()->userData.avatar));
}

void UIIngamePage::SetupPlayerFrames(bool playerIsActive, bool opponentIsActive) {
    if (!GameManager::Instance()) return;
    Show(PauseButton, ShouldShowPauseButton());
    for (const Object& group : {miniGamesMedalsGroup, miniGamesUiContainer, miniGamesScoreGroup}) Show(group, false);
    Show(PlayerTimeFill, playerIsActive || IsRace());
    Show(OpponentTimeFill, opponentIsActive || IsRace());
    if (!PlayerTimeFill->Owner().IsActiveSelf()) StopHurryUp();
    StopTimeAlert(true);
    StopTimeAlert(false);
}

void UIIngamePage::SetupFramesForAttackerDefender() {
    HideBanners();
    const GameManager& game = *GameManager::Instance();
    SetupPlayerFrames(Attacks(game.PlayerAttackerDefenderRole), Attacks(game.OpponentAttackerDefenderRole));
    UpdateTime_AttackerDefender(0);
    StopTimeAlert(true);
    StopTimeAlert(false);
}

void UIIngamePage::SetupFramesForPracticeShots() {
    const TutorialManager* tutorial = TutorialManager::Get();
    Show(PauseButton, ShouldShowPauseButton() && tutorial && tutorial->IsInHardTutorial());
    Show(PlayerGroup, true);
    Show(PlayerTimeFill, false);
    for (const Object& part : {OpponentGroup, SwitchRoleButton, miniGamesUiContainer, miniGamesScoreGroup})
        Show(part, false);
}

void UIIngamePage::SetupForTutorial() {
    for (const Object& part : {PlayerGroup, OpponentGroup, SwitchRoleButton}) Show(part, false);
    ApplyPauseButtonVisibility();
}

void UIIngamePage::OnSetupNewShot() {
    const GameManager& game = *GameManager::Instance();
    ApplyPauseButtonVisibility();
    HideBanners();
    ShowTimeoutBar(true);
    Show(SwitchRoleButton, game.CurrentGameplay() == GameplayTypes::Tutorial);
    useShootsTime_ = game.IsGameplayWithTime() && !game.IsInPracticeGameplay();
    TurnManager::Instance()->ResetTurnTimer();
    UpdateClocks();
}

// --- Time

void UIIngamePage::ShowTimeoutBar(bool /*visible*/) {
    if (!IsRace()) return;
    Show(PlayerTimeFill, true);
    Show(OpponentTimeFill, true);
}

void UIIngamePage::UpdateClocks() {
    auto showSeconds = [](engine::Text* clock, float seconds) {
        ShowNumber(clock, engine::ToInt(std::ceil(std::max(seconds, 0.0f))));
    };
    const TurnManager& turns = *TurnManager::Instance();
    if (useShootsTime_ && turns.MatchDuration() > 0) {
        UpdateTime_Shoots(turns.RemainingTime() / turns.MatchDuration());
        // At first, RemainingTime() still has the rest of the countdown in it, and would show a second too many.
        showSeconds(tfMatchClock, std::min(turns.RemainingTime(), ServerConnection::Instance()->matchDuration / 1000));
        HurryClock(turns.RemainingTime());
    }
    if (miniGamesTimeGroup->IsActive()) {
        const MiniGameData& game = MatchFacts::State().miniGameData;
        showSeconds(tfMiniGameTime, game.timeRemaining);
        miniGameTimeFill->SetFillAmount(game.timeRemaining / game.timeLimit);
    }
    if (hurryUpLoopSndPlaying_ && ServerConnection::Instance()->OpponentDisconnect) StopHurryUp();
}

// In the last seconds, the clock is red and pulses once a second.
void UIIngamePage::HurryClock(float seconds) {
    constexpr float kHurry = 10, kBeat = 0.3f;
    if (!tfMatchClock) return;
    const bool isLate = seconds > 0 && seconds <= kHurry;
    const float beat = isLate ? engine::Clamp01(1 - (std::ceil(seconds) - seconds) / kBeat) : 0;
    tfMatchClock->SetColor(isLate ? ClockHurryColor : ClockColor);
    tfMatchClock->Owner().Parent()->SetLocalScale(engine::Vector3::One() * (1 + 0.3f * beat));
}

void UIIngamePage::UpdateTime_Shoots(float amount) {
    const TurnManager& turns = *TurnManager::Instance();
    PlayerTimeFill->SetFillAmount(amount);
    OpponentTimeFill->SetFillAmount(amount);
    if (amount > 0 && amount < 0.16f && turns.RemainingTime() < 10) {
        KeepPlaying(*PlayerTimeAlertAnim);
        KeepPlaying(*OpponentTimeAlertAnim);
    } else {
        StopHurryUp();
        StopTimeAlert(true);
        StopTimeAlert(false);
    }
    if (amount > 0)
        shootingRaceTimeOutSndPlayed_ = false;
    else if (turns.IsTurnStarted() && !std::exchange(shootingRaceTimeOutSndPlayed_, true))
        GameAudioManager::Instance()->PlaySound("buzz_time_out");
}

void UIIngamePage::UpdateTime_AttackerDefender(float amount) {
    const GameManager& game = *GameManager::Instance();
    if (Attacks(game.PlayerAttackerDefenderRole)) {
        if (!PlayerTimeFill->Owner().IsActiveSelf()) return;
        PlayerTimeFill->SetFillAmount(amount);
        if (amount <= 0 || amount > 0.25f) {
            StopHurryUp();
            return StopTimeAlert(true);
        }
        if (PlayerTimeAlertAnim->IsLive() && !std::exchange(hurryUpLoopSndPlaying_, true))
            GameAudioManager::Instance()->PlaySound("hurry_up", 1, true);
        KeepPlaying(*PlayerTimeAlertAnim);
    } else if (Attacks(game.OpponentAttackerDefenderRole) && OpponentTimeFill->Owner().IsActiveSelf()) {
        OpponentTimeFill->SetFillAmount(amount);
        if (amount > 0.3f) return StopTimeAlert(false);
        KeepPlaying(*OpponentTimeAlertAnim);
    }
}

void UIIngamePage::StopTimeAlert(bool isPlayer) {
    engine::ClipPlayer& alert = *(isPlayer ? PlayerTimeAlertAnim : OpponentTimeAlertAnim);
    if (alert.IsPlaying()) GameUtils::Reset(alert);  // at its own size again
    alert.Stop();
    (isPlayer ? PlayerTimeFill : OpponentTimeFill)->SetColor(TimeFillColor);
}

void UIIngamePage::StopHurryUp() {
    if (std::exchange(hurryUpLoopSndPlaying_, false)) GameAudioManager::Instance()->StopSound("hurry_up");
}
