#include "analytics/VazizoAdjust.h"

#include "analytics/AnalyticsLog.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "engine/storage/Settings.h"

DESCRIBE(VazizoAdjust) {}

VazizoAdjust* VazizoAdjust::Instance() {
    return *engine::instanceOf<VazizoAdjust>;
}

void VazizoAdjust::OnCreate() {
    *engine::instanceOf<VazizoAdjust> = this;
}

void VazizoAdjust::OnConnectedToFacebook() {
    AnalyticsLog::PostOnce("connected_to_facebook", "ppk_adj_connected");
}

void VazizoAdjust::OnPlayWithFriendChallengeSent() {
    AnalyticsLog::PostOnce("friend_challenge_sent", "ppk_adj_challenge_sent");
}

void VazizoAdjust::OnTutorialCompleted() {
    AnalyticsLog::PostOnce("tutorial_completed", "ppk_adj_tutorial_completed");
}

void VazizoAdjust::OnLevelUpdate(int level) {
    static constexpr const char* kKey = "ppk_adj_last_level";
    engine::Settings& settings = engine::Settings::Shared();
    if (level <= settings.GetInt(kKey)) return;
    settings.SetInt(kKey, level);
    settings.Save();
    AnalyticsLog::Post(engine::Str("reached_level_", level));
}

void VazizoAdjust::OnMatchPlayed() {
    static constexpr const char* kKey = "ppk_adj_matches_played";
    engine::Settings& settings = engine::Settings::Shared();
    settings.SetInt(kKey, settings.GetInt(kKey) + 1);
    settings.Save();
    AnalyticsLog::Post("match_played", {{"count", settings.GetInt(kKey)}});
}

void VazizoAdjust::TrackPurchase(std::string_view productId, double price, std::string_view currency) {
    AnalyticsLog::Post("purchase", {{"product_id", productId}, {"price", price}, {"currency", currency}});
}
