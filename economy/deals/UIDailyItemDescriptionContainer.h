#pragma once
// One product on the panel of a deal: its card, and the animation of that card after the purchase.
#include <memory>
#include <string>

#include "economy/deals/UIDailyDealsItem.h"
#include "economy/shop/ShopHelpers.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class UIBallItem;
class UIDailyDealDescriptionPanel;
struct FakeProductData;
namespace engine {
class ClipPlayer;
}

class UIDailyItemDescriptionContainer : public engine::Component, public shop::DesignListener {
public:
    using card_type = UIDailyDealsItem::Kind;

    // Set by the scene
    engine::Ref<UIBallItem> ballCard;
    engine::Ref<UISkillItem> skillCard;
    engine::Ref<UIDailyItemRandom> randomItemCard;
    engine::Ref<UICustomizationItemData> customizeItemCard;
    engine::Ref<UIDailyItemCurrencies> currencyItemCard;
    engine::Ref<UIDailyItemBag> bagItemCard;
    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<engine::SceneObject> cardCountGO;  // shows how many cards of a ball or a skill there are
    engine::Ref<engine::Text> tfCardCount;

    // Both answer false for a product that cannot be shown.
    bool SetupById(int productId, const OfferItemData& item);
    bool UpdateAndAnimate(int productId, const OfferItemData& item, bool animate);
    void SetBought(bool value);
    void OnRevealAnimationPeak();  // a random card turns into what was received

    std::shared_ptr<FakeProductData> IsRandomCard() const;  // what the random card stands for; nullptr if it isn't one
    std::string GetCustomTitle() const;
    engine::Vector2 GetSize() const;
    card_type GetCurrentType() const { return type_; }
    void SetDescriptionPanelRef(UIDailyDealDescriptionPanel* panel);

    int GetPriority() const override { return 1000; }
    void OnPackageLoadInRAMEnded(const std::string& packageName) override;
    void OnCreate() override { ListenForDesigns(); }
    void OnEnd() override { StopListeningForDesigns(); }

private:
    engine::Component* CardOf(card_type type) const;
    bool FillCard() const;
    std::string BallName() const;
    void PlayBoughtEffect();
    engine::Routine CollectMoney();

    engine::Ref<UIDailyDealDescriptionPanel> panel_;
    card_type type_ = card_type::none;
    int productId_ = 0;  // for a random card that was bought: what it turned into
    OfferItemData item_;
    bool bought_ = false, alreadyAnimated_ = false;
    bool revealing_ = false, switched_ = false;  // a random card is turning into another, or has done so
};
