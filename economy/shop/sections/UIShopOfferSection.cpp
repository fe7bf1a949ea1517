#include "economy/shop/sections/UIShopOfferSection.h"

#include "config/ConfigurationManager.h"
#include "core/math/VoskEasing.h"
#include "core/TimeManager.h"
#include "economy/goods/RezideDoVeda.h"
#include "economy/shop/sections/ShopSectionData.h"
#include "economy/shop/ShopHelpers.h"
#include "engine/input/Input.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/Text.h"
#include "promotions/game/carousel/VazizoPromoCarouselItem_Shop.h"
#include "promotions/game/delegates/VazizoPromoSoftPurchaseUtil.h"
#include "promotions/game/panels/PromoPanelBuilder.h"
#include "promotions/game/panels/UIPromoGfx.h"
#include "promotions/game/panels/UIPromoSmallBadgeStateManager.h"
#include "promotions/game/store/JuskPromoBadgeShopInterface.h"
#include "promotions/game/VazizoPromotions.h"
#include "ui/shell/FooterManager.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UIShopOfferSection, UIScrollableArea) {
    FIELDS(headerTransform, titleTransform, footerTransform, layoutTransform, shopPromoItem, container, promoGo,
           badgePlaceholder, dotsParent, dotsContainer, dotItemPrefab, btLeft, btRight, tfSectionTitle,
           headerHeightNewShop, collapseAnimationFadeStart);
    METHODS(Signal_OnLeftRelease, Signal_OnRightRelease, Signal_OnPurchaseButtonRelease);
}

static VazizoPromotions& ShopPromotions() {
    return *VazizoPromotions::Instance();
}

std::vector<UIShopOfferSection::Item> UIShopOfferSection::GetPresentableShopBadges() {
    std::vector<Item> items;
    for (const auto& item : ShopPromotions().GetCarousel_Shop().GetPresentableItems())
        if (Item ofShop = std::dynamic_pointer_cast<VazizoPromoCarouselItem_Shop>(item)) items.push_back(ofShop);
    return items;
}

UIShopOfferSection::Item UIShopOfferSection::CurrentItem() {
    return std::dynamic_pointer_cast<VazizoPromoCarouselItem_Shop>(ShopPromotions().GetCarousel_Shop().CurrentItem());
}

// --- Layout, showing and hiding

void UIShopOfferSection::OnCreate(const std::any& data, UIRoyaleScroller& /*scroller*/) {
    const auto section = shop::SectionData(data, "Initialized");
    const std::vector<Item> items = GetPresentableShopBadges();
    scrollAnchor = 0.5f;
    sectionIsVisible_ = section && !items.empty();
    Show(badgePlaceholder, false);
    tfSectionTitle->SetKey("promo_special_offer");
    if (sectionIsVisible_) Arrange(items, section->forceSize);
    ShowFrame(sectionIsVisible_);
    OnHide();
}

void UIShopOfferSection::Arrange(const std::vector<Item>& items, float heightWithoutArt) {
    constexpr float kTabletShape = 1.34f, kTabletScale = 1.2f, kInsetWithoutContainer = 105;
    const Vector2 screen = RectTransform::Of(*UIManager::Get()->pagesRoot)->Size();
    const float scaleFactor =
        screen.y / screen.x <= kTabletShape ? std::min(kTabletScale, screen.x / shop::RectOf(*this).Width()) : 1;

    const float header = ConfigurationManager::Instance()->IsNewShopEnabled() ? headerHeightNewShop : 0;
    headerTransform->SetHeight(header);
    layoutTransform->SetAnchoredY(-header);

    float badgeHeight = 0;
    for (const Item& item : items)
        if (const RectTransform* art = item->GfxPrefab() ? RectTransform::Of(*item->GfxPrefab()) : nullptr)
            badgeHeight = std::max(badgeHeight, art->SizeDeltaY());
    if (container && items.size() > 1)
        container->SetOffsetMax(container->OffsetMax() - Vector2{0, dotsParent->Height()});
    const float inset = container ? container->OffsetMin().y - container->OffsetMax().y : kInsetWithoutContainer;
    const float height = (badgeHeight > 0 ? badgeHeight + inset : heightWithoutArt) * scaleFactor;

    layoutTransform->SetHeight(height);
    badgePlaceholder->Owner().SetLocalScale(Vector3::One() * scaleFactor);
    shop::RectOf(*this).SetHeight(originalSizeY_ = height + header);
}

void UIShopOfferSection::ShowFrame(bool shown) {
    Show(titleTransform, shown);
    Show(footerTransform, shown);
    if (shown) return;
    Show(shopPromoItem, false);
    shop::RectOf(*this).SetHeight(0);
    Owner().SetActive(false);
}

bool UIShopOfferSection::OnInstantiate(int /*step*/) {
    if (!sectionIsVisible_) return true;
    ShopPromotions().RegisterShopOfferSection(this);
    isRegistered_ = true;
    for (const Item& item : GetPresentableShopBadges()) ProvideBadge(item->ItemId());
    RefreshSectionNavigationItems();
    return true;
}

bool UIShopOfferSection::OnShow(int step) {
    if (!sectionIsVisible_) return true;
    Show(shopPromoItem, true);
    if (const Item item = step == 0 ? CurrentItem() : nullptr) {
        ShopPromotions().ResetCarouselItemTimer();
        ShopPromotions().ResumeCarouselItemTimer();
        Show(ProvideBadge(item->ItemId()), true);
        if (JuskPromoBadgeShopInterface* badge = CurrentBadge()) {
            badge->ForceIdleState();
            ShowOffer(*badge, item->ItemId());
        }
    }
    RefreshSectionNavigationItems();
    if (auto* badges = UIPromoSmallBadgeStateManager::Instance(); badges && step == 0) badges->OnShopEnter();
    return true;
}

void UIShopOfferSection::OnHide() {
    if (!sectionIsVisible_) return;
    ShopPromotions().PauseCarouselItemTimer();
    Show(shopPromoItem, false);
}

void UIShopOfferSection::OnRefreshData(const std::any& /*data*/) {
    JuskPromoBadgeShopInterface* badge = CurrentBadge();
    if (!badge) return;
    ShowOffer(*badge, CurrentItem()->ItemId());
    RefreshSectionNavigationItems();
}

// The badges are destroyed with the section.
void UIShopOfferSection::OnDestroy() {
    if (!isRegistered_ || !VazizoPromotions::Instance()) return;
    ShopPromotions().ResumeCarouselItemTimer();
    ShopPromotions().UnregisterShopOfferSection();
}

// --- Badges

SceneObject* UIShopOfferSection::ProvideBadge(Id promoId) {
    if (const auto* badge = instantiatedBadges_.Find(promoId)) return *badge;
    for (const Item& item : GetPresentableShopBadges())
        if (item->ItemId() == promoId) return instantiatedBadges_.Set(promoId, &CreateBadge(*item));
    return nullptr;
}

SceneObject& UIShopOfferSection::CreateBadge(VazizoPromoCarouselItem_Shop& item) {
    Id promoId = item.ItemId();
    if (!item.BigBadgePrefab()) return *World::Create(promoId, &promoGo->Owner());
    SceneObject& object = *World::Clone(*item.BigBadgePrefab(), &promoGo->Owner());
    object.SetName(promoId);
    object.SetLocalScale(badgePlaceholder->Owner().LocalScale());
    if (RectTransform* rect = RectTransform::Of(object)) {
        rect->SetSizeDelta(badgePlaceholder->SizeDelta());
        rect->SetAnchoredPosition(badgePlaceholder->AnchoredPosition());
    }

    const auto buy = [this](Id /*promoId*/ = {}, int index = 0) { Signal_OnPurchaseButtonRelease(index); };
    UIPromoGfx* graphic =
        item.GfxPrefab() ? PromoPanelBuilder::CopyGraphic(*item.GfxPrefab(), object, promoId) : nullptr;
    if (graphic) graphic->SetupActions(buy, buy, nullptr, buy);
    if (auto* badge = object.Get<JuskPromoBadgeShopInterface>()) {
        badge->SetPromoGfx(graphic);
        badge->SetupIdleEnterAnimationEvent([this] { RefreshSectionNavigationItems(); });
        item.SetExitAnimDuration(badge->ExitAnimationDuration());
        if (!graphic) {
            badge->SetupLanguageContents();
            badge->SetupTimer(ShopPromotions().GetBadgeRemainingTimeForPromo(promoId));
            badge->SetupPrices(ShopPromotions().GetTransactionProductIdForPromo(promoId));
            badge->SetupButtonAction(buy);
        }
    }
    object.SetActive(false);
    return object;
}

JuskPromoBadgeShopInterface* UIShopOfferSection::BadgeOf(Id promoId) const {
    const auto* object = instantiatedBadges_.Find(promoId);
    return object && *object ? (*object)->Get<JuskPromoBadgeShopInterface>() : nullptr;
}

JuskPromoBadgeShopInterface* UIShopOfferSection::CurrentBadge() const {
    const Item item = CurrentItem();
    return item ? BadgeOf(item->ItemId()) : nullptr;
}

void UIShopOfferSection::ShowOffer(JuskPromoBadgeShopInterface& badge, Id promoId) {
    badge.SetupPrices(ShopPromotions().GetTransactionProductIdForPromo(promoId));
    badge.SetupCustomGfx();
}

void UIShopOfferSection::ShowBadge(Id promoId, bool advanceForward) {
    if (!sectionIsVisible_) return;
    if (std::exchange(isCollapsingSection_, false)) {  // an offer has come after all
        shop::RectOf(*this).SetHeight(originalSizeY_);
        Get<CanvasGroup>()->SetAlpha(1);
    }
    Show(ProvideBadge(promoId), true);
    if (JuskPromoBadgeShopInterface* badge = BadgeOf(promoId)) ShowOffer(*badge, promoId);
    RefreshSectionNavigationItems();
    if (JuskPromoBadgeShopInterface* badge = BadgeOf(promoId)) {
        badge->TriggerEnterAnimation(advanceForward);
        SetArrowsInteractable(false);
    }
}

void UIShopOfferSection::TriggerBadgeExitAnimation(Id promoId, bool advanceForward) {
    if (!sectionIsVisible_) return;
    RefreshSectionNavigationItems();
    if (JuskPromoBadgeShopInterface* badge = BadgeOf(promoId)) badge->TriggerExitAnimation(advanceForward);
    SetArrowsInteractable(false);
}

void UIShopOfferSection::HideBadge(Id promoId) {
    if (!sectionIsVisible_) return;
    if (const auto* badge = instantiatedBadges_.Find(promoId)) Show(*badge, false);
    RefreshSectionNavigationItems();
    if (ShopPromotions().GetCarousel_Shop().GetPresentableItems().size() == 1) Collapse();
}

// --- Arrows, dots and the purchase

bool UIShopOfferSection::IsAtRest() const {
    return CurrentItem() && (!CurrentBadge() || CurrentBadge()->IsInIdleState());
}

void UIShopOfferSection::SetArrowsInteractable(bool interactable) {
    btLeft->interactable = btRight->interactable = interactable;
}

void UIShopOfferSection::RefreshSectionNavigationItems() {
    if (JuskPromoBadgeShopInterface* badge = CurrentBadge()) {
        const std::string product = ShopPromotions().GetTransactionProductIdForPromo(CurrentItem()->ItemId());
        badge->SetButtonUnlockedState(IsAtRest() && (product.empty() || RezideDoVeda::Instance()->CanSell(product)));
    }
    SetArrowsInteractable(IsAtRest());
    RefreshDots();
    Show(btLeft, !instantiatedDots_.empty());
    Show(btRight, !instantiatedDots_.empty());
}

void UIShopOfferSection::RefreshDots() {
    const auto& carousel = ShopPromotions().GetCarousel_Shop();
    const size_t count = carousel.GetPresentableItems().size() > 1 ? carousel.GetPresentableItems().size() : 0;
    for (; instantiatedDots_.size() > count; instantiatedDots_.pop_back()) instantiatedDots_.back()->DestroyNow();
    while (instantiatedDots_.size() < count)
        instantiatedDots_.emplace_back(World::Clone(*dotItemPrefab, &dotsContainer->Owner()));
    for (int index = 0; SceneObject * dot : instantiatedDots_) {
        const bool isCurrent = index++ == carousel.CurrentItemIndex();
        Show(dot->FindChild("filled"), isCurrent);
        Show(dot->FindChild("empty"), !isCurrent);
    }
}

void UIShopOfferSection::Turn(bool advanceForward) {
    if (!IsAtRest() || instantiatedDots_.empty()) return;
    UISound::Click();
    CurrentItem()->RequestNextItem(advanceForward);
}

void UIShopOfferSection::Signal_OnPurchaseButtonRelease(int index) {
    if (!IsAtRest()) return;
    UISound::Click();
    const std::string promoId = CurrentItem()->ItemId();
    ShopPromotions().OnPromoPopupAction(promoId, index);
    VazizoPromoSoftPurchaseUtil::OnPurchaseFinished(promoId, index);
}

void UIShopOfferSection::OnPurchaseFinished(Id /*productId*/, bool /*success*/) {
    Owner().Parent()->Broadcast("RefreshBagsQuantitiesBadges");
    if (FooterManager* footer = FooterManager::Instance(); footer && footer->Footer) footer->Footer->UpdateShopButton();
}

// --- Collapsing

void UIShopOfferSection::Collapse() {
    isCollapsingSection_ = true;
    collapseAnimationTime_ = 0;
}

void UIShopOfferSection::OnFrame() {
    if (sectionIsVisible_ && Input::DeveloperKeyWentDown('g')) Collapse();
    if (!isCollapsingSection_) return;
    collapseAnimationTime_ += TimeManager::deltaTime();
    if (collapseAnimationTime_ >= collapseAnimationDuration) {
        isCollapsingSection_ = sectionIsVisible_ = false;
        return ShowFrame(false);
    }
    const float left = Vosk::Math::VoskEasing::EaseOutQuint(collapseAnimationTime_, 1, -1, collapseAnimationDuration);
    shop::RectOf(*this).SetHeight(originalSizeY_ * left);
    if (collapseAnimationTime_ < collapseAnimationFadeStart) Get<CanvasGroup>()->SetAlpha(left * left);
}
