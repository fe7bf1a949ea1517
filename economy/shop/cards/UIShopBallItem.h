#pragma once
// A card of a ball on offer: the ball, its level, the cards towards the next one, and the price.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "economy/shop/cards/UIShopPurchaseItem.h"
#include "engine/scene/Routine.h"

struct BallObj;
namespace engine {
class ClipPlayer;
class ParticleSystem;
class Sprite;
class Text;
class UIImage;
}  // namespace engine

class UIShopBallItem : public UIShopPurchaseItem {
public:
    // Set by the scene
    engine::Ref<engine::Text> tfProductName, tfProductPrice, tfNew, tfBallExp, tfLevel, tfSoldOut, equippedText;
    engine::Ref<engine::UIImage> productCurrencyIcon, ballBackgroundIcon, ballIcon, barExpIcon, expCircle;
    engine::Ref<engine::SceneObject> soldOutPanel, equippedGO, statusGO, newGO, oldGFXExtraGO, newGFXExtraGO;
    engine::Ref<engine::ClipPlayer> anim, soldOutPanelAnim;
    engine::Ref<engine::ParticleSystem> starParticle;
    std::vector<std::shared_ptr<const engine::Sprite>> ballBGs;  // by category
    bool isPromoDailyDeal = false;  // part of a special offer, which shows price and "sold out" itself

    bool buyable = false;

    void Setup(const Product& /*purchase*/) override {}
    void Setup(const std::shared_ptr<BallObj>& ball, bool usePrevValue, bool updateBuyableGfx);  // without an offer
    void SetupDeal(int dealIdx, const Product& purchase, bool canBeBought, int price, const std::string& currency,
                   bool usePrevValue, bool updateBuyableGfx);
    // After a purchase: counts the new cards in.
    void UpdateDeal(int dealIdx, const Product& purchase, bool canBeBought, int price, const std::string& currency);
    void SetForNewDeal(const std::string& dealId) { newDealId_ = dealId; }  // a press opens that daily deal
    bool IsSameObj(const std::shared_ptr<BallObj>& ball) const { return ball == ball_; }
    void UpdateIcon();
    void UpdateBuyableGfx(bool canBeBought);
    void SetAsExpired() { Cover("offer_expired"); }
    void SetAsSoldOut() { Cover("sold_out"); }
    void Signal_OnBuyRelease();

    void AnimateEntrance(float delay) override;
    void GetReadyForAnimation() override;
    void AssertNoAnimation() override;
    void AnimateEntranceWithAnimator();
    void AnimateExitWithAnimator();
    void Idle() { PlayState("UIShopBallItemIdle"); }

private:
    void ShowBall(bool usePrevValue);
    void FillBar(float share, bool isFull) const;
    bool IsAtMaxLevel() const;
    void Cover(const std::string& key) const;
    void PlayState(std::string_view state) const;
    void Reappear() const;
    engine::Routine CountCardsUp();

    std::shared_ptr<BallObj> ball_;
    int dealIdx_ = 0;
    std::string newDealId_;
    bool iconReady_ = false, waitingForUpdate_ = false;
    bool soldOutIsDue_ = false;  // "sold out" shows after the count
};
