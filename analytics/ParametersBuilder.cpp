#include "analytics/ParametersBuilder.h"

#include "analytics/AnalyticsLog.h"
#include "analytics/AnalyticsRecords.h"
#include "analytics/VazizoPandrel.h"
#include "engine/base/Math.h"
#include "engine/scene/Time.h"
#include "progression/tutorial/TutorialManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "ui/UIRoot.h"

using namespace engine;

void ParametersBuilder::Post(std::string_view name) const {
    const VazizoPandrel* client = VazizoPandrel::Instance();
    if (!client || client->IsRunning()) AnalyticsLog::Post(name, parameters_);
}

ParametersBuilder& ParametersBuilder::Add(const JsonObject& parameters) {
    for (const auto& [name, value] : parameters) parameters_.Set(name, value);
    return *this;
}

ParametersBuilder& ParametersBuilder::AddDuration(double startTime) {
    return Add({{"seconds", RoundToInt(Time::SinceStartup() - startTime)}});
}

// ---- Matches

static JsonObject ParametersOfSide(const MatchRecord::Side& side) {
    auto mean = [](float sum, int count) { return count > 0 ? sum / static_cast<float>(count) : 0; };
    return {{"shots", side.shots},
            {"tricks", side.tricks},
            {"goals", side.goals},
            {"misses", side.misses},
            {"wall_hits", side.wallHits},
            {"target_hits", side.targetHits},
            {"target_misses", side.targetMisses},
            {"saves", side.saves},
            {"shot_strength", mean(side.strengthOfShots, side.shots)},
            {"goal_strength", mean(side.strengthOfGoals, side.goals)},
            {"miss_strength", mean(side.strengthOfMisses, side.misses)},
            {"saved_strength", mean(side.strengthOfSaved, side.saves)}};
}

ParametersBuilder& ParametersBuilder::AddMatchMakingParams(const MatchMakingRecord& record) {
    return Add({{"free_kicks", record.isFreeKicks}, {"tier_id", record.tierId}, {"rematch", record.isRematch}})
        .AddDuration(record.startTime);
}

ParametersBuilder& ParametersBuilder::AddMatchParams(const MatchRecord& record) {
    const MatchRecord::KeeperMistakes& keeper = record.keeper;
    return Add({{"game_type", record.gameType},
                {"tier_id", record.tierId},
                {"player", ParametersOfSide(record.player)},
                {"opponent", ParametersOfSide(record.opponent)},
                {"keeper", JsonObject{{"too_early", keeper.tooEarly},
                                      {"too_late", keeper.tooLate},
                                      {"too_high", keeper.tooHigh},
                                      {"too_low", keeper.tooLow},
                                      {"wrong_direction", keeper.wrongDirection}}},
                {"special_moves", record.specialMoves},
                {"replays", record.replays}})
        .AddDuration(record.startTime);
}

ParametersBuilder& ParametersBuilder::AddBotMatchParams(const MatchMakingRecord& record) {
    const UIRoot* root = UIRoot::Instance();
    const UIIngamePage* page = root ? root->IngamePage.Get() : nullptr;
    return Add({{"bot_motivation", record.botMotivation.value_or("")}, {"bot_hits", page ? page->OpponentHits() : 0}});
}

// ---- Menus

ParametersBuilder& ParametersBuilder::AddTutorialParams(const TutorialRecord& record) {
    const TutorialManager* tutorials = TutorialManager::Get();
    return Add({{"state", tutorials ? tutorials->GetTutorialStateType() : ""},
                {"wrong_shots", record.wrongShots},
                {"paid_to_open", record.paidToOpen},
                {"match_result", record.matchResult}});
}

ParametersBuilder& ParametersBuilder::AddShopParams(const ShopVisitRecord& record) {
    return Add({{"last_page", record.cameFrom},
                {"button", record.button},
                {"button_had_mark", record.buttonHadMark},
                {"section", record.section},
                {"deals_changed", record.dealsChanged},
                {"deals_viewed", record.dealsViewed},
                {"deals_bought", record.dealsBought},
                {"purchases", record.purchases}})
        .AddDuration(record.startTime);
}

// ---- Cup events

ParametersBuilder& ParametersBuilder::AddCupEventCore(const CupEventData& record, const char* step) {
    return Add({{"step", step}, {"event_id", record.coreData.EventId}, {"attempts", record.coreData.AttemptsCount}});
}

ParametersBuilder& ParametersBuilder::AddCupEventStartParams(const CupEventData& record) {
    return AddCupEventCore(record, "start")
        .Add({{"free", record.startedForFree}, {"purchase_event_id", record.VirtualPurchaseEventId}});
}

ParametersBuilder& ParametersBuilder::AddCupEventMatchParams(const CupEventData& record) {
    const CupEventData::MatchData& match = record.matchData;
    return AddCupEventCore(record, "match")
        .Add({{"match_id", match.MatchId},
              {"stage", match.CurrentStage},
              {"free_kicks", match.IsFreeKicks},
              {"won", match.Won},
              {"cup", NameOf(match.WonCup)}});
}

ParametersBuilder& ParametersBuilder::AddCupEventEndParams(const CupEventData& record) {
    return AddCupEventCore(record, "end")
        .Add({{"stage", record.matchData.CurrentStage}, {"won", record.matchData.Won}});
}
