#include "economy/rewards/UIAcquisitionPackFeedback.h"

#include "app/PlayerData.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/figure/CharacterCustomizationModelSO.h"
#include "economy/bags/BagData.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/currency/UICoinsFeedback.h"
#include "economy/currency/UICurrencyBar.h"
#include "economy/rewards/UIPrizeItem.h"
#include "economy/rewards/UIRewardPanel.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/SpecialEventsManager.h"
#include "ui/scrollers/UIRoyaleScroller.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UIAcquisitionPackFeedback, UIWindow) {
    FIELDS(tfTitle, tfDescr, tfContinue, mainRectTransform, equipmentRectTransform, prizeItemsRootRectTransform,
           multipleEquipmentGrid, mainProductItem, FeedbackSpawnPosition, prizeItemTemplate, equipItemTemplate);
    FIELDS(bg, bgTop, bgInner, bgInner2, stroke, btContinue, bgColor, innerBgColor, strokeBgColor, btContinueSprite);
    using Words = const std::string&;
    type.Method(
        "OnShow",
        static_cast<void (Self::*)(Words, const Self::Products&, const Self::Callback&, Words, Words)>(&Self::OnShow));
    METHODS(Signal_OnContinueRelease, OnForcedRemove);
}

static bool IsPackMoney(const vazizo::user_info_update& update) {
    return update.type == PlayerData::UpdateType::coins || update.type == PlayerData::UpdateType::cash;
}

// The price isn't listed, nor are products that only keep a record, such as a promotion's.
static bool IsListedInPack(const vazizo::user_info_update& update) {
    if (update.type != PlayerData::UpdateType::product) return !IsPackMoney(update) || update.delta_amount >= 1;
    const int id = update.product_id;
    const SpecialEventsManager* events = SpecialEventsManager::Get();
    if (PlayerData::ProductIsSpecialEventTicket(id) && !(events && events->HasActiveEvent())) return false;
    return update.delta_amount >= 1 && !PlayerData::ProductIsBall(id) && !PlayerData::ProductIsPomItem(id) &&
           !PlayerData::ProductIsPromotion(id);
}

// Shows `count` cells, and creates those that are missing.
static void ProvidePackCells(std::vector<Ref<UIPrizeItem>>& cells, size_t count, const SceneObject& original,
                             SceneObject& parent, const char* name) {
    while (cells.size() < count) {
        SceneObject* cell = World::Clone(original, &parent);
        cell->SetName(Str(name, cells.size()));
        cells.emplace_back(cell->Get<UIPrizeItem>());
    }
    for (size_t i = 0; i < cells.size(); ++i) Show(cells[i], i < count);
}

void UIAcquisitionPackFeedback::OnShow(const std::string& /*purchaseId*/, const Products& products,
                                       const Callback& continueCallback, const std::string& title,
                                       const std::string& desc) {
    const UIRoot& root = *UIRoot::Instance();
    if (products.empty()) return UIRoot::Instance()->RemoveAcquisitionPackFeedback();
    SetCustomColors(btContinueSprite, bgColor, innerBgColor, strokeBgColor);
    collecting_.Stop();
    currentProducts_ = products;
    action_ = continueCallback;
    tfTitle->SetText(title.empty() ? Translate("promo_acquisition_title") : title);
    tfDescr->SetText(desc.empty() ? Translate("purchase_completed_descr") : desc);
    tfContinue->SetText(Translate("menu_collect"));

    CustomizationItems items;
    Products others;
    UICurrencyBar* bar = CurrencyBarManager::Get()->CurrencyBar();
    for (const vazizo::user_info_update& update : products) {
        if (!IsListedInPack(update)) {
            if (bar && IsPackMoney(update)) bar->UpdateInterfaceCurrency(update.type == PlayerData::UpdateType::coins);
            continue;
        }
        const bool isProduct = update.type == PlayerData::UpdateType::product;
        if (auto* item =
                isProduct ? CharacterCustomizationManager::Get()->GetCustomizationItem(update.product_id) : nullptr)
            items.push_back(item);
        else
            others.push_back(update);
    }
    ShowItems(items);
    ShowProducts(others);

    prizeItemsRootHeight_ = equipItemsRootHeight_ = -1;
    UISound::Play("menu_roulette_win");
    if (root.ShopScrollerPage.IsActive()) root.ShopScrollerPage->shopScroller->ResetScroll();
    Enter();
}

void UIAcquisitionPackFeedback::ShowItems(const CustomizationItems& items) {
    Show(equipmentRectTransform, !items.empty());
    Show(mainProductItem, false);
    if (authoredColumns_ < 0) authoredColumns_ = multipleEquipmentGrid->Columns();
    multipleEquipmentGrid->SetColumns(items.size() > 4 ? 3 : authoredColumns_);
    ProvidePackCells(equipItemList_, items.size(), *equipItemTemplate, multipleEquipmentGrid->Owner(), "prizeEquip_");

    for (size_t i = 0; i < items.size(); ++i) {
        const CustomizationItemData& item = *items[i];
        const auto icon = item.model ? item.model->EquipIcon() : nullptr;
        Log::Info(Str("[UIAcquisitionPackFeedback] equip slot ", i, " id=", item.id, " tag=", item.tag, " model=",
                      item.model ? item.model->Owner().Name() : "null", " equipIcon=", icon ? icon->Name() : "null"));
        equipItemList_[i]->FillProduct(ToText(item.id), "1");
        equipItemList_[i]->Setup(&item);
        Show(equipItemList_[i]->bgGrey, true);
    }
}

void UIAcquisitionPackFeedback::ShowProducts(const Products& products) {
    SceneObject& area = prizeItemsRootRectTransform->Owner();
    area.SetActive(!products.empty());
    ProvidePackCells(prizeItemList_, products.size(), *prizeItemTemplate, area, "prizeItem_");
    for (size_t i = 0; i < products.size(); ++i) {
        prizeItemList_[i]->FillProduct(products[i]);
        Show(prizeItemList_[i]->bgGrey, false);
    }
}

void UIAcquisitionPackFeedback::SetCustomColors(const Picture& btSprite, const Color& outerColor,
                                                const Color& innerColor, const Color& strokeColor) {
    btContinue->SetSprite(btSprite);
    bg->SetColor(outerColor);
    for (UIImage* inner : {bgTop, bgInner, bgInner2}) inner->SetColor(innerColor);
    stroke->SetColor(strokeColor);
}

void UIAcquisitionPackFeedback::OnFrame() {
    const auto heightOf = [](const RectTransform& area) { return area.Owner().IsActiveSelf() ? area.Height() : 0; };
    const float prizes = heightOf(*prizeItemsRootRectTransform), items = heightOf(*equipmentRectTransform);
    if (prizes == prizeItemsRootHeight_ && items == equipItemsRootHeight_) return;
    prizeItemsRootHeight_ = prizes;
    equipItemsRootHeight_ = items;
    prizeItemsRootRectTransform->SetAnchoredPosition({0, -10 - items / 2});
    equipmentRectTransform->SetAnchoredPosition({0, -130 - items / 2});
    mainRectTransform->SetHeight(prizes + 250 + items);
}

void UIAcquisitionPackFeedback::Signal_OnContinueRelease() {
    if (collecting_.IsRunning() || !Press(Gate::None, "menu_button_collect")) return;
    UIManager& screens = *UIManager::Get();
    screens.Owner().Broadcast("UpdateInterface");
    if (UIPopup* popup = screens.FrontPopup()) popup->Owner().Send("UpdateOnPromoPurchase");
    TellPage("UpdateOnPromoPurchase");
    collecting_ = StartRoutine(Collect());
}

Routine UIAcquisitionPackFeedback::Collect() {
    bool moneyFlies = false;
    for (const vazizo::user_info_update& update : currentProducts_) {
        if (!FeedbackSpawnPosition || !IsPackMoney(update) || update.delta_amount < 1) continue;
        const int flyers = std::min(update.delta_amount, 8);
        if (update.type == PlayerData::UpdateType::coins)
            UICoinsFeedback::Instance()->SpawnCoins(flyers, FeedbackSpawnPosition->Position(), 0.1f);
        else
            UICoinsFeedback::Instance()->SpawnCash(flyers, FeedbackSpawnPosition->Position(), 0.1f);
        moneyFlies = true;
    }
    if (moneyFlies) co_await RealSeconds(1.6);
    Close();
    if (const Callback action = std::exchange(action_, nullptr)) action();
}

void UIAcquisitionPackFeedback::OnLeft() {
    // The callback may show the next pack in this same panel.
    const Products products = std::move(currentProducts_);
    UIRoot::Instance()->RemoveAcquisitionPackFeedback();
    if (const Callback callback = std::exchange(extracallback, nullptr)) callback();
    OpenBagsAmong(products);
}

void UIAcquisitionPackFeedback::OpenBagsAmong(const Products& products) {
    std::vector<BagCategory> bags;
    for (const vazizo::user_info_update& update : products) {
        if (!PlayerData::ProductIsBag(update.product_id) || update.delta_amount < 1) continue;
        auto bag = ConfigurationManager::Instance()->GetBagInfo(update.product_id);
        if (bag && bag->category <= BagCategory::vip)
            bags.insert(bags.end(), static_cast<size_t>(update.delta_amount), bag->category);
    }
    if (bags.empty()) return;
    UIOpenBagPage::SetOpenMultipleBagMode(OpenBagSetupData(OpeningFlowCriteria::AllBags, false, std::move(bags)));
    UIRewardPanel::GoToBagPage();
}

void UIAcquisitionPackFeedback::OnHide() {
    for (const Cells* cells : {&prizeItemList_, &equipItemList_})
        for (const auto& cell : *cells) cell->Free();
}
