#pragma once
// The results of a season: the three best countries, the player's rank, and his award to collect. It first requests
// the final table and, after a season that has ended in this session, the award.
#include "engine/scene/PerRun.h"
#include "events/ISpecialEventStateListener.h"
#include "events/league/UIWCResultsPage.h"
#include "protocol/forward.h"

class CountdownShower;
class HeldMoney;
class WclCountryRankPanel;
namespace engine {
class Button;
}

class UIWCEndRewardPage : public UIWCResultsPage, public ISpecialEventStateListener {
public:
    struct Top3Info {
        Image flag;
        Label countryName;
    };

    static inline engine::PerRun<bool> SendServerRequest;  // the award is still to be requested
    static inline engine::PerRun<bool> AwardReceived;      // the award has come with the login
    static inline engine::PerRun<bool> AwardConsumed;      // the player has been offered it in this session

    // Set by the scene
    std::vector<Top3Info> top3;
    engine::Ref<WclCountryRankPanel> rankPanel;
    Object leaderboardContainer, rewardContainer, bottomTextContainer, countdownContainer, noWaitContainer;
    Label wonAmount, bottomText;
    Image currencyIcon;
    league::Picture cashSprite, coinSprite;
    engine::Ref<engine::Button> collectButton;
    engine::Ref<CountdownShower> countdown;  // to the next event
    Object downfallPlaceholder;
    Object fireworksEffect, collectEffect;  // templates

    bool ShowCollect = false;  // the caller expects an award; the server decides

    void Signal_OnShow() override;
    void Signal_OnHide() override;
    void Signal_OnBackRelease();
    void Signal_OnCollectRelease();

    void OnLeaderboardUpdate();
    void OnRewardResponse(const vazizo::seasonal_leaderboard_result& result);
    void OnEventRamDataLoaded(int eventId, std::shared_ptr<SpecialEventDataSO> data) override;
    void OnCupRamDataLoaded(std::shared_ptr<SpecialEventCupSO>) override {}
    void OnExtraDataLoaded(const std::string& packageName, league::ExtraData data) override;

    void ConfigureWithoutCollect() override;
    void ConfigureWithCollect();

    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnEnd() override { StopListeningToEvent(); }

private:
    std::string ExpectedPackage() const override { return league::PackageOf(league::EndedOrActiveEvent()); }
    void ShowExtraData(const league::ExtraData& data) override;
    void ApplyDesign(const SpecialEventDataSO& design) override;

    void TakeEvent();
    void StopListeningToEvent();
    void AskForResults();
    void GiveUpRequest();
    void StopWaiting();
    void ShowResults();
    void ShowTopThree();
    void ShowWithCollect(std::shared_ptr<HeldMoney> award);
    void ShowWithoutCollect();
    void ShowCollectParts(bool shown) const;
    void RefreshReward();

    void Collect();
    engine::Routine SlideToTable();
    void OnSlidOut();

    void StartDownfall();
    void StartFireworks();
    void StartFireworksUnlessSeen();
    static engine::Routine PlayFireworksSounds(float duration, float firstWait);
    void StopSounds();
    void RemoveEffects();

    std::shared_ptr<ActiveEventState> activeEvent_;
    league::ExtraData extraDataSo_;
    int listenedEventId_ = -1;
    bool updateRequested_ = false, requestAwardPending_ = false;
    std::shared_ptr<HeldMoney> award_;  // until it is collected; a player who leaves before that gets it all the same
    bool canGoBack_ = false;
    int prizeAmount_ = 0;
    bool isCash_ = false;
    // Seconds since the table and the award were requested; -1: no answer is awaited.
    float leaderboardsRequestOngoingTimer_ = -1, rewardRequestOngoingTimer_ = -1;
    bool hasAskedAgain_ = false;
    engine::Ref<engine::ParticleSystem> fireworks_, cupEffect_, downfall_, collectFx_;
};
