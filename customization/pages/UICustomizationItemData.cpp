#include "customization/pages/UICustomizationItemData.h"

#include "app/PlayerData.h"
#include "app/Translate.h"
#include "app/UserPlayerPrefsHandler.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "customization/figure/CharacterCustomizationModelSO.h"
#include "customization/pages/UICustomizePage.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UICustomizationItemData) {
    FIELDS(commonGo, premiumGo, vipGo, officialKitGo, disequipGo, loadingGO, unwearableTapGo, selectedStroke, newGo,
           womanOnly, manOnly);
    FIELDS(officialKitLogo, loadingSpinner, icon, iconTint, bg, rawIcon, tfIDDebug, tfNew, tfPremium, tfVip, tfUsing);
    FIELDS(iconAppearanceAnimDuration, iconAppearanceMinDelay, spinnerAppearanceDelay);
    METHODS(Signal_OnPressed);
}

static CharacterFilterFlag WearerOfCards() {
    const UICustomizePage* page = UICustomizePage::Active();
    return page ? page->selectedCharacter : CharacterFilterFlag::Striker;
}

// On the customize page: whether the selected character wears it. Elsewhere: whether the character that it fits best
// does, such as the keeper for gloves.
static bool IsWorn(const CustomizationItemData& item) {
    const PlayerCustomizationDataManager& wardrobe = *PlayerCustomizationDataManager::Get();
    if (UICustomizePage::Active()) return wardrobe.IsEquipped(WearerOfCards(), item.id, false);
    return wardrobe.IsEquipped(wardrobe.GetBestFitActiveSlotForCharacter(item.availableForCharacters), item.id, false);
}

void UICustomizationItemData::Setup(const CustomizationItemData* customizationData, bool resetLoadingState) {
    if (!customizationData) return;
    const CustomizationItemData& item = *(customizationItemData = customizationData);
    Appear(Appearance::None);
    loadingSpinner->SetAlpha(0);
    Show(loadingGO, resetLoadingState);
    canAnimateLoadingIcon_ = true;
    setupTime_ = engine::Time::Now();
    Show(tfIDDebug, false);
    ShowText(tfPremium, Translate("items_premium_tag"));
    ShowText(tfVip, Translate("items_vip_tag"));
    Show(commonGo, item.rarity == CustomizationItemRarity::common);
    Show(premiumGo, item.rarity == CustomizationItemRarity::premium);
    Show(vipGo, item.rarity == CustomizationItemRarity::vip);
    isDisequippable = !item.type || !item.type->unequipFallback;
    if (!item.model) CharacterCustomizationManager::Get()->RequestLoadPackage(item.id);
    UpdateStatus({}, true);
}

void UICustomizationItemData::UpdateStatus(const std::string& onlyForPackage, bool animateIcon) {
    const CustomizationItemData* item = customizationItemData;
    if (!item || (!onlyForPackage.empty() && onlyForPackage != item->package)) return;
    const bool men = item->IsAvailableFor(CharacterFilterFlag::Male);
    const bool women = item->IsAvailableFor(CharacterFilterFlag::Female);
    Show(womanOnly, women && !men);
    Show(manOnly, men && !women);

    const PlayerCustomizationDataManager& wardrobe = *PlayerCustomizationDataManager::Get();
    const bool worn = IsWorn(*item);
    Show(newGo, !worn && UserPlayerPrefsHandler::Get()->ItemIsInList(item->id));
    Show(selectedStroke, worn);
    ShowText(tfUsing, Translate("ball_equipped"));
    Show(disequipGo, worn && isDisequippable);
    Show(unwearableTapGo, item->unavailableIfOfficialKitEquipped && wardrobe.HasOfficialKit(WearerOfCards()));
    Show(officialKitGo, item->model && item->HasOfficialKit());
    if (item->model)
        ShowIcon(animateIcon);
    else
        ShowLoading();
}

void UICustomizationItemData::ShowIcon(bool animate) {
    const CharacterCustomizationModelSO& model = *customizationItemData->model;
    if (!animate) Show(loadingGO, false);
    officialKitLogo->SetSprite(model.officialKitSprite);
    if (picture_.Show(&model, {icon, rawIcon, iconTint}))
        SetupIconPositions(*icon);
    else
        SetupIconPositions(*rawIcon);
    iconTint->SetColor(model.useIconTintColor ? model.EquipIconTintColor : engine::Color::White());
    if (model.useIconTintSize && model.EquipIconTint) iconTint->SetNativeSize();
    if (bg) bg->SetColor(model.EquipIconTintColor);
    const bool fades = loadingGO->IsActiveSelf();
    SetIconAlpha(fades ? 0 : 1);
    Appear(fades ? Appearance::Icon : Appearance::None);
}

void UICustomizationItemData::ShowLoading() {
    picture_.Show(nullptr, {icon, rawIcon, iconTint});
    if (due_ == Appearance::Icon) Appear(Appearance::None);
    if (!std::exchange(canAnimateLoadingIcon_, false)) return;
    Show(loadingGO, true);
    loadingSpinner->SetAlpha(0);
    Appear(Appearance::Spinner);
}

// Premium and VIP cards have a label above the icon, which is therefore smaller and lower.
void UICustomizationItemData::SetupIconPositions(engine::Graphic& mainIcon) {
    const bool labelled = customizationItemData->rarity != CustomizationItemRarity::common;
    for (engine::Graphic* layer : {&mainIcon, static_cast<engine::Graphic*>(iconTint.Get())}) {
        layer->OwnRect().SetAnchoredY(labelled ? -11 : -2);
        layer->Owner().SetLocalScale(engine::Vector3::One() * (labelled ? 0.86f : 1));
    }
    iconTint->OwnRect().SetSizeDelta(mainIcon.OwnRect().SizeDelta());
}

void UICustomizationItemData::SetIconAlpha(float alpha) {
    icon->SetAlpha(alpha);
    rawIcon->SetAlpha(alpha);
    officialKitLogo->SetAlpha(alpha);
}

void UICustomizationItemData::Appear(Appearance appearance) {
    appearing_.Stop();
    due_ = appearance;
    if (due_ != Appearance::None && Owner().IsActive())
        appearing_ = StartRoutine(due_ == Appearance::Icon ? FadeInIcon() : FadeInSpinner());
}

engine::Routine UICustomizationItemData::FadeInSpinner() {
    co_await engine::Seconds(spinnerAppearanceDelay);
    for (float t = 0; t < iconAppearanceAnimDuration; t += engine::Time::Delta()) {
        loadingSpinner->SetAlpha(t / iconAppearanceAnimDuration);
        co_await engine::NextFrame();
    }
    loadingSpinner->SetAlpha(1);
    due_ = Appearance::None;
}

engine::Routine UICustomizationItemData::FadeInIcon() {
    do co_await engine::NextFrame();
    while (engine::Time::Now() < setupTime_ + iconAppearanceMinDelay);
    const float spinner = loadingSpinner->Alpha();
    for (float t = 0; t < iconAppearanceAnimDuration; t += engine::Time::Delta()) {
        const float share = t / iconAppearanceAnimDuration;
        SetIconAlpha(0.15f + 0.85f * share);
        loadingSpinner->SetAlpha(spinner * (1 - share));
        co_await engine::NextFrame();
    }
    SetIconAlpha(1);
    Show(loadingGO, false);
    due_ = Appearance::None;
}

void UICustomizationItemData::Signal_OnPressed() {
    const CustomizationItemData* item = customizationItemData;
    if (!item || !item->model || !UIRoot::IsInputValid()) return;
    UICustomizePage* page = UICustomizePage::Active();
    if (!PlayerData::Instance()->OwnProduct(item->id) && !(page && page->showAllItems)) return;
    if (!isDisequippable && IsWorn(*item)) return;
    UISound::Click();
    if (page)
        page->OnEquipmentItemClick(*this);
    else if (UIRoot::Instance()->dailyDealsDescriptionPanel.IsActive())
        PlayerCustomizationDataManager::Get()->TryEquip(*this, -1);
    UpdateStatus({}, true);  // the page updates only its own cards
}
