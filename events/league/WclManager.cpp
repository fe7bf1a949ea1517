#include "events/league/WclManager.h"

#include <algorithm>

#include "app/HeldMoney.h"
#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "economy/goods/ProductData.h"
#include "engine/scene/Time.h"
#include "engine/storage/Settings.h"
#include "events/ActiveEventState.h"
#include "events/league/LeagueEvent.h"
#include "events/league/LeagueWidgets.h"
#include "events/league/UIWCEndRewardPage.h"
#include "events/progress/UISpecialEventProgressPanel.h"
#include "events/SpecialEventDescription.h"
#include "net/ServerConnection.h"
#include "protocol/leaderboard_award.h"
#include "protocol/seasonal_leaderboard_registration.h"
#include "protocol/seasonal_leaderboard_response.h"
#include "protocol/seasonal_leaderboard_result.h"
#include "ui/UIRoot.h"

DESCRIBE(WclManager) {
    FIELDS(leaderboardUpdateRequested, canUpdateGraphic, playerPointsScored);
    METHODS(OnPlayerPointsScored, GetUserCountryScore);
}

void WclManager::OnCreate() {
    UISpecialEventProgressPanel::OnRewardsWon->Add(this, &WclManager::OnPlayerHasWonRewards);
}

void WclManager::OnStart() {
    if (SpecialEventsManager* events = SpecialEventsManager::Get())
        events->EventConfigured.Add(this, &WclManager::WclManager_EventConfigured);
}

void WclManager::OnFrame() {
    if (futureCanUpdateGraphicTime != -1 && TimeManager::time() > futureCanUpdateGraphicTime) {
        futureCanUpdateGraphicTime = -1;
        ToggleUpdateGraphic(futureCanUpdateGraphic, true);
    }
    if (*MainPageLoaded && shouldShowEndPage_ && CanOpenEndRewardPage()) OpenEndRewardPage();
}

// --- The season

void WclManager::WclManager_EventConfigured() {
    playerPointsScored = 0;
    futureCanUpdateGraphic = false;
    if (const auto active = SpecialEventsManager::Get()->GetActiveEvent(); active && active->thisEvent) {
        eventScoreboard_ = active->thisEvent->scoreboardId;
        active->OnEventStateUpdated.Remove(this);
        active->OnEventStateUpdated.Add(this, &WclManager::WclManager_OnEventStateUpdated);
        ZeroEverything();
    }
    if (!eventScoreboard_.empty()) OnRequestLeaderboardUpdate();
}

void WclManager::WclManager_OnEventStateUpdated() {
    const auto event = SpecialEventsManager::Get()->ActiveDescription();
    if (!event) return;
    if (!eventScoreboard_.empty() && eventScoreboard_ != event->scoreboardId) ZeroEverything();
    eventScoreboard_ = event->scoreboardId;
}

void WclManager::ZeroEverything() {
    for (const auto& country : leaderboardResults) country->winnings = 0;
    userData().winnings = 0;
    SortCountryLeaderboard();
}

int WclManager::GetTicketsQuantity() const {
    const auto active = SpecialEventsManager::Get()->GetActiveEvent();
    if (!active || !active->thisEvent) return 0;
    const auto ticket = ConfigurationManager::Instance()->GetProductInfo(active->thisEvent->ticketProductId);
    const PlayerData::ProductInfo* owned = ticket ? PlayerData::Instance()->GetProductInfo(ticket->productId) : nullptr;
    return (owned ? owned->quantity : 0) + (active->freeTicketAvalable ? 1 : 0);
}

// --- The table

vazizo::leaderboard_entry& WclManager::userData() {
    if (!userData_) {
        userData_ = std::make_shared<vazizo::leaderboard_entry>();
        userData_->country_code = PlayerData::Instance()->userData.country_code;
    }
    return *userData_;
}

WclManager::Country& WclManager::userCountry() {
    if (!userCountry_) {
        userCountry_ = std::make_shared<Country>();
        userCountry_->country_code = PlayerData::Instance()->userData.country_code;
        userCountry_->rank = static_cast<uint32_t>(realPlayerCountryRank_);
    }
    return *userCountry_;
}

void WclManager::OnRequestLeaderboardUpdate() {
    ServerConnection::Instance()->SeasonalLeaderboardRequest();
    leaderboardUpdateRequested = true;
}

bool WclManager::OnDesireLeaderboardUpdate() {
    const bool isDue = engine::Time::SinceStartup() - lastUpdateTime_ > timeUntilServerUpdate_;
    if (isDue) OnRequestLeaderboardUpdate();
    return isDue;
}

void WclManager::OnLeaderboardReceived(const vazizo::seasonal_leaderboard_response& response) {
    ToggleUpdateGraphic(true, false);
    if (const auto& registration = response.seasonal_leaderboard_registration_data)
        serverScoreboard = registration->seasonal_leaderboard_id.value_or("");
    if (response.user_leaderboard) userData_ = std::make_shared<vazizo::leaderboard_entry>(*response.user_leaderboard);
    if (!response.country_leaderboard.empty()) TakeCountries(response);
    userCountry().winnings = std::max<uint64_t>(userCountry().winnings, std::max(GetUserCountryScore(), 0));
    SortCountryLeaderboard();

    lastUpdateTime_ = engine::Time::SinceStartup();
    timeUntilServerUpdate_ = static_cast<float>(response.secs_to_next_update);
    leaderboardUpdateRequested = false;
    OnLeaderboardUpdate.Invoke();
}

void WclManager::TakeCountries(vazizo::seasonal_leaderboard_response response) {
    const Country* own = nullptr;
    leaderboardResults.clear();
    userCountry_ = nullptr;
    for (const Country& country :
         ConfigurationManager::Instance()->GetSeasonalCountryLeaderboard(response, own, realPlayerCountryRank_)) {
        leaderboardResults.push_back(std::make_shared<Country>(country));
        if (&country == own) userCountry_ = leaderboardResults.back();
    }
}

std::shared_ptr<WclManager::Country> WclManager::GetLeadearboardCountryAt(int index) const {
    return index >= 0 && index < std::ssize(leaderboardResults) ? leaderboardResults[index] : nullptr;
}

void WclManager::SortCountryLeaderboard() {
    std::ranges::stable_sort(leaderboardResults, [](const auto& a, const auto& b) {
        return a->winnings != b->winnings ? a->winnings > b->winnings : a->rank < b->rank;
    });
    uint32_t rank = 0;
    for (const auto& country : leaderboardResults) country->rank = ++rank;
}

int WclManager::GetRankForWinnings(uint64_t winnings, int initialRank) const {
    const int count = static_cast<int>(leaderboardResults.size());
    int rank = std::clamp(initialRank - 1, 0, count) + 1;
    while (rank < count && leaderboardResults[rank]->winnings > winnings) ++rank;
    while (rank >= 2 && leaderboardResults[rank - 2]->winnings < winnings) --rank;
    return rank;
}

// --- The best of the player's country

void WclManager::OnCountryLeaderboardRequest() {
    ServerConnection::Instance()->SeasonalLeaderboardTopContributorsRequest(userData().country_code.value_or(""));
}

void WclManager::OnCountryLeaderboardReceived(const vazizo::seasonal_leaderboard_country_result& result) {
    topContributorsData = std::make_shared<vazizo::seasonal_leaderboard_country_result>(result);
    auto& best = topContributorsData->top_contributors;
    std::erase_if(best, [](const auto& entry) { return entry.user_id.value_or("").empty(); });
    const bool listsPlayer =
        std::ranges::any_of(best, [&](const auto& entry) { return entry.user_id == userData().user_id; });
    if (!listsPlayer && !best.empty()) best.push_back(userData());
    if (result.country_code == userCountry().country_code) OnTopContributorsUpdate.Invoke();
}

const vazizo::leaderboard_entry* WclManager::GetTopContributorAt(int index) const {
    if (!topContributorsData || index < 0 || index >= std::ssize(topContributorsData->top_contributors)) return nullptr;
    return &topContributorsData->top_contributors[index];
}

// --- Points

void WclManager::OnPlayerHasWonRewards(const std::vector<SpecialEventReward>& rewards) {
    const auto active = SpecialEventsManager::Get()->GetActiveEvent();
    if (!active || !active->IsInOngoingState(false)) return;
    int points = 0;
    for (const SpecialEventReward& reward : rewards)
        if (reward.type == SpecialEventReward::Type::ExtraItem) points += reward.quantity;
    if (points > 0) OnPlayerPointsScored(points);
}

void WclManager::OnPlayerPointsScored(int points) {
    if (canUpdateGraphic)
        AddPoints(points);
    else
        playerPointsScored += points;
}

void WclManager::AddPoints(int points) {
    OnUserScoredPoints.Invoke(points);
    userCountry().winnings += static_cast<uint64_t>(points);
    userData().winnings += static_cast<uint64_t>(points);
    playerPointsScored = 0;
    SaveUserCountryScore(league::Counted(userCountry().winnings));
}

void WclManager::ToggleUpdateGraphic(bool value, bool forFuture) {
    if (value && HasToUpdatePlayerScore()) AddPoints(playerPointsScored);
    futureCanUpdateGraphic = false;
    canUpdateGraphic = value && forFuture;
}

void WclManager::ToggleUpdateGraphicDelayed(bool value, float afterTime) {
    futureCanUpdateGraphic = value;
    futureCanUpdateGraphicTime = TimeManager::time() + afterTime;
}

std::string WclManager::ScoreKey() {
    return engine::Str(PlayerData::Instance()->userData.id, "_", eventScoreboard_,
                       userCountry().country_code.value_or(""), "CScore");
}

int WclManager::GetUserCountryScore() {
    return engine::Settings::Shared().GetInt(ScoreKey());
}

void WclManager::SaveUserCountryScore(int value) {
    engine::Settings::Shared().SetInt(ScoreKey(), value);
    engine::Settings::Shared().Save();
}

void WclManager::RemoveUserCountryScore() {
    engine::Settings::Shared().Delete(ScoreKey());
    engine::Settings::Shared().Save();
}

// --- The season's end

void WclManager::OnLeaderboardsEnded(const vazizo::seasonal_leaderboard_result& result) {
    using AwardType = vazizo::leaderboard_award::result_type;
    rewardPrize = 0;
    heldAward.reset();
    if (!result.award) return;
    shouldShowEndPage_ = true;
    rewardPrize = league::Counted(result.award->amount);
    rewardIsCash = result.award->type == AwardType::cash;
    const bool isInBalance = result.award->type != AwardType::product;  // a product isn't: the page gives coins instead
    heldAward = std::make_shared<HeldMoney>(rewardIsCash, rewardPrize, isInBalance);
}

void WclManager::OnRewardReceived(const vazizo::seasonal_leaderboard_result& result) {
    userData_ =
        result.user_leaderboard ? std::make_shared<vazizo::leaderboard_entry>(*result.user_leaderboard) : nullptr;
}

bool WclManager::CanOpenEndRewardPage() {
    const auto event = league::EndedOrActiveEvent();
    if (!event) {
        heldAward.reset();  // no page will show it
        return false;
    }
    const std::string& package = event->extraDataPackageName;
    if (SpecialEventsManager::Get()->GetExtraDataIfPresent(package)) return true;
    if (std::exchange(pckRequested_, package) != package) league::ExtraDataFor(this, package, league::Load::Download);
    return false;
}

void WclManager::OnExtraDataLoaded(const std::string& packageName, std::shared_ptr<SpecialEventExtraDataSO>) {
    if (*MainPageLoaded && shouldShowEndPage_ && packageName == pckRequested_) OpenEndRewardPage();
}

void WclManager::OpenEndRewardPage() {
    shouldShowEndPage_ = false;
    UIRoot::Instance()->OnSpecialEventEndReward();
    if (!*UIWCEndRewardPage::AwardReceived) heldAward.reset();  // the event has no such page
}
