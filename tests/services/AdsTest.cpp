// Videos in the real game, with a scripted SDK in front of the test provider.
#include "app/sound/GameAudioManager.h"
#include "engine/ui/Text.h"
#include "services/ads/AdsManager.h"
#include "services/ads/InterstitialsUtils.h"
#include "services/ads/providers/AdsFakeAdDisplay.h"
#include "services/ads/providers/AdsProvider_Tapsell.h"
#include "services/ads/ZazivoDuradAri.h"
#include "tests/support/GameTest.h"

using namespace Nool::Ads;
using Completion = TapsellSdk::Completion;

namespace {

struct ScriptedSdk : TapsellSdk {
    Closed close;
    TextAnswer fail;
    Action reward;
    std::string headline;
    int destroyed = 0;
    bool loads = true;

    void SetUserConsent(bool) override {}
    void RequestAd(AdsPlacementType, Id zone, Size, TextAnswer loaded, TextAnswer) override {
        if (loads) loaded("ad of " + zone);
    }
    void ShowRewardedAd(Id, Closed closed, TextAnswer failed, Action rewarded) override {
        close = closed, fail = failed, reward = rewarded;
    }
    void ShowInterstitialAd(Id, Closed, TextAnswer) override {}
    void ShowBannerAd(Id, AdsBannerPosition, TextAnswer) override {}
    void DestroyBannerAd(Id) override {}
    void BuildNativeView(const NativeView&) override {}
    void ShowNativeAd(Id, const NativeView& view, Action, TextAnswer) override {
        view.title->Get<engine::Text>()->SetText(headline);
    }
    void DestroyNativeAd(Id) override { ++destroyed; }
};

class Videos : public GameTest {
protected:
    static AdsManager& Layer() { return *AdsManager::Instance(); }
    static ZazivoDuradAri& Rules() { return *ZazivoDuradAri::Instance(); }
    static bool CardShows() { return AdsFakeAdDisplay::GetOrCreate()->fullscreen->IsActive(); }

    void PutSdkFirst() {
        AdsTapsellRegistrar::Register(sdk);
        Layer().AvailableInBuild->AddProvider_Tapsell();
        Layer().Settings->Providers.push_back({.Provider = AdsProvider::Tapsell, .Priority = -1});
        Layer().PlacementsConfig->Placements.push_back({.Id = "native", .Type = AdsPlacementType::Native});
        for (AdsPlacement& placement : Layer().PlacementsConfig->Placements)
            placement.ProviderUnitIds = {{AdsProvider::Tapsell, placement.Id}};
        Layer().RefreshActiveProviders();
    }
    void Request() {
        results.clear();
        Rules().RequestVideoAds("progressiveReward", [this](VideoPlayResult result) { results.push_back(result); });
        world.Run(1);
    }
    void ExpectEnd(VideoPlayResult result, int nextPrize) {
        world.Run(15);
        EXPECT_EQ(results, std::vector{result});
        EXPECT_EQ(Rules().ProgressiveVideoAdsProgress(), nextPrize);
        EXPECT_FALSE(Root().WaitingPanel.IsActive());
        EXPECT_EQ(Root().feedbackMessageGo.IsActive(), result != VideoPlayResult::FinishedSuccessfully);
        Root().RemoveFeedbackMessage();
    }

    std::shared_ptr<ScriptedSdk> sdk = std::make_shared<ScriptedSdk>();
    std::vector<VideoPlayResult> results;
};

TEST_F(Videos, AFailingProviderHandsOverAndItsLateAnswersDontCount) {
    PutSdkFirst();
    GameAudioManager::Instance()->StopMusic();
    GameAudioManager::Instance()->PlayOffgameMusic();  // fades in
    Request();
    EXPECT_EQ(GameAudioManager::Instance()->GetMusicVolume(), 0);
    sdk->fail("no fill");
    sdk->close(Completion::Completed);
    Layer().PlacementsConfig->Placements.push_back({.Id = "banner", .Type = AdsPlacementType::Banner});
    Layer().ShowBanner();
    ASSERT_TRUE(CardShows());
    AdsFakeAdDisplay::GetOrCreate()->Complete();
    EXPECT_EQ(GameAudioManager::Instance()->GetMusicVolume(), GameAudioManager::STANDARD_MUSIC_VOLUME);
    ExpectEnd(VideoPlayResult::FinishedSuccessfully, 2);
}

TEST_F(Videos, OnlyAVideoWatchedToItsEndPays) {
    PutSdkFirst();
    Layer().SetProviderEnabled(AdsProvider::Test, false);
    Request();
    sdk->close(Completion::Skipped);
    ExpectEnd(VideoPlayResult::Skipped, 1);

    for (double delay : {1.5, 0.5}) {  // seconds until the reward, after a close without a result
        Request();
        sdk->close(Completion::Unknown);
        world.Run(delay);
        sdk->reward();
        delay < 1 ? ExpectEnd(VideoPlayResult::FinishedSuccessfully, 2) : ExpectEnd(VideoPlayResult::RequestFailed, 1);
    }

    Layer().SetProviderEnabled(AdsProvider::Tapsell, false);  // the last one
    Request();
    ExpectEnd(VideoPlayResult::RequestFailed, 2);
}

TEST_F(Videos, AProviderThatNeverLoadsIsGivenUp) {
    sdk->loads = false;
    PutSdkFirst();
    Layer().SetProviderEnabled(AdsProvider::Test, false);
    Request();
    EXPECT_TRUE(Root().WaitingPanel.IsActive());
    ExpectEnd(VideoPlayResult::RequestFailed, 1);
}

TEST_F(Videos, ANativeAdIsReadFromItsViewOrGivenUp) {
    PutSdkFirst();
    std::shared_ptr<AdsNativeAd> ad;
    for (const char* headline : {"Boots", ""}) {
        sdk->headline = headline;
        Layer().LoadNative([&](auto loaded) { ad = loaded; }, {});
        world.Run(10);
        EXPECT_EQ(ad->Headline, *headline ? headline : "TEST AD Native");
        ad->Destroy();
    }
    EXPECT_EQ(sdk->destroyed, 2);
}

TEST_F(Videos, BreaksThatAreSwitchedOnFollowEverySecondMatch) {
    std::string seen;
    for (int match = 0; match < 6; ++match) {
        if (match == 2) Layer().PlacementsConfig->Find("interstitial")->Active = true;
        Rules().OnMatchPlayed();
        InterstitialsUtils::ShowAdBreakOrGoToPage(match % 2 ? "MainPage" : "HubPage", false);
        world.Run(6);
        seen += CardShows() ? 'x' : '-';
        AdsFakeAdDisplay::GetOrCreate()->Complete();
    }
    EXPECT_EQ(seen, "--x-x-");

    Screen("AdBreakPanel").Call("OnShow");
    ASSERT_TRUE(RunUntil(CardShows));
    AdsFakeAdDisplay::GetOrCreate()->Complete();
    EXPECT_FALSE(Root().AdBreakPanel.IsActive());
}

}  // namespace
