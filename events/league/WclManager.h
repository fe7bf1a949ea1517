#pragma once
// The championship league, in which countries compete for a season: their table, the best players of the player's
// country, and his award. Points that he wins are held back until a ranking is on the screen to count them up.
#include <memory>
#include <string>
#include <vector>

#include "core/Manager.h"
#include "engine/scene/Event.h"
#include "protocol/forward.h"

class HeldMoney;
struct SpecialEventExtraDataSO;
struct SpecialEventReward;

class WclManager : public Manager<WclManager> {
public:
    using Country = vazizo::leaderboard_country_entry;
    using Countries = std::vector<std::shared_ptr<Country>>;

    static inline engine::PerRun<bool> MainPageLoaded;  // since the last connection

    engine::Event<int> OnUserScoredPoints;  // told before they are added
    engine::Event<> OnTopContributorsUpdate, OnLeaderboardUpdate;

    std::string serverScoreboard;  // the seasonal leaderboard that the player is in; empty until the server tells
    Countries leaderboardResults;  // the best first; empty until an answer has brought some
    std::shared_ptr<vazizo::seasonal_leaderboard_country_result> topContributorsData;
    bool leaderboardUpdateRequested = false;

    bool canUpdateGraphic = false;  // points go to the screens at once
    int playerPointsScored = 0;     // held back meanwhile
    bool futureCanUpdateGraphic = false;
    double futureCanUpdateGraphicTime = -1;  // game time at which that takes effect; -1: never

    int rewardPrize = 0;
    bool rewardIsCash = false;
    std::shared_ptr<HeldMoney> heldAward;  // that prize, until a page shows it

    // ==== The table

    // Until the server tells better, these are made from the profile.
    vazizo::leaderboard_entry& userData();
    Country& userCountry();
    bool hasData() const { return !leaderboardResults.empty(); }

    void OnRequestLeaderboardUpdate();
    bool OnDesireLeaderboardUpdate();  // asks only when the server has something new; whether it did
    void OnLeaderboardReceived(const vazizo::seasonal_leaderboard_response& response);

    const Countries& GetLeaderboardCountries() const { return leaderboardResults; }
    std::shared_ptr<Country> GetLeadearboardCountryAt(int index) const;  // or none
    // Where the country of that rank would stand with so many points. It takes more points to pass another.
    int GetRankForWinnings(uint64_t winnings, int initialRank) const;
    void SortCountryLeaderboard();
    void ZeroEverything();

    // ==== The best of the player's country

    void OnCountryLeaderboardRequest();
    void OnCountryLeaderboardReceived(const vazizo::seasonal_leaderboard_country_result& result);
    const vazizo::leaderboard_entry* GetTopContributorAt(int index) const;  // or none

    // ==== Points

    void OnPlayerHasWonRewards(const std::vector<SpecialEventReward>& rewards);
    void OnPlayerPointsScored(int points);
    bool HasToUpdatePlayerScore() const { return playerPointsScored > 0; }
    // `value` lets held points through; those to come follow at once only with `forFuture` as well.
    void ToggleUpdateGraphic(bool value, bool forFuture);
    void ToggleUpdateGraphicDelayed(bool value, float afterTime);

    // The country's points as last seen here, which the server's table may still lack.
    int GetUserCountryScore();
    void SaveUserCountryScore(int value);
    void RemoveUserCountryScore();

    int GetTicketsQuantity() const;  // the free one included

    // ==== The season's end

    void OnLeaderboardsEnded(const vazizo::seasonal_leaderboard_result& result);
    void OnRewardReceived(const vazizo::seasonal_leaderboard_result& result);
    int GetRewardPrize() const { return rewardPrize; }
    bool GetRewardIsCash() const { return rewardIsCash; }
    bool CanOpenEndRewardPage();  // if its pictures are missing, they are asked for
    void OnExtraDataLoaded(const std::string& packageName, std::shared_ptr<SpecialEventExtraDataSO> data);

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void WclManager_EventConfigured();
    void WclManager_OnEventStateUpdated();
    void OpenEndRewardPage();
    void TakeCountries(vazizo::seasonal_leaderboard_response response);
    void AddPoints(int points);
    std::string ScoreKey();

    std::shared_ptr<vazizo::leaderboard_entry> userData_;
    std::shared_ptr<Country> userCountry_;  // one of the table, if it is listed
    int realPlayerCountryRank_ = 0;         // of the profile's country; 0: not listed
    double lastUpdateTime_ = 0;             // real time
    float timeUntilServerUpdate_ = 0;
    std::string eventScoreboard_;
    bool shouldShowEndPage_ = false;
    std::string pckRequested_;  // for the end page
};
