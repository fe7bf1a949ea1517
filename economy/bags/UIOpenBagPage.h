#pragma once
// The page on which bags are opened.
#include <memory>
#include <vector>

#include "economy/bags/OpenBagSetupData.h"
#include "economy/bags/SpinAndWinBagReward.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

struct BallObj;

class UIOpenBagPage : public engine::Component {
public:
    static void SendBallCollectedAchievementEvent(const std::shared_ptr<BallObj>& ball);  // nothing for no ball

    template <class T>
    using Mark = engine::PerRun<T>;
    static inline Mark<std::string> prevPage;
    static inline Mark<std::string> desiredShopSectionOnBack{"Bags"};
    static inline Mark<bool> isInCareer, fromGifgBag, FromTimedBags, FromReward, FromSpinAndWin, FromVideoAds,
        FromLuckyShot, FromDailyDeal, FromCupRewardPage, FromSkillsPanel, FromSkillsInvitePanel, FromBallsPanel;
    static inline Mark<bool> isShopFromCustomizeBag, isShopBackToSkillsPanel, isShopBackToBallsPanel,
        isShopBackToTimedBagsPanel, isShopFromMinigamesMenu, isShopFromRedirectBag, promoBagFromBackButton;
    static inline Mark<std::optional<SpinAndWinBagReward>> LastSpinEnadWinBagReward, LastVideoAdsBagReward,
        LastLuckyShotBagReward;
    static inline Mark<std::optional<OpenBagSetupData>> openBagSetupData;
    static void SetOpenMultipleBagMode(OpenBagSetupData plan);
    bool backClose = true;
    void Hide();
    void SetupOpenBagPage();
    void EnableCurrencyBar(CurrencyType costType);
    static void ToggleTapListeners(bool enabled);
    static void SetOpenSingleBagMode();

    void ReceivedItems(const std::vector<BagsProduct>& cards);
};
