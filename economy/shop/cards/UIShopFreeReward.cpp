#include "economy/shop/cards/UIShopFreeReward.h"

#include <algorithm>
#include <utility>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/Translate.h"
#include "core/text/StringUtils.h"
#include "economy/bags/BagKinds.h"
#include "economy/bags/SpinAndWinBagReward.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/currency/UICoinsFeedback.h"
#include "economy/shop/ShopHelpers.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Text.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "protocol/item_won.h"
#include "protocol/prize_item.h"
#include "protocol/video_progressive.h"
#include "screens/menu/rewards/UIFreeCashPopup.h"
#include "services/ads/ZazivoDuradAri.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;
using Vosk::Core::StringUtils;

DESCRIBE(UIShopFreeReward, UIShopFreeItem) {
    FIELDS(singleIconGO, doubleIconGO, singleIconImg, doubleIconImg);
    METHODS(SetupStatus, Signal_OnGetRelease, OnRewardReceived);
}

static bool IsMoney(const std::string& prizeType) {
    return prizeType == "cash" || prizeType == "coins";
}

static size_t NextPrize(const vazizo::video_progressive& ladder) {
    return static_cast<size_t>(std::max(ladder.prize_index - 1, 0));
}

void UIShopFreeReward::Setup(const Product& /*purchase*/) {
    tfName->SetKey("video_ads_progressive_title");
    tfBtLabel->SetKey("video_ads_progressive_btn_title");
    Show(waitingGO, false);
    SetupStatus();
}

void UIShopFreeReward::SetupStatus() {
    waitingForVideo_ = false;
    const ZazivoDuradAri* videos = ZazivoDuradAri::Instance();
    const auto* ladder =
        videos && videos->ShouldShowVideoButtonForProgressiveRewards() ? videos->ProgressiveVideoAdsCurrent() : nullptr;
    const bool completed = videos && videos->IsProgressivePrizeCompleted();
    hasData_ = ladder && !ladder->prize_list.empty();
    if (hasData_ && !completed && UIManager::Get()->ActivePageName() == "IngamePage")  // a bag would end the match
        hasData_ = IsMoney(ladder->prize_list[NextPrize(*ladder)].type.value_or(""));
    if (!hasData_) {
        ShowSoldOut();
        tfComebackIn->SetText(Translate("not_available"));
        return tfTimer->SetText(Translate("return_later"));
    }
    completed ? ShowSoldOut() : ShowCollected(false);
    tfValue->SetColor(completed ? disabledColor : enabledColor);
    tfComebackIn->SetText(Translate("freecash_collect_in"));
    ShowPrize(*ladder, completed ? 0 : NextPrize(*ladder));
}

void UIShopFreeReward::ShowPrize(const vazizo::video_progressive& ladder, size_t index) {
    const vazizo::prize_item& prize = ladder.prize_list[index];
    prizeType_ = prize.type.value_or("");
    prizeQuantity_ = prize.quantity;
    const auto alike =
        static_cast<size_t>(std::ranges::count(ladder.prize_list, prize.type, &vazizo::prize_item::type));
    const UIData& pictures = *UIData::Get();
    auto pile = [](const auto& piles, size_t size) { return piles[std::min(size, piles.size() - 1)]; };
    const bool isCash = prizeType_ == "cash", isCoins = prizeType_ == "coins";
    Show(singleIconGO, false);
    Show(doubleIconGO, true);
    doubleIconImg->SetSprite(isCash    ? pile(pictures.hardCurrencyIcons, alike)
                             : isCoins ? pile(pictures.softCurrencyIcons, index == 0 ? 0 : alike - 1)
                                       : pictures.GetBagSprite(VideoBagOf(prizeType_)));
    tfValue->SetText(IsMoney(prizeType_) ? StringUtils::FormatGroupSeparator(prizeQuantity_)
                                         : Str("x", prizeQuantity_));
}

void UIShopFreeReward::Signal_OnGetRelease() {
    UISound::Click();
    if (std::exchange(waitingForVideo_, true)) return;
    ZazivoDuradAri& videos = *ZazivoDuradAri::Instance();
    videos.SetCanResetCooldownForProgressiveVideoAds(false);
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnVideoAdsProgressiveAction();
    videos.RequestVideoAds(ZazivoDuradAri::progressiveRewardPlacement);
}

// --- The prize

void UIShopFreeReward::OnRewardReceived() {
    waitingForVideo_ = false;
    PlayCollectEffect();
    if (!IsMoney(prizeType_)) return OpenBagPrize();
    if (!collecting_ && Owner().IsActive()) StartRoutine(Collect());
    GameManager::CheckUserInfoUpdateDataDelayed();
    UIManager::Get()->Owner().Broadcast("UpdateInterface");
}

void UIShopFreeReward::OpenBagPrize() const {
    ZazivoDuradAri& videos = *ZazivoDuradAri::Instance();
    const auto* ladder = videos.ProgressiveVideoAdsCurrent();
    if (!ladder || ladder->given_items.empty()) return;
    videos.SetCanResetCooldownForProgressiveVideoAds(true);
    *UIShopPopup::SelectedBagCategory = VideoBagOf(prizeType_);
    *UIOpenBagPage::FromVideoAds = *UIFreeCashPopup::FromShop = true;
    UIOpenBagPage::SetOpenSingleBagMode();
    *UIOpenBagPage::prevPage = UIManager::Get()->ActivePageName();
    *UIOpenBagPage::LastVideoAdsBagReward = SpinAndWinBagReward::WithCards(VideoBagOf(prizeType_), ladder->given_items);
    if (UIShopScrollerPage* page = shop::FrontPage()) page->GoToPageFromSection("OpenBagPage");
}

Routine UIShopFreeReward::Collect() {
    collecting_ = true;
    UIRoot::SetInputsEnabled(false);
    const Vector3 from = collectFxParticleSystem->Owner().Position();
    const bool isCash = prizeType_ == "cash";
    if (isCash)
        UICoinsFeedback::Instance()->SpawnCash(std::min(prizeQuantity_, 4), from, 0.1f);
    else
        UICoinsFeedback::Instance()->SpawnCoins(std::min(prizeQuantity_, 6), from, 0.1f);
    co_await Seconds(isCash ? 0.5f : 0.8f);

    if (ZazivoDuradAri::Instance()->IsProgressivePrizeCompleted()) {
        ShowSoldOut();
        soldOutPanelAnim->Play();
    } else if (UIRoot& menus = *UIRoot::Instance(); menus.SiblingIndexPanel < menus.SiblingIndexPopup) {
        menus.ShowFreeCashPopup(true);  // unless the player has opened a card over the shop meanwhile
    }
    ZazivoDuradAri::Instance()->SetCanResetCooldownForProgressiveVideoAds(true);
    co_await Seconds(0.5f);
    SetupStatus();
    collecting_ = false;
    UIRoot::SetInputsEnabled(true);
}

// --- The cooldown

void UIShopFreeReward::OnFrame() {
    if (!hasData_) return;
    ZazivoDuradAri& videos = *ZazivoDuradAri::Instance();
    const int cooldown = videos.ProgressiveVideoAdsCooldown();
    if (soldOutPanel->IsActiveSelf()) {
        if (cooldown >= 1) return tfTimer->SetText(UIRoot::SecondsToTimeString(static_cast<float>(cooldown)));
        if (uncovering_.IsRunning()) return;
        SetupStatus();
        uncovering_ = StartRoutine(Uncover());
    } else if (cooldown >= 1) {
        timesWaited_ = 0;
    } else if (cooldown == 0 && !waiting_.IsRunning()) {
        timesWaited_ = (timesWaited_ + 1) % 5;
        if (timesWaited_ == 0)
            videos.SetCanResetCooldownForProgressiveVideoAds(true);
        else
            waiting_ = StartRoutine(ShowWaiting());
    }
}

Routine UIShopFreeReward::ShowWaiting() {
    Show(waitingGO, true);
    co_await FadeWaiting(0, 1, 0.2f);
    co_await Seconds(0.2f);
    SetupStatus();
    co_await FadeWaiting(1, 0, 0.1f);
    Show(waitingGO, false);
}

void UIShopFreeReward::OnDisable() {
    StopAllRoutines();
    Show(waitingGO, false);
    if (!std::exchange(collecting_, false)) return;
    UIRoot::SetInputsEnabled(true);
    if (tfValue && tfComebackIn && tfTimer) SetupStatus();  // unless its section is being taken down
}
