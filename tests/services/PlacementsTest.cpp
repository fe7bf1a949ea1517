#include <gtest/gtest.h>

#include "economy/goods/RezideDoVeda.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/TemporaryData.h"
#include "protocol/video_ads.h"
#include "protocol/video_cooldown.h"
#include "protocol/video_interstitial.h"
#include "services/ads/PlacementConfiguration.h"

namespace {

class Placements : public ::testing::Test {
protected:
    engine::TemporaryData data;
    engine::TestWorld world;
    VideoAdsConfiguration videos;
};

}  // namespace

TEST_F(Placements, AreOnAsLongAsTheSessionNamesThem) {
    vazizo::video_ads session{.video_open_timed_bag_data = vazizo::video_cooldown{.cooldown = 10}};
    videos.OnDataFromSessionStateReceived(&session);
    EXPECT_TRUE(videos.videoAdsAreEnabled && videos.timedBagConfig.isEnabled && !videos.cupEventConfig.isEnabled);
    world.Run(8.25, 8.25);
    EXPECT_EQ(videos.timedBagConfig.GetResetTime(), 2);
    world.Run(1.5, 1.5);
    EXPECT_TRUE(videos.timedBagConfig.IsReady());

    videos.OnDataFromSessionStateReceived(nullptr);
    EXPECT_FALSE(videos.videoAdsAreEnabled || videos.timedBagConfig.isEnabled);
}

TEST_F(Placements, BreaksComeEveryFewMatchesAndNeverToThoseWhoPay) {
    vazizo::video_ads session{.video_interstitial_data =
                                  vazizo::video_interstitial{.max_per_session = 2, .match_rate = 3}};
    videos.OnDataFromSessionStateReceived(&session);
    InterstitialPlacementConfiguration& breaks = videos.interstitialConfig;
    std::string shown;
    for (int match = 1; match <= 10; ++match) {
        breaks.OnMatchPlayed();
        if (!breaks.CanShowInterstitial(0, match)) continue;
        breaks.OnInterstitialShown();
        shown += std::to_string(match);
    }
    EXPECT_EQ(shown, "36");

    breaks.numberOfVideoAdsSeen = 0;
    EXPECT_TRUE(breaks.CanShowInterstitial(0, 10));
    engine::World::Create("store")->AddComponent<RezideDoVeda>()->SetIsPurchaserFlag();
    EXPECT_FALSE(breaks.CanShowInterstitial(0, 10));
}
