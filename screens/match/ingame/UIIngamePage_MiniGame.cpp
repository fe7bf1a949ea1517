// The career on the page: the way to a stage's medals, and the lives and shots of its mini-games.
#include <algorithm>

#include "app/GameManager.h"
#include "app/Translate.h"
#include "career/CareerStageData.h"
#include "core/TimeManager.h"
#include "engine/ui/Text.h"
#include "match/StateData.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/match/MatchFacts.h"
#include "ui/Show.h"
#include "ui/text/AnimatedTextUpdater.h"

static constexpr int kMedals = 3;
static constexpr float kLifeScale = 0.95f;
static constexpr const char* kLeftToRight = "\u200E";  // keeps the "/" between score and goal in Persian too

// The score that a medal needs; 0 is bronze.
static int MedalGoal(int medal) {
    const CareerStageData* stage = GameManager::Instance()->CurrentCareerStageData.get();
    return stage ? stage->MedalGoal(static_cast<size_t>(medal)) : 0;
}

// The first medal that needs more than `score`; kMedals if there is none.
static int FirstMedalAbove(int score) {
    int medal = 0;
    while (medal < kMedals && MedalGoal(medal) <= score) ++medal;
    return medal;
}

static void SetEvenScale(engine::Graphic& picture, float scale) {
    picture.Owner().SetLocalScale(engine::Vector3::One() * scale);
}

// --- Setting up

engine::Text* UIIngamePage::MiniGameText(const char* name) const {
    return miniGamesScoreGroup->FindChild("ScoreContainer")->FindChild(name)->Get<engine::Text>();
}

void UIIngamePage::SetupUiForTargetShootingMiniGame(StateData& state) {
    if (state.miniGameType == MiniGameType::LuckyShot) return;
    const MiniGameData& rules = state.miniGameData;
    const bool hasLives = !rules.useTimeLimit && rules.useLifesLimit;
    SetupMiniGame(state);
    Show(miniGamesTimeGroup, rules.useTimeLimit);
    Show(miniGamesLifesGroup, hasLives);
    Show(miniGamesShotCountGroup, false);
    if (!hasLives) return;
    remainingLifes_ = totalLifes_ = rules.lifesLimit;
    UpdateLifes(0);
}

void UIIngamePage::SetupUiForRedBlueMiniGame(StateData& state) {
    SetupMiniGame(state);
    Show(miniGamesTimeGroup, false);
    Show(miniGamesLifesGroup, false);
    Show(miniGamesShotCountGroup, true);
    UpdateShotCountGfx(0);
}

void UIIngamePage::SetupMiniGame(StateData& state) {
    Owner().SetActive(true);  // before the page is entered
    for (const Object& group : {miniGamesUiContainer, miniGamesScoreGroup, miniGamesMedalsGroup}) Show(group, true);
    Show(playerScoreGroup, false);
    Show(OpponentGroup, false);
    ShowNumber(MiniGameText("tfScoreProgress"), 0);
    SetupMedalGoal(state);
}

void UIIngamePage::SetupCareerMedals() {
    StateData& state = MatchFacts::State();
    state.miniGameData = {};
    SetupMedalGoal(state);
    UpdateCareerExtra();
}

// The medals that the player has, and the next one as his goal.
void UIIngamePage::SetupMedalGoal(StateData& state) {
    const CareerStageData* stage = GameManager::Instance()->CurrentCareerStageData.get();
    const int owned = stage ? std::clamp(stage->stars, 0, kMedals) : 0, next = std::min(owned, kMedals - 1);
    state.miniGameData.completeScore = MedalGoal(next);
    ShowMedalGoal(next);
    UpdateMedals(0);  // the player may have left the last match while one of them lit up
    UpdateMedals(owned);
}

// --- Lives and shots

// The first icons are the lost lives.
void UIIngamePage::UpdateLifes(int number) {
    for (engine::RoutineHandle& fade : std::exchange(lifeFades_, {})) fade.Stop();
    remainingLifes_ += number;
    for (int i = 0; i < miniGamesLifesGroup->ChildCount(); ++i) {
        auto& icon = *miniGamesLifesGroup->Child(i)->Get<engine::Graphic>();
        SetEvenScale(icon, kLifeScale);
        Show(&icon, i < totalLifes_);
        if (i >= totalLifes_ - remainingLifes_)
            icon.SetAlpha(1);
        else if (icon.Alpha() < 1)
            icon.SetAlpha(0.3f);
        else
            lifeFades_.push_back(StartRoutine(FadeOutLife(&icon)));
    }
    MatchFacts::State().miniGameData.lifesRemaining = remainingLifes_;
}

engine::Routine UIIngamePage::FadeOutLife(Ref<engine::Graphic> icon) {
    float scale = kLifeScale;
    while (scale < kLifeScale * 1.3f) {
        SetEvenScale(*icon, scale = engine::Lerp(scale, kLifeScale * 1.4f, 6 * TimeManager::deltaTime()));
        co_await engine::NextFrame();
    }
    co_await engine::Seconds(0.07);
    while (icon->Alpha() > 0.3f) {
        const float step = 4 * TimeManager::deltaTime();
        icon->SetAlpha(engine::Lerp(icon->Alpha(), 0.25f, step));
        SetEvenScale(*icon, scale = engine::Lerp(scale, kLifeScale, step));
        co_await engine::NextFrame();
    }
}

void UIIngamePage::UpdateShotCount(int number) {
    MatchFacts::State().miniGameData.redBlueConfig.shotCount += number;
}

void UIIngamePage::UpdateShotCountGfx(int number) {
    AnimatedTextUpdater& counter = *Get<AnimatedTextUpdater>();
    const int shots = MatchFacts::State().miniGameData.redBlueConfig.shotCount;
    if (number != 0) return counter.AnimateIntegerCounter(shots + number);
    counter.Initialize();
    counter.SetIntegerCounter(shots);
}

// --- Medals

void UIIngamePage::ShowMedalGoal(int medal) {
    constexpr engine::Color medalColors[kMedals] = {{1, 118 / 255.0f, 56 / 255.0f, 1},
                                                    {164 / 255.0f, 218 / 255.0f, 1, 1},
                                                    {235 / 255.0f, 236 / 255.0f, 33 / 255.0f, 1}};
    engine::Text& goal = *MiniGameText("tfScoreGoal");
    Show(&goal, !MedalsCountLives(MatchFacts::State().miniGameData));
    goal.SetText(engine::Str(kLeftToRight, "/", MedalGoal(medal)));
    goal.SetColor(medalColors[medal]);
}

void UIIngamePage::UpdateMedals(int currentMedalCount) {
    const engine::SceneObject& row =
        MatchFacts::State().gameType == GameType::PenaltyKicks ? *penaltyMedalsGroup : *miniGamesMedalsGroup;
    for (int i = 0; i < kMedals; ++i) {
        row.FindChild("Scores")->Child(i)->Get<engine::Text>()->SetText(
            i == 0 && MedalGoal(0) == 0 ? Translate("win_label") : std::to_string(MedalGoal(i)));
        engine::SceneObject& medal = *row.FindChild("Active")->Child(i);
        const bool isNew = i < currentMedalCount && !medal.IsActiveSelf();
        medal.SetActive(i < currentMedalCount);
        if (isNew && IsLive()) StartRoutine(FadeInMedal(medal.Get<engine::Graphic>()));
    }
}

engine::Routine UIIngamePage::FadeInMedal(Ref<engine::Graphic> medal) {
    float scale = 1;
    medal->SetAlpha(0);
    while (scale < 1.95f) {
        SetEvenScale(*medal, scale = std::min(scale + 6 * TimeManager::deltaTime(), 2.0f));
        medal->SetAlpha(engine::Lerp(medal->Alpha(), 1.0f, 8 * TimeManager::deltaTime()));
        co_await engine::NextFrame();
    }
    medal->SetAlpha(1);
    co_await engine::Seconds(0.4);
    while (scale > 1.25f) {
        SetEvenScale(*medal, scale = engine::Lerp(scale, 1.24f, 12 * TimeManager::deltaTime()));
        co_await engine::NextFrame();
    }
}

void UIIngamePage::UpdateCareerExtra() {
    StateData& state = MatchFacts::State();
    MiniGameData& rules = state.miniGameData;
    if (state.gameType == GameType::PenaltyKicks) return UpdateCareerExtraFK(state);
    if (state.gameType == GameType::MiniGame && MedalsCountLives(rules)) {
        const bool hasAll = rules.useLifesLimit && rules.lifesRemaining >= rules.lifesLimit;
        return UpdateMedals(hasAll ? kMedals : FirstMedalAbove(rules.lifesRemaining));
    }

    const int score = Score().hitShot;
    if (score < rules.completeScore && score >= rules.previousCompleteScore) return;
    const int won = FirstMedalAbove(score), next = std::min(won, kMedals - 1);
    UpdateMedals(won);
    rules.completeScore = MedalGoal(next);
    rules.previousCompleteScore = next > 0 ? MedalGoal(next - 1) : 0;
    ShowMedalGoal(next);
}

// The row begins full, and loses its medals with the goals conceded.
void UIIngamePage::UpdateCareerExtraFK(StateData& data) {
    const int conceded = data.score.hitShotOpp;
    if (conceded < 1)
        UpdateMedals(3);
    else if (conceded > MedalGoal(1))
        UpdateMedals(1);
    else if (conceded > MedalGoal(2))
        UpdateMedals(2);
}
