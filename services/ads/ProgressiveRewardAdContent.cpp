#include "services/ads/ProgressiveRewardAdContent.h"

#include <algorithm>

#include "app/GameManager.h"
#include "core/text/StringUtils.h"
#include "economy/bags/BagKinds.h"
#include "economy/bags/SpinAndWinBagReward.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/currency/UICoinsFeedback.h"
#include "economy/shop/ShopHelpers.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "economy/types.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "protocol/item_won.h"
#include "protocol/prize_item.h"
#include "screens/menu/rewards/UIFreeCashPopup.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UISound.h"

DESCRIBE(ProgressiveRewardAdContent) {
    FIELDS(icon, tfAmount, collected, collectButton, locked, sparks);
    METHODS(Signal_OnCollectRelease);
}

void ProgressiveRewardAdContent::Setup(int prizePosition, int positionIdx, const vazizo::prize_item& thisItemData,
                                       int thisPrizeTypeOccurrence, bool showResetParticles) {
    const UIData& pictures = *UIData::Get();
    type_ = thisItemData.type.value_or("");
    const auto& piles = type_ == "cash" ? pictures.hardCurrencyIcons : pictures.softCurrencyIcons;
    const size_t pile = std::min(static_cast<size_t>(thisPrizeTypeOccurrence) + (type_ == "cash"), piles.size() - 1);
    icon->SetSprite(IsMoney() ? piles[pile] : pictures.GetBagSprite(VideoBagOf(type_)));
    tfAmount->SetText("x" + Vosk::Core::StringUtils::FormatGroupSeparator(static_cast<int>(thisItemData.quantity)));
    ShowState(positionIdx + 1 - prizePosition);
    Show(sparks, showResetParticles);
}

void ProgressiveRewardAdContent::ShowState(int stepsAhead) {
    Show(collected, stepsAhead < 0);
    const bool mayOpen = IsMoney() || UIManager::Get()->ActivePageName() != "IngamePage";  // a bag would end the match
    Show(collectButton, stepsAhead == 0 && mayOpen);
    Show(locked, stepsAhead > 0 || (stepsAhead == 0 && !mayOpen));
}

void ProgressiveRewardAdContent::Signal_OnCollectRelease() {
    if (Press()) Owner().GetAbove<UIFreeCashPopup>()->CollectProgressiveReward();
}

void ProgressiveRewardAdContent::Animate(int prizePosition, int positionIdx,
                                         const std::vector<vazizo::item_won>& wonItems) {
    const int stepsAhead = positionIdx + 1 - prizePosition;
    ShowState(stepsAhead);
    if (stepsAhead != -1) return;
    if (IsMoney())
        StartRoutine(CollectMoney());
    else if (!wonItems.empty())
        OpenBag(wonItems);
}

engine::Routine ProgressiveRewardAdContent::CollectMoney() {
    UISound::Play("menu_button_collect");
    ShowAnew(sparks);
    GameManager::CheckUserInfoUpdateDataDelayed();
    UIManager::Get()->Owner().Broadcast("UpdateInterface");
    if (type_ == "cash")
        UICoinsFeedback::Instance()->SpawnCash(3, icon->Owner().Position(), 0.1f);
    else
        UICoinsFeedback::Instance()->SpawnCoins(5, icon->Owner().Position(), 0.1f);
    co_await engine::RealSeconds(0.7);
    Owner().GetAbove<UIFreeCashPopup>()->OnProgressiveRewardCollectAnimationEnded();
}

void ProgressiveRewardAdContent::OpenBag(const std::vector<vazizo::item_won>& wonItems) const {
    *UIShopPopup::SelectedBagCategory = VideoBagOf(type_);
    *UIOpenBagPage::FromVideoAds = true;
    *UIOpenBagPage::prevPage = UIManager::Get()->ActivePageName();
    *UIOpenBagPage::LastVideoAdsBagReward = SpinAndWinBagReward::WithCards(VideoBagOf(type_), wonItems);
    UIOpenBagPage::SetOpenSingleBagMode();
    Owner().GetAbove<UIFreeCashPopup>()->Close();
    // With the shop open, the shop changes the page: it also closes an open bag or a locker-room panel below it.
    if (UIShopScrollerPage* page = shop::FrontPage()) return page->GoToPageFromSection("OpenBagPage");
    GameManager::GoToPage("OpenBagPage");
}
