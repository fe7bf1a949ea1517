#pragma once
// After a stage with a prize: the cup that was won, the cards that come out of it, and what a VIP pass adds.
#include <memory>
#include <optional>
#include <vector>

#include "economy/bags/BagEquipChanges.h"
#include "economy/bags/BagsProduct.h"
#include "engine/base/Math.h"
#include "engine/scene/Routine.h"
#include "events/cups/Cup3D.h"
#include "events/ISpecialEventStateListener.h"
#include "protocol/user_info_update.h"
#include "ui/UIMenuPage.h"

class EquipToken;
enum class CurrencyType;
struct BallObj;
struct SpecialEventReward;
namespace engine {
class Text;
}

class UISpecialEventCupRewardPage : public UIMenuPage, public ISpecialEventStateListener {
public:
    using Object = engine::Ref<engine::SceneObject>;
    enum class TokenSpawnSetups { Invalid = -1, _1Tokens = 1, _2Tokens, _3Tokens, _4Tokens };

    // ==== Set by the scene
    engine::Ref<engine::Text> wonCupNotif, tfGetYourPrizes, vipRewardsCount;
    Object trophyContainer, equipTokenTemplate;
    Object postionCombinationsTransform;  // a child for each layout, with the cards' positions below it
    engine::Ref<engine::ClipPlayer> footerBar;
    Object btBack, btVipRewards, tapHint;
    std::vector<Cup3D::PlayableAnimation> defaultAnimations;
    std::vector<Cup3D::ExternalCupEffects> defaultEffects;
    // The look of the popups with VIP prizes
    engine::Color bgColor = engine::Color::White(), innerBgColor = bgColor, strokeBgColor = bgColor,
                  amountTextColor = bgColor;
    std::shared_ptr<const engine::Sprite> btVipSprite;

    bool cardsArrived = false;

    // Call it before or while the page is shown.
    void SetData(const std::vector<BagsProduct>& recivedList, SpecialEventCup cup, bool shouldShowCupAnimation,
                 const std::vector<SpecialEventReward>& eventRewards,
                 const std::vector<vazizo::user_info_update>& vipRewards);
    void Signal_OnShow() override;
    void Signal_OnHide() override;
    void OnEventRamDataLoaded(int eventId, std::shared_ptr<SpecialEventDataSO> record) override;
    void OnCupRamDataLoaded(std::shared_ptr<SpecialEventCupSO> record) override;

    // ==== The cards
    std::vector<EquipToken*> EquipTokens() const;
    bool CardsArrived() const { return cardsArrived; }
    bool ShownAllCards() const { return cardsArrived && cardsToReveveal_ < 1; }
    void TapCards();  // taps the first card that isn't open yet
    void OnEquipItem(EquipToken& equipToken);
    void OnEquipTokenShown(EquipToken& equipToken);
    void SendOpenBagAchievementEvent() const;
    static void SendBallCollectedAchievementEvent(const std::shared_ptr<BallObj>& ball);

    // ==== VIP prizes, and leaving the page
    bool HasCollectedVipReward() const { return !hasVipReward_ || vipRewardCollected_; }
    void Signal_OnVipRewardCollect();
    void OnVipRewardCollected();
    void Signal_OnBackRelease();

    void EnableCurrencyBar(CurrencyType costType);
    void OnBackFromShop();
    void OnPlayerDataReceived();

    void OnFrame() override;

private:
    void SpawnWhenReady();
    engine::Routine SpawnCupAndTokens();
    engine::Routine PlayCup(const Cup3D& original);
    std::vector<Object> PlacesFor(int count);
    void ShowWaysOn();
    engine::Routine SendCardsAway();
    void ShowVipPrizes();
    bool ShowVipPrize(const vazizo::user_info_update& prize, const std::string& title, const std::string& descr);
    void Leave();
    std::string NextPage() const;

    int eventId_ = 0;  // the event whose records it keeps in memory
    std::shared_ptr<SpecialEventCupSO> soCup_;
    std::shared_ptr<SpecialEventDataSO> soEvent_;

    std::optional<std::vector<BagsProduct>> bagProducts_;
    SpecialEventCup currentCup_ = SpecialEventCup::None;
    bool showCup_ = false;
    size_t expectedRandomCardCount_ = 0;  // how many cards at the front of the list are random
    std::vector<std::string> requiredPackageNames_;

    std::optional<engine::RoutineHandle> animation_;  // from its start until the page is left
    engine::Ref<Cup3D> cup_;
    std::vector<engine::Ref<EquipToken>> tokens_;
    Object extraPlaces_;  // for more cards than a layout has
    int cardsToReveveal_ = 0;
    BagEquipChanges equipChanges_;
    bool equippedItemsUpdated_ = false;

    std::vector<vazizo::user_info_update> vipProducts_;
    bool hasVipReward_ = false, vipRewardTapped_ = false, vipRewardCollected_ = false;
};
