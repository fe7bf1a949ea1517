// After a win, each of these steps starts the next one when it ends: medals, the stage's prize, a chapter's
// celebration, the next chapter opens, the next stage opens, the player's label goes there, and that stage's panel
// shows.
#include "analytics/VazizoAnalyticsEvents.h"
#include "app/sound/GameAudioManager.h"
#include "app/Translate.h"
#include "career/CareerChapterData.h"
#include "career/CareerStageData.h"
#include "career/map/Career3DManager.h"
#include "career/map/Career3DStageHandler.h"
#include "career/map/CareerSnapsHandler.h"
#include "career/map/UICareer3DPage.h"
#include "core/TimeManager.h"
#include "economy/rewards/UIPrizeAcquiredPanel.h"
#include "engine/base/Text.h"
#include "engine/text/Unicode.h"
#include "engine/ui/CanvasGroup.h"
#include "progression/achievements/career.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

using namespace engine;

static constexpr int kUnlockBeforeMove = 3, kUnlockAfterMove = 5;  // ids that the pads pass back to OnStageUnlocked
static constexpr float kWalkSeconds = 1, kLabelFadeSeconds = 0.5f;

std::string Career3DManager::ProgressAnimationData::ToString() const {
    auto word = [](bool value) { return value ? "True" : "False"; };
    return Str("playerIsOnStageId = ", playerIsOnStageId, ", stageWonId = ", stageWonId, ", starsWon = ", starsWon,
               ", prizePopupOpened = ", word(prizePopupOpened), ", prizeTaken = ", word(prizeTaken),
               ", stageToMoveTo = ", stageToMoveTo ? Str(*stageToMoveTo) : "NULL", ", ");
}

static int ChapterOfStage(int stageId) {
    return CareerManager::Instance()->GetStageData(stageId)->chapterID;
}

static bool EndsChapter(const CareerStageData& stage) {
    return CareerManager::Instance()->GetChapterData(stage.chapterID)->stages.back().get() == &stage;
}

// Prizes and celebrations come only once.
static bool IsFirstWin() {
    return CareerManager::Instance()->StageStarsBeforeGame < 1;
}

CareerManager::Stage Career3DManager::WonStage() const {
    return CareerManager::Instance()->GetStageData(animation_->stageWonId);
}

// ---- The start

void Career3DManager::UpdateCareerUpdateData(CareerManager::Stage playedStage, bool won, int starsWon) {
    if (careerUpdateData_ && careerUpdateData_->playedStage == playedStage) {
        won |= careerUpdateData_->won;
        starsWon = std::max(starsWon, careerUpdateData_->starsWon);
    }
    careerUpdateData_ = {won, std::move(playedStage), starsWon};
}

void Career3DManager::OnUpdateCareer(bool animate) {
    const auto result = std::exchange(careerUpdateData_, {});
    if (!result || !result->won) {
        *UICareer3DPage::LifeLostQuitting = false;
        return EndShowProgress(false);
    }

    CareerManager* progress = CareerManager::Instance();
    const CareerStageData& stage = *result->playedStage;
    const int playerWasOn = progress->GetCurrentStageId();
    progress->WonAtStage(stage.ID, result->starsWon, true);
    if (!animate) return EndShowProgress(true);

    const std::optional<int> next = FindStageToMoveTo(playerWasOn);
    if (next) CareerSnapsHandler::Get()->OnNextStage(*progress->GetStageData(*next));
    StartShowProgress({.playerIsOnStageId = playerWasOn,
                       .stageWonId = stage.ID,
                       .starsWon = std::max(stage.starsWon, result->starsWon),
                       .stageToMoveTo = next});
}

void Career3DManager::StartShowProgress(const ProgressAnimationData& data) {
    animation_ = data;
    AllowInput(false);
    UIRoot::Instance()->Career3DPage->OfferGoods(false);  // a window over the map would end the animation
    career3DStageHandler->AnimateStageUpdate(data.stageWonId, data.starsWon);
}

// The stage that the win has unlocked. It may be the next chapter's first, if the player was missing medals for that.
std::optional<int> Career3DManager::FindStageToMoveTo(int playerWasOn) {
    const CareerManager* progress = CareerManager::Instance();
    if (progress->NextStageWasLocked && progress->IsStagePlayable(progress->NextStageWas)) {
        VazizoAnalyticsEvents::Instance()->OnCareerLevelUp(progress->NextStageWas);
        return progress->NextStageWas;
    }
    const auto stage = progress->GetStageData(playerWasOn), next = progress->GetNextStage(stage.get());
    if (next && stage->stars > 0 && EndsChapter(*stage) && progress->IsChapterUnlocked(next->chapterID))
        return next->ID;
    return {};
}

void Career3DManager::FakeProgressAnimation(int starsWon) {
    if (animation_ || !isShowing_) return;
    CareerManager* progress = CareerManager::Instance();
    const int stageId = progress->GetCurrentStageId();
    progress->WonAtStage(stageId, starsWon, true);
    labelStaysBehind_ = true;
    StartShowProgress({.playerIsOnStageId = stageId,
                       .stageWonId = stageId,
                       .starsWon = starsWon,
                       .stageToMoveTo = progress->GetCurrentStageId()});
}

// ---- Prize and celebration

void Career3DManager::OnMedalsShown() {
    if (!animation_) return;
    celebrationPending_ = WonStage()->specialPrizeType == CareerPrizeTypes::final && IsFirstWin();
    if (celebrationPending_)
        ShowPrizePopup();
    else
        Celebrate();
}

void Career3DManager::ShowPrizePopup() {
    const auto stage = WonStage();
    UIPrizeAcquiredPanel::Setup(Translate("prize_acquired_panel_title"), Translate("prize_acquired_panel_description"),
                                stage->specialPrizeID, stage->specialPrizeAmount, true);
    animation_->prizePopupOpened = coroutinePaused_ = true;
    UIRoot::Instance()->ShowPrizeAcquiredPanel();
}

void Career3DManager::OnLinkPrizePopupClosed() {
    if (isHiding_ || !animation_) return;
    coroutinePaused_ = false;
    animation_->prizeTaken = true;
    if (celebrationPending_) Celebrate();
}

void Career3DManager::Celebrate() {
    celebrationPending_ = false;
    const auto stage = WonStage();
    if (!EndsChapter(*stage) || !IsFirstWin()) return AnimateProgressSecond();

    career3DStadiumHandler->StartFireworks(stage->chapterID);
    const std::string& name = CareerManager::Instance()->GetChapterUIData(stage->chapterID)->TextUiId;
    std::vector<std::string> lines = Split(Translate(name + "_completed"), '\n');
    if (lines.size() < 2) lines = {UpperLetters(Translate(name)), " "};
    UIRoot::Instance()->Career3DPage->AnimateFinalText(lines[0], lines[1], 1.5f);
}

// ---- Unlocking

void Career3DManager::AnimateProgressSecond() {
    if (!animation_) return;
    career::SendCareerAchievementEvent("AnimateProgress");
    career3DStadiumHandler->StopAllFireworks();
    nextFakeChapter_.reset();
    if (animation_->stageToMoveTo) nextFakeChapter_ = ChapterOfStage(*animation_->stageToMoveTo);
    career3DStadiumHandler->AnimateStageUnlocking(CareerManager::Instance()->GetPlayerStars(), nextFakeChapter_);
}

void Career3DManager::OnChapterUnlocked() {
    if (!animation_) return;
    if (animation_->stageToMoveTo)
        career3DStageHandler->AnimateStageUnlock(*animation_->stageToMoveTo, kUnlockBeforeMove);
    else
        EndShowProgress(false);
}

void Career3DManager::OnStageUnlocked(int /*stageId*/, int step) {
    if (!animation_) return;
    if (step != kUnlockBeforeMove) {
        StartRoutine(EnterChapter());
    } else if (!animation_->stageToMoveTo) {
        EndShowProgress(false);
    } else if (ChapterOfStage(*animation_->stageToMoveTo) != WonStage()->chapterID) {
        StartRoutine(LeaveChapter());
    } else if (auto* pad = career3DStageHandler->GetInGameStage(CareerManager::Instance()->GetCurrentStageId())) {
        career3DStageHandler->AnimateLinkToState(animation_->stageWonId, kWalkSeconds, true);
        StartRoutine(WalkLabel(pad));
    } else {
        EndShowProgress(false);
    }
}

void Career3DManager::OnMoveAnimationEnded() {
    if (!animation_)
        AllowInput(true);
    else if (animation_->stageToMoveTo)
        career3DStageHandler->AnimateStageUnlock(*animation_->stageToMoveTo, kUnlockAfterMove);
}

// ---- Moving the label

float Career3DManager::AnimationStep() const {
    return coroutinePaused_ ? 0 : TimeManager::deltaTime();
}

Routine Career3DManager::FadeLabel(float to, float duration) {
    const float from = playerLabelCanvasGroup_->Alpha();
    for (float t = 0; t < duration; t += AnimationStep()) {
        SetLabelAlpha(Lerp(from, to, t / duration));
        co_await NextFrame();
    }
    SetLabelAlpha(to);
}

void Career3DManager::AnimatePlayerLabelWhenChangedStadium() {
    StartRoutine(LeaveChapter());
}

Routine Career3DManager::LeaveChapter() {
    if (playerLabelCanvasGroup_) {
        GameAudioManager::Instance()->PlaySound("menu_labelplayer_fadeout");
        co_await FadeLabel(0, kLabelFadeSeconds);
        labelStaysBehind_ = false;
        SetupPlayerLabel();
    }
    const int chapter =
        ChapterOfStage(animation_ && animation_->stageToMoveTo ? *animation_->stageToMoveTo
                                                               : CareerManager::Instance()->GetCurrentStageId());
    chapterToShow_ = chapter;
    PretendChapter(chapter);
    career3DStadiumHandler->AnimateMoveToStage(chapter);
}

Routine Career3DManager::EnterChapter() {
    if (playerLabelCanvasGroup_) {
        SetLabelAlpha(0);
        GameAudioManager::Instance()->PlaySound("menu_labelplayer_fadein");
        co_await FadeLabel(1, kLabelFadeSeconds);
        co_await Seconds(0.15);
    }
    EndShowProgress(false);
}

Routine Career3DManager::WalkLabel(Ref<Career3DStageInstance> target) {
    labelStaysBehind_ = true;
    target->ToggleFriendLabelPosition();
    if (auto* previous =
            career3DStageHandler->GetInGameStage(CareerManager::Instance()->GetPreviousStageId(target->GetId())))
        previous->ToggleFriendLabelPosition();
    Show(playerLabelCanvas, true);

    const Vector3 from = playerLabelCanvas->Position(), to = target->playerLabelPlaceholder->Position();
    const Vector3 fromScale = playerLabelCanvas->LocalScale(),
                  toScale = target->Owner().LocalScale() * playerLabelScaleFactor;
    const bool hasPrize = WonStage()->specialPrizeType == CareerPrizeTypes::link;
    bool isCurrent = false;
    for (float share = 0; share < 1 || coroutinePaused_;) {
        co_await NextFrame();
        if (coroutinePaused_) continue;
        share += TimeManager::deltaTime() / kWalkSeconds;
        if (share > 0.5f && hasPrize && !animation_->prizePopupOpened) {
            ShowPrizePopup();
            continue;
        }
        playerLabelCanvas->SetPosition(Lerp(from, to, share));
        playerLabelCanvas->SetLocalScale(Lerp(fromScale, toScale, share));
        if (share < 0.6f || std::exchange(isCurrent, true)) continue;
        if (share >= 1) GameAudioManager::Instance()->PlaySound("menu_career_circle_light_level");
        career3DStageHandler->AnimateStageToCurrent(*animation_->stageToMoveTo);
    }
    co_await Seconds(0.25);
    EndShowProgress(false);
}

// ---- The end

void Career3DManager::CutProgressShort() {
    if (!animation_) return;
    StopAllRoutines();
    EndShowProgress(true);
}

void Career3DManager::EndShowProgress(bool force) {
    if (force) {
        career3DStadiumHandler->StopAllFireworks();
        SetLabelAlpha(1);
    }
    if (fakeChapter_) centerChapter_ = std::exchange(fakeChapter_, {});  // the camera reports it only in the next frame
    celebrationPending_ = false;
    const auto ended = std::exchange(animation_, {});
    const bool hasAdvanced = ended && ended->stageToMoveTo > ended->stageWonId;
    if (force && hasAdvanced) chapterToShow_ = ChapterOfStage(*ended->stageToMoveTo);  // the map may not be there yet

    CareerManager* progress = CareerManager::Instance();
    progress->UpdateCareerDataAfterMatch(false);
    ShowCurrentProgress();
    career3DStadiumHandler->UpdateStadiums(progress->StagesData(), chapterToShow_);
    SetupPlayerLabel();
    careerUpdateData_.reset();
    AllowInput(true);
    UIRoot::Instance()->Career3DPage->OfferGoods(true);

    if (force || !hasAdvanced || !*CareerManager::CAREER_TIER_POPUP_AUTO_OPEN) return;
    if (auto* pad = career3DStageHandler->GetInGameStage(*ended->stageToMoveTo)) pad->Signal_OnSelected();
}
