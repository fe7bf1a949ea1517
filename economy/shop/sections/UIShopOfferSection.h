#pragma once
// The shop's carousel of offers. The promotions decide which offer shows when. This section creates the badges, handles
// arrows and dots, pauses the carousel while it is out of view, and collapses after the last offer.
#include <memory>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "ui/scrollers/UIScrollableArea.h"

class JuskPromoBadgeShopInterface;
class VazizoPromoCarouselItem_Shop;
namespace engine {
class Button;
class GridLayout;
class RectTransform;
class Text;
}  // namespace engine

class UIShopOfferSection : public UIScrollableArea {
public:
    using Id = const std::string&;
    using Item = std::shared_ptr<VazizoPromoCarouselItem_Shop>;
    using Area = engine::Ref<engine::RectTransform>;

    static constexpr float collapseAnimationDuration = 1;  // seconds

    // Set by the scene
    Area headerTransform, titleTransform, footerTransform, layoutTransform;
    Area shopPromoItem, container, promoGo, badgePlaceholder, dotsParent;
    engine::Ref<engine::GridLayout> dotsContainer;
    engine::Ref<engine::SceneObject> dotItemPrefab;
    engine::Ref<engine::Button> btLeft, btRight;
    engine::Ref<engine::Text> tfSectionTitle;
    float headerHeightNewShop = 22;
    float collapseAnimationFadeStart = 0.85f;

    static std::vector<Item> GetPresentableShopBadges();

    // ==== Called by the promotions

    void ShowBadge(Id promoId, bool advanceForward);
    void TriggerBadgeExitAnimation(Id promoId, bool advanceForward);
    void HideBadge(Id promoId);
    void RefreshSectionNavigationItems();
    void OnPurchaseFinished(Id productId, bool success);

    // ==== Buttons

    void Signal_OnLeftRelease() { Turn(false); }
    void Signal_OnRightRelease() { Turn(true); }
    void Signal_OnPurchaseButtonRelease(int index = 0);

    using UIScrollableArea::OnCreate;
    void OnCreate(const std::any& data, UIRoyaleScroller& scroller) override;
    void OnRefreshData(const std::any& data) override;
    bool OnInstantiate(int step) override;
    bool OnShow(int step) override;
    void OnHide() override;
    void OnDestroy() override;
    void OnScroll(float /*from*/, float /*to*/) override {}
    void OnFrame() override;

private:
    static Item CurrentItem();
    void Arrange(const std::vector<Item>& items, float heightWithoutArt);
    void ShowFrame(bool shown);

    engine::SceneObject* ProvideBadge(Id promoId);  // nullptr for an offer that isn't in the carousel
    engine::SceneObject& CreateBadge(VazizoPromoCarouselItem_Shop& item);
    JuskPromoBadgeShopInterface* BadgeOf(Id promoId) const;
    JuskPromoBadgeShopInterface* CurrentBadge() const;
    static void ShowOffer(JuskPromoBadgeShopInterface& badge, Id promoId);
    bool IsAtRest() const;
    void Turn(bool advanceForward);
    void SetArrowsInteractable(bool interactable);
    void RefreshDots();
    void Collapse();

    engine::OrderedMap<std::string, engine::Ref<engine::SceneObject>> instantiatedBadges_;
    std::vector<engine::Ref<engine::SceneObject>> instantiatedDots_;
    bool sectionIsVisible_ = true, isRegistered_ = false, isCollapsingSection_ = false;
    float collapseAnimationTime_ = 0, originalSizeY_ = 0;
};
