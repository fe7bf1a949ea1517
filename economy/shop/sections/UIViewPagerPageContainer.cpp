#include "economy/shop/sections/UIViewPagerPageContainer.h"

#include <algorithm>
#include <cmath>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "app/UserPlayerPrefsHandler.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationItemData.h"
#include "customization/catalogue/OfficialKitsManager.h"
#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "economy/shop/ShopHelpers.h"
#include "engine/base/Log.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "promotions/game/panels/UIPromoSmallBadgeStateManager.h"
#include "promotions/game/store/VazizoStoreChanges.h"
#include "promotions/game/VazizoPromotions.h"
#include "screens/menu/more/UIOfficialKitBanner.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UIViewPagerPageContainer, ViewPagerPage) {
    FIELDS(container, loadingGo, newLabelGo, buttonGo, btEquipGo, offerBadge, specialOfferLabel, stringPanel,
           tfEquipButtonLabel, tfNewLabel, tfStringText, tfOfferTitle, tfOfferTimerLabel, tfOfferTimer,
           tfSpecialOfferBadge);
    METHODS(Signal_OnBtSetEquipmentRelease, SetupDiscountGfx);
}

void UIViewPagerPageContainer::OnCreate(const Rect& containerRect) {
    shop::RectOf(*this).SetWidth(containerRect.width);
    shop::RectOf(*this).SetHeight(containerRect.height);
    if (auto* offers = VazizoStoreChanges::Instance()) offers->AddListener(this);
}

void UIViewPagerPageContainer::OnDestroy() {
    if (auto* offers = VazizoStoreChanges::Instance()) offers->RemoveListener(this);
}

void UIViewPagerPageContainer::OnShowPage(int /*index*/, const std::any& data) {
    Show(newLabelGo, false);
    Show(buttonGo, false);
    if (const auto* kit = std::any_cast<OfficialKitsManager::Kit>(&data)) {
        kit_ = *kit;
        SetBanner();
    } else if (const auto* key = std::any_cast<std::string>(&data)) {
        kit_ = nullptr;
        SetString(*key);
    }
}

void UIViewPagerPageContainer::OnFrame() {
    if (kit_ && !banner_) SetBanner();
    UpdateCountdown();
}

void UIViewPagerPageContainer::OnDisable() {
    Show(newLabelGo, false);
}

// --- Contents

// A kit has only one banner object, which another page may have taken meanwhile.
void UIViewPagerPageContainer::DetachBanner() {
    if (banner_ && banner_->Parent() == container) banner_->SetActive(false);
    banner_ = nullptr;
}

void UIViewPagerPageContainer::SetBanner() {
    DetachBanner();
    banner_ = kit_->GetBannerInstance(container);
    Show(loadingGo, !banner_);
    Show(stringPanel, false);
    if (!banner_) return;
    banner_->SetActive(true);
    banner_->Get<UIOfficialKitBanner>()->SetupBanner(kit_);
    Show(buttonGo, true);
    UpdatePageButtons();

    UserPlayerPrefsHandler& marks = *UserPlayerPrefsHandler::Get();
    const auto* badges = UIPromoSmallBadgeStateManager::Instance();
    const bool isNew = marks.IsOfficialKitNew(kit_->id) || (badges && badges->NewOfficialKitId() == kit_->id);
    Show(newLabelGo, isNew);
    tfNewLabel->SetKey("label_new");
    if (isNew) marks.SetNewOfficialKitsIdShown(kit_->id);
    SetupDiscountGfx();
}

void UIViewPagerPageContainer::SetString(const std::string& key) {
    DetachBanner();
    SetupDiscountGfx();
    Show(loadingGo, false);
    Show(stringPanel, true);
    tfStringText->SetKey(key);
}

void UIViewPagerPageContainer::UpdatePageButtons() const {
    OfficialKitsManager::Get()->EnsureOwnedKitPiecesComplete(kit_.get());
    const bool isOwned =
        std::ranges::any_of(kit_->itemIds, [](int id) { return PlayerData::Instance()->OwnProduct(id); });
    Show(btEquipGo, isOwned && !Pieces().empty());
    tfEquipButtonLabel->SetKey(IsWorn(true) ? "items_equipped" : "menu_equip");
}

// --- Discounts

bool UIViewPagerPageContainer::PriceOfferIsActive() const {
    const auto* offers = VazizoStoreChanges::Instance();
    return kit_ && offers && offers->PriceOfferIsActiveForKit(*kit_);
}

void UIViewPagerPageContainer::SetupDiscountGfx() {
    const bool onSale = PriceOfferIsActive();
    Show(offerBadge, onSale);
    Show(specialOfferLabel, onSale);
    if (!onSale) return;
    tfSpecialOfferBadge->SetKey("promo_label_special_offer");
    tfOfferTitle->SetText("-" + Translate("promo_official_kits_sale_percentage"));
    tfOfferTimerLabel->SetKey("promo_timeleft");
    const std::string promoId = VazizoStoreChanges::Instance()->GetReplacementCause(kit_->purchaseId);
    offerEndsAt_ = Time::SinceStartup() + VazizoPromotions::Instance()->GetBadgeRemainingTimeForPromo(promoId);
    offerLastUpdateTime_ = -1;
    tfOfferTimer->SetText({});
}

void UIViewPagerPageContainer::UpdateCountdown() {
    const bool onSale = PriceOfferIsActive();
    Show(tfOfferTimerLabel, onSale);
    Show(tfOfferTimer, onSale);
    if (!onSale || (offerLastUpdateTime_ >= 0 && Time::Now() - offerLastUpdateTime_ < 0.5f)) return;
    offerLastUpdateTime_ = Time::Now();
    const double left = offerEndsAt_ - Time::SinceStartup();
    tfOfferTimer->SetText(
        left >= 0 && left < INT32_MAX ? GameManager::GetLimitedTimeString(std::trunc(left), false, false) : "");
}

// --- Wearing the kit

std::vector<const CustomizationItemData*> UIViewPagerPageContainer::Pieces() const {
    const auto* pieces = CharacterCustomizationManager::Get()->GetCustomizationItemsOfOfficialKit(kit_->hash());
    if (!pieces) return {};
    return {pieces->begin(), pieces->end()};
}

bool UIViewPagerPageContainer::IsWorn(bool countLoadingItems) const {
    const auto pieces = Pieces();
    const PlayerCustomizationDataManager& wardrobe = *PlayerCustomizationDataManager::Get();
    return !pieces.empty() && (wardrobe.IsEquipped(CharacterFilterFlag::Goalkeeper, pieces[0]->id, countLoadingItems) ||
                               wardrobe.IsEquipped(CharacterFilterFlag::Striker, pieces[0]->id, countLoadingItems));
}

void UIViewPagerPageContainer::Signal_OnBtSetEquipmentRelease() {
    if (!UIRoot::IsInputValid() || !shop::RequireInternet() || !kit_) return;
    Log::Info("Acquiring Official Kit " + kit_->name);
    UISound::Click();
    IsWorn(false) ? UnequipItems() : EquipItems();
    UpdatePageButtons();
}

void UIViewPagerPageContainer::Dress(bool putsOn) const {
    using Action = PlayerCustomizationDataManager::EquipAction;
    for (const CustomizationItemData* piece : Pieces()) {
        const bool isForKeeper = piece->availableForCharacters == CharacterFilterFlag::Goalkeeper;
        PlayerCustomizationDataManager::Get()->BestFitEquipUnequip(
            piece, putsOn ? Action::Equip : Action::Unequip,
            {isForKeeper ? CharacterFilterFlag::Goalkeeper : CharacterFilterFlag::Striker});
    }
    PlayerCustomizationDataHolder::Get()->SendPlayerDataToServer();
}
