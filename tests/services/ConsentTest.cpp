// The privacy notice and the question about ads, which this edition leaves out, switched on.
#include "services/platform/ZazudoVURO.h"
#include "tests/support/GameTest.h"

namespace {

class Consent : public GameTest {
protected:
    static ZazudoVURO& Manager() { return *ZazudoVURO::Instance(); }
    void Press(const char* panel, const char* handler) {
        Screen(panel).Call(handler);
        world.Run(1);
    }
    bool NewSessionAsks() {
        Manager().Initialize(Player().userData.id, "IR", "");
        world.Run(1);
        EXPECT_EQ(Manager().isWaitingForResponse, Root().privacyPolicyPanel.IsActive());
        return Manager().isWaitingForResponse;
    }
};

TEST_F(Consent, AnUnansweredNoticeComesEverySecondSessionUpToItsLimit) {
    EXPECT_FALSE(NewSessionAsks());
    Manager().SetConfigurationParameters({.repetitionsMaxTimes = 3}, {});
    std::string asked;
    for (int session = 0; session < 8; ++session) {
        asked += NewSessionAsks() ? 'x' : '-';
        if (asked.back() == 'x') Press("PrivacyPolicyPanel", "Signal_OnPrivacyPolicyRelease");
        EXPECT_FALSE(Manager().isWaitingForResponse);
    }
    EXPECT_EQ(asked, "x-x-x---");
}

TEST_F(Consent, AnAnswerIsKept) {
    Manager().SetConfigurationParameters({.repetitionsSessionsInterval = 1}, {});
    ASSERT_TRUE(NewSessionAsks());
    Press("PrivacyPolicyPanel", "Signal_OnBtOkRelease");
    Restart();
    Manager().SetConfigurationParameters({.repetitionsSessionsInterval = 1}, {});
    EXPECT_FALSE(NewSessionAsks());
    EXPECT_TRUE(Manager().TargetedAdsConsentIsGiven());
}

TEST_F(Consent, AVideoWaitsForIt) {
    struct Case {
        bool denialTakesToVideo;
        const char* answer;
        int videos;
    };
    for (const Case& one : {Case{false, "Signal_OnBtNegativeRelease", 0},
                            {true, "Signal_OnBtNegativeRelease", 1},
                            {false, "Signal_OnBtOkRelease", 1},
                            {false, nullptr, 1}}) {
        int videos = 0;
        Manager().adConsentParameters.denialTakesToVideo = one.denialTakesToVideo;
        Manager().HandleVideoRequest([&] { ++videos; });
        world.Run(1);
        ASSERT_EQ(Root().privacyPolicyPanel.IsActive(), one.answer != nullptr);
        if (one.answer) Press("PrivacyPolicyPanel", one.answer);
        EXPECT_EQ(videos, one.videos);
        EXPECT_EQ(Root().targetAdsNegativeFeedbackPanel.IsActive(), one.videos == 0);
        Root().RemoveTargetAdsNegativeFeedbackPanel();
    }
}

}  // namespace
