#pragma once
// The picture of one product of a deal: a view for each kind of product.
#include <string>

#include "economy/deals/DailyOffer.h"
#include "economy/shop/ShopHelpers.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class UICustomizationItemData;
class UIShopBallItem;
class UISkillItem;
struct BallObj;
struct Skill;
namespace engine {
class Text;
class UIImage;
}  // namespace engine

class IDailyDealsItemInterface {
public:
    virtual void OnSetup(const OfferItemData& item) = 0;
    virtual void OnUpdate(const OfferItemData& item) = 0;

protected:
    ~IDailyDealsItemInterface() = default;
};

class UIDailyDealsItem : public engine::Component, public IDailyDealsItemInterface {
public:
    enum class Kind { none, ball, skill, randomItem, customizationItem, currency, bag };
    static Kind KindOf(int productId);
    // By its own id, or the id of its cards.
    static std::shared_ptr<BallObj> BallOf(int productId);
    static std::shared_ptr<Skill> SkillOf(int productId);

    // Set by the scene, if the view shows a number of cards
    engine::Ref<engine::SceneObject> cardCountGO;
    engine::Ref<engine::Text> tfCardCount;

    OfferItemData Itemdata;

    void OnSetup(const OfferItemData& item) final;
    void OnUpdate(const OfferItemData& item) final { OnSetup(item); }
    void SetIsBigOffer(bool value) { isBigOffer_ = value; }  // alone in a big box

protected:
    virtual void Draw() = 0;

    bool isBigOffer_ = false;
};

class UIDailyItemBall : public UIDailyDealsItem, public shop::DesignListener {
public:
    engine::Ref<UIShopBallItem> ballItem;

    int GetPriority() const override { return 1000; }
    void OnPackageLoadInRAMEnded(const std::string& /*packageName*/) override { Draw(); }
    void OnCreate() override { ListenForDesigns(); }
    void OnEnd() override { StopListeningForDesigns(); }

private:
    void Draw() override;
};

class UIDailyItemCustomization : public UIDailyDealsItem, public shop::DesignListener {
public:
    engine::Ref<UICustomizationItemData> customizationItem;

    int GetPriority() const override { return 1000; }
    void OnPackageLoadInRAMEnded(const std::string& packageName) override;
    void OnCreate() override { ListenForDesigns(); }
    void OnEnd() override { StopListeningForDesigns(); }

private:
    void Draw() override;
};

class UIDailyItemSkill : public UIDailyDealsItem {
public:
    engine::Ref<UISkillItem> skillItem;

private:
    void Draw() override;
};

class UIDailyItemRandom : public UIDailyDealsItem {
public:
    engine::Ref<engine::UIImage> icon, rarityBg;
    engine::Ref<engine::Text> tfRarity;
    engine::Ref<engine::SceneObject> rarityGO;
    engine::Color premiumColor, vipColor;

private:
    void Draw() override;
};

class UIDailyItemCurrencies : public UIDailyDealsItem {
public:
    engine::Ref<engine::UIImage> icon;
    engine::Ref<engine::Text> tfQuantity;

private:
    void Draw() override;
};

class UIDailyItemBag : public UIDailyDealsItem {
public:
    engine::Ref<engine::UIImage> bagIcon;
    engine::Ref<engine::Text> tfQuantity;

private:
    void Draw() override;
};
