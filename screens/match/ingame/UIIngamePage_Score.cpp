// The score of the match: points of shooting races, goals and marks of free kicks.
#include <algorithm>

#include "app/GameManager.h"
#include "app/Translate.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Text.h"
#include "localbackend/match/FakeServer.h"
#include "match/shooting/PlayerShots.h"
#include "match/StateData.h"
#include "match/Vazizo.h"
#include "physics/ball/BallBonus.h"
#include "physics/ball/BallPhysics.h"
#include "physics/targets/TargetBase.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/match/MatchFacts.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

using engine::Color;

static constexpr int kSeries = 5;  // free kicks of a side; then the marks start again from the first

MatchScore& UIIngamePage::Score() {
    return MatchFacts::State().score;
}

static bool IsShootOut() {
    const GameManager* game = GameManager::Instance();
    return game && game->CurrentGameplay() == GameplayTypes::Penaltykick;
}

// --- The counters

int UIIngamePage::PlayerHits() const {
    return Score().hitShot;
}

void UIIngamePage::SetPlayerHits(int hits) {
    Score().hitShot = hits;
}

int UIIngamePage::OpponentHits() const {
    return Score().hitShotOpp;
}

void UIIngamePage::SetOpponentHits(int hits) {
    Score().hitShotOpp = visibleHitShotOpp_ = hits;
}

int UIIngamePage::PlayerHitsForBest() const {
    return Score().hitShotForBest;
}

int UIIngamePage::OpponentHitsForBest() const {
    return Score().hitShotOppForBest;
}

int UIIngamePage::DrawCount() const {
    return Score().drawCount;
}

int UIIngamePage::CheckIWon() const {
    const MatchScore& score = Score();
    return score.hitShot > score.hitShotOpp ? 1 : score.hitShot == score.hitShotOpp ? 2 : 0;
}

void UIIngamePage::SetupIngamePage() {
    Score() = {};
    visibleHitShotOpp_ = 0;
    visibleHitShotOppDest_.reset();
}

void UIIngamePage::OnFinish() {
    GameManager::Instance()->PlayerHits = PlayerHits();
    GameManager::Instance()->OpponentHits = OpponentHits();
    UIRoot::Instance()->RemoveWaitingMiniPanel(Translate("ingame_waiting_opponent"));
    Show(FeintsToggleEffect, false);
    StopHurryUp();
}

// --- Targets

// Extra points, in addition to the target's own. The hit also fills the ball's thunder bar.
int UIIngamePage::ExtraPoints(const TargetBase& target, TargetPart part, BallBonus* bonus, const PlayerShots& shots) {
    int extra = target.Speed() > 0 ? 1 : 0;
    if (!bonus) return extra;
    if (bonus->thunderBonus) extra += Vazizo::FireMode(shots.ballFire).extraPoints;
    if (bonus->goldBonus) extra += 2;
    bonus->AddThunderProgress(part == TargetPart::Inner ? Vazizo::innerTargetThunderAmount
                                                        : Vazizo::outerTargetThunderAmount);
    return extra;
}

static int PointsOf(TargetType type, TargetPart part) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    return configuration ? configuration->GetTargetPoints(type, part) : 0;
}

static void PlayClip(const engine::Text* score) {
    engine::SceneObject* frame = score ? score->Owner().Parent() : nullptr;
    if (auto* clips = frame ? frame->Get<engine::ClipPlayer>() : nullptr) {
        clips->Stop();
        clips->Play();
    }
}

void UIIngamePage::OnPlayerScoreChanged(const TargetHit& hit) {
    if (!hit.target) return;
    const StateData& match = MatchFacts::State();
    MatchScore& score = Score();
    const int points = PointsOf(hit.target->targetType, hit.part);
    const int extra = ExtraPoints(*hit.target, hit.part, match.ballBonus, *match.playerShots);
    ShowPlayerPointsNotice(points, extra, hit);
    score.hitShot += points + extra;
    if (IsShootOut()) score.shotResults[score.shotIndex % kSeries] = 1;
    PlayClip(tfScoreValue);
    UpdateTexts();
}

void UIIngamePage::OnOpponentTargetHit(TargetBase* target, TargetPart part) {
    if (!target) return;
    const StateData& match = MatchFacts::State();
    MatchScore& score = Score();
    const int points =
        PointsOf(target->targetType, part) + ExtraPoints(*target, part, match.otherBallBonus, *match.otherPlayerShots);
    SetOpponentHits(score.hitShotOpp + points);
    ShowPointsNoticeOpponent(target->targetType, points);
    if (IsShootOut()) score.shotResultsOpp[score.shotIndexOpp % kSeries] = 1;
    UpdateTexts();
}

void UIIngamePage::OnOpponentScoreChanged(TargetType type, int totalScore, int shotScore) {
    SetOpponentHits(totalScore);
    const int shown = shotScore < 0 ? totalScore : shotScore;
    if (shown > 0) ShowPointsNoticeOpponent(type, shown);
    if (Owner().IsActive()) UpdateTexts();
}

void UIIngamePage::AddOpponentPoints(int points) {
    MatchScore& score = Score();
    SetOpponentHits(score.hitShotOpp + points);
    score.hitShotOppForBest += points;
    UpdateTexts();
}

void UIIngamePage::ShowPointsNoticeOpponent(TargetType type, int points) {
    if (!PointsNoticeOpponent) return;
    ShowAnew(PointsNoticeOpponent);
    PlayClip(tfOppScoreValue);
    constexpr Color gold = {1, 200 / 255.0f, 15 / 255.0f, 1}, blue = {0, 223 / 255.0f, 250 / 255.0f, 1};
    PointsNoticeOpponentTextPoints->SetText("+" + std::to_string(points));
    PointsNoticeOpponentTextPoints->SetColor(points > PointsOf(type, TargetPart::Outer) ? gold : blue);
}

// --- Showing the scores

// Extra time doesn't count for the best result.
static void KeepBestScore(MatchScore& score) {
    const FakeServer* botServer = FakeServer::Instance();
    if (!botServer || !botServer->isExtraTime) score.hitShotForBest = score.hitShot;
}

void UIIngamePage::UpdateTexts() {
    MatchScore& score = Score();
    if (MatchFacts::State().gameType == GameType::MiniGame) {
        ShowNumber(MiniGameText("tfScoreProgress"), score.hitShot);
    } else {
        ShowNumber(tfScoreValue, score.hitShot);
        ShowNumber(tfOppScoreValue, visibleHitShotOpp_);
        KeepBestScore(score);
    }
    if (MatchFacts::Stage()) UpdateCareerExtra();
}

void UIIngamePage::SetVisibleHitShotOppDest(bool activate, int value) {
    visibleHitShotOppDest_.reset();
    if (!activate) return;
    visibleHitShotOppDest_ = value;
    visibleHitShotOppDestAt_ = TimeManager::time();
}

void UIIngamePage::UpdateVisibleOpponentScore() {
    if (!visibleHitShotOppDest_) return;
    const float share = engine::Clamp01(TimeManager::time() - visibleHitShotOppDestAt_);
    const auto from = static_cast<float>(Score().hitShotOpp), to = static_cast<float>(*visibleHitShotOppDest_);
    visibleHitShotOpp_ = engine::ToInt(engine::Lerp(from, to, share));
    UpdateTexts();
}

// --- Free kicks

void UIIngamePage::OnPenaltyShotGoal(bool isPlayer) {
    MatchScore& score = Score();
    if (isPlayer)
        ++score.hitShot;
    else
        SetOpponentHits(score.hitShotOpp + 1);
    PlayClip(isPlayer ? tfScoreValue : tfOppScoreValue);
    int& index = isPlayer ? score.shotIndex : score.shotIndexOpp;
    auto& results = isPlayer ? score.shotResults : score.shotResultsOpp;
    if (index % kSeries == 0) results.fill(0);
    results[index++ % kSeries] = 1;
    UpdateTextsPK(isPlayer);
}

void UIIngamePage::OnPenaltyShotMiss(bool isPlayer) {
    MatchScore& score = Score();
    if (!isPlayer && MatchFacts::State().IsMiniGame(MiniGameType::Goalkeeper)) {  // a save, which scores there
        ++score.hitShot;
        return UpdateTexts();
    }
    int& index = isPlayer ? score.shotIndex : score.shotIndexOpp;
    if (index % kSeries == 0) (isPlayer ? score.shotResults : score.shotResultsOpp).fill(0);
    ++index;
    UpdateTextsPK(isPlayer);
}

// Colours the marks of the shots taken, and clears the rest.
void UIIngamePage::PaintMarks(bool isPlayer, const std::vector<int>& results) const {
    engine::SceneObject* marks = isPlayer ? playerScoreContainer : opponentScoreContainer;
    if (!marks) return;
    for (int i = 0; i < marks->ChildCount(); ++i) {
        auto* mark = marks->Child(i)->ChildCount() > 0 ? marks->Child(i)->Child(0)->Get<engine::Graphic>() : nullptr;
        const bool isTaken = i < static_cast<int>(results.size());
        if (mark) mark->SetColor(!isTaken ? Color::Clear() : results[i] == 1 ? Color{0, 1, 0, 1} : Color{1, 0, 0, 1});
    }
}

void UIIngamePage::UpdateTextsPK(bool isPlayer) {
    UpdateTexts();
    const MatchScore& score = Score();
    const int index = isPlayer ? score.shotIndex : score.shotIndexOpp;
    const int taken = index > 0 && index % kSeries == 0 ? kSeries : index % kSeries;
    const auto& results = isPlayer ? score.shotResults : score.shotResultsOpp;
    PaintMarks(isPlayer, {results.begin(), results.begin() + taken});
}

void UIIngamePage::UpdateGKUiFromServer(const std::vector<int>& player, const std::vector<int>& otherPlayer) {
    MatchScore& score = Score();
    auto take = [](const std::vector<int>& series, std::vector<int>& kept, std::array<int, kSeries>& results) {
        kept.assign(series.begin(), series.begin() + std::min<std::ptrdiff_t>(std::ssize(series), kSeries));
        std::copy(kept.begin(), kept.end(), results.begin());
    };
    take(player, score.playerCurrScore, score.shotResults);
    take(otherPlayer, score.oppCurrScore, score.shotResultsOpp);
    UpdateTextsPKNew();
    SuddenDeathCheck();
}

// Shows the series that the server has sent. After a series that ended in a draw, the score goes on from there.
void UIIngamePage::UpdateTextsPKNew() {
    MatchScore& score = Score();
    if (score.playerCurrScore.empty() && score.oppCurrScore.empty()) {
        const int level = std::max(score.lastMaxPlScore, score.lastMaxOppScore);
        score.overTimeScore += level;
        score.overTimeScoreOpp += level;
        score.lastMaxPlScore = score.lastMaxOppScore = 0;
    }
    auto show = [&](bool isPlayer, const std::vector<int>& series, int& most, int before, engine::Text* text) {
        PaintMarks(isPlayer, series);
        const int goals = static_cast<int>(std::count(series.begin(), series.end(), 1));
        most = std::max(most, goals);
        ShowNumber(text, goals + before);
    };
    show(true, score.playerCurrScore, score.lastMaxPlScore, score.overTimeScore, tfScoreValue);
    show(false, score.oppCurrScore, score.lastMaxOppScore, score.overTimeScoreOpp, tfOppScoreValue);
    KeepBestScore(score);
    if (MatchFacts::Stage()) UpdateCareerExtra();
}

// --- The end of free kicks

bool UIIngamePage::CheckIfDecisiveShot(int scoreIncrease, int shotIncrease) const {
    const MatchScore& score = Score();
    const GameManager* game = GameManager::Instance();
    if (!game || !game->CurrentTierData) return false;
    int points = score.hitShot, shots = score.shotIndex, otherPoints = score.hitShotOpp,
        otherShots = score.shotIndexOpp;
    const bool playerShoots = game->PlayerAttackerDefenderRole == GameManager::AttackerDefenderRoleType::Attacker;
    (playerShoots ? points : otherPoints) += scoreIncrease;
    (playerShoots ? shots : otherShots) += shotIncrease;
    return FakeServer::CheckPenaltyEnd(points, shots, otherPoints, otherShots, game->CurrentTierData->pointsToWin);
}

bool UIIngamePage::IsMatchPoint() const {
    return CheckIfDecisiveShot(1, 1) || CheckIfDecisiveShot(0, 1);
}

void UIIngamePage::OnNextTurn() {
    const bool byGoal = CheckIfDecisiveShot(1, 1), byMiss = CheckIfDecisiveShot(0, 1);
    if (IsShootOut() && (byGoal || byMiss)) {
        const bool opponentShoots =
            MatchFacts::State().otherBallPhysics && MatchFacts::State().otherBallPhysics->Owner().IsActive();
        const bool isGood = opponentShoots == (byMiss && !byGoal);
        // The player aims meanwhile: the notice leaves the crossbar free, unless medals take the room above.
        const float height = penaltyMedalsGroup->IsActive() ? 10 : 34;
        ShowGeneralNotice("ingame_decisive_shot", isGood ? GeneralNoticeTypes::Positive : GeneralNoticeTypes::Negative,
                          1, height);
    }
    SuddenDeathCheck();
}

void UIIngamePage::SuddenDeathCheck() {
    const MatchScore& score = Score();
    auto isFull = [](int index) { return index > 0 && index % kSeries == 0; };
    if (!isFull(score.shotIndex)) return;
    if (isFull(score.shotIndexOpp) || score.shotIndexOpp % kSeries == kSeries - 1) GiveExtraFeints();
    if (!isFull(score.shotIndexOpp)) return;
    GiveExtraFeintsBot();
    PaintMarks(true, {});
    PaintMarks(false, {});
}
