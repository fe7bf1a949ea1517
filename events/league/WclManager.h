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

    engine::Event<int> OnUserScoredPoints;  // invoked before they are added
    engine::Event<> OnTopContributorsUpdate, OnLeaderboardUpdate;

    std::string serverScoreboard;  // the seasonal leaderboard that the player is in; empty until the server sends it
    Countries leaderboardResults;  // the best first; empty until an answer has brought some
    std::shared_ptr<vazizo::seasonal_leaderboard_country_result> topContributorsData;
    bool leaderboardUpdateRequested = false;

    bool canUpdateGraphic = false;  // points go to the screens at once
    int playerPointsScored = 0;     // not yet added, because canUpdateGraphic was false
    bool futureCanUpdateGraphic = false;
    double futureCanUpdateGraphicTime = -1;  // game time at which that takes effect; -1: never

    int rewardPrize = 0;
    bool rewardIsCash = false;
    std::shared_ptr<HeldMoney> heldAward;  // the prize above, until a page takes it over

    // ==== The table

    // Until the server has sent them, these are made from the profile.
    vazizo::leaderboard_entry& userData();
    Country& userCountry();
    bool hasData() const { return !leaderboardResults.empty(); }

    void OnRequestLeaderboardUpdate();
    bool OnDesireLeaderboardUpdate();  // asks only if the server's next update is due; returns whether it did
    void OnLeaderboardReceived(const vazizo::seasonal_leaderboard_response& response);

    const Countries& GetLeaderboardCountries() const { return leaderboardResults; }
    std::shared_ptr<Country> GetLeadearboardCountryAt(int index) const;  // or nullptr
    // The rank that the country now at `initialRank` would have with `winnings` points. It needs more points than
    // another country to pass it.
    int GetRankForWinnings(uint64_t winnings, int initialRank) const;
    void SortCountryLeaderboard();
    void ZeroEverything();

    // ==== The best players of the player's country

    void OnCountryLeaderboardRequest();
    void OnCountryLeaderboardReceived(const vazizo::seasonal_leaderboard_country_result& result);
    const vazizo::leaderboard_entry* GetTopContributorAt(int index) const;  // or nullptr

    // ==== Points

    void OnPlayerHasWonRewards(const std::vector<SpecialEventReward>& rewards);
    void OnPlayerPointsScored(int points);
    bool HasToUpdatePlayerScore() const { return playerPointsScored > 0; }
    // With `value`, adds the points that were held back. With `forFuture` too, later points are added at once.
    void ToggleUpdateGraphic(bool value, bool forFuture);
    void ToggleUpdateGraphicDelayed(bool value, float afterTime);

    // The country's points as last shown on this device. The server's table may lag behind them.
    int GetUserCountryScore();
    void SaveUserCountryScore(int value);
    void RemoveUserCountryScore();

    int GetTicketsQuantity() const;  // the free one included

    // ==== The season's end

    void OnLeaderboardsEnded(const vazizo::seasonal_leaderboard_result& result);
    void OnRewardReceived(const vazizo::seasonal_leaderboard_result& result);
    int GetRewardPrize() const { return rewardPrize; }
    bool GetRewardIsCash() const { return rewardIsCash; }
    bool CanOpenEndRewardPage();  // if its pictures are missing, it requests them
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
    std::shared_ptr<Country> userCountry_;  // the country's entry in the table, if it is listed
    int realPlayerCountryRank_ = 0;         // of the profile's country; 0: not listed
    double lastUpdateTime_ = 0;             // real time
    float timeUntilServerUpdate_ = 0;
    std::string eventScoreboard_;
    bool shouldShowEndPage_ = false;
    std::string pckRequested_;  // for the end page
};
