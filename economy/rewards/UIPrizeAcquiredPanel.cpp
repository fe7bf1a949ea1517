#include "economy/rewards/UIPrizeAcquiredPanel.h"

#include "app/HeldMoney.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "career/map/Career3DManager.h"
#include "core/text/StringUtils.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/currency/UICoinsFeedback.h"
#include "economy/shop/UIShopPopup.h"
#include "engine/base/Log.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UIPrizeAcquiredPanel, UIRewardPanel) {
    FIELDS(tfPurchaseCompleted, tfAward, tfPurchase, tfContinue, tfOpenNowLabel, tfSmallContinueButtonLabel, btContinue,
           btOpenNow, btContinueSmall);
    METHODS(Signal_OnContinueRelease, Signal_OnOpenNowRelease, OnForcedRemove);
}

UIPrizeAcquiredPanel::PrizeEnum UIPrizeAcquiredPanel::PrizeEnumFromString(std::string_view prizeId) {
    if (prizeId == "gold") return PrizeEnum::Bucks;
    if (prizeId == "bag_common") return PrizeEnum::Bag_Common;
    if (prizeId == "bag_premium") return PrizeEnum::Bag_Premium;
    if (prizeId == "bag_vip") return PrizeEnum::Bag_Vip;
    return PrizeEnum::Coins;
}

void UIPrizeAcquiredPanel::Setup(const std::string& title, const std::string& descr, const std::string& prizeId,
                                 int amount, bool isCareerReward) {
    const PrizeEnum kind = PrizeEnumFromString(prizeId);
    const bool isKnown = kind != PrizeEnum::Coins || prizeId.empty() || prizeId == "cash";
    if (!isKnown) Log::Warning(Str("there is no prize '", prizeId, "'"));
    *prize_ = {title, descr, kind, amount};
    if (isKnown && IsMoney())
        prize_->updateWallet = isCareerReward ? CareerManager::Instance()->TakePrizeMoney()
                                              : std::make_shared<HeldMoney>(IsCash(), amount);
}

BagCategory UIPrizeAcquiredPanel::CategoryOfBag() {
    return prize_->prizeEnum == PrizeEnum::Bag_Vip       ? BagCategory::vip
           : prize_->prizeEnum == PrizeEnum::Bag_Premium ? BagCategory::premium
                                                         : BagCategory::common;
}

void UIPrizeAcquiredPanel::OnShow() {
    tfPurchaseCompleted->SetText(prize_->title);
    tfAward->SetText(prize_->descr);
    const std::string amount = Vosk::Core::StringUtils::FormatGroupSeparator(prize_->amount);
    if (IsMoney())
        ShowMoney(IsCash(), 3);
    else
        ShowGoods(UIData::Get()->GetBagSprite(CategoryOfBag()));
    tfPurchase->SetText(IsMoney() ? MoneyText(amount, IsCash()) : "X " + amount);

    tfOpenNowLabel->SetText(Translate("timed_bag_opennow"));
    for (Text* label : {tfContinue, tfSmallContinueButtonLabel}) label->SetText(Translate("menu_collect"));
    Show(btContinue, IsMoney());
    Show(btContinueSmall, !IsMoney());
    Show(btOpenNow, !IsMoney());
    UISound::Panel();
    UISound::Play("menu_congratulation_panel");
    Enter();
}

void UIPrizeAcquiredPanel::HideButtons() const {
    for (SceneObject* button : {btContinue, btOpenNow, btContinueSmall}) Show(button, false);
}

void UIPrizeAcquiredPanel::Signal_OnContinueRelease() {
    if (!Press(Gate::None, "menu_button_collect")) return;
    PlayCollectFx();
    HideButtons();
    CloseAfter(1.4f);
    if (IsMoney()) {
        CurrencyBarManager::Get()->SetUpdateInterfaceEnabled(true);
        AddToWallet(prize_->updateWallet);
        UICoinsFeedback& flyers = *UICoinsFeedback::Instance();
        if (IsCash())
            flyers.SpawnCash(6, iconProduct->Owner().Position(), 0.1f);
        else
            flyers.SpawnCoins(6, iconProduct->Owner().Position(), 0.1f);
        flyers.CollectedColor(MoneyPicture());
    }
    EndPurchase();
}

void UIPrizeAcquiredPanel::Signal_OnOpenNowRelease() {
    if (!Press(Gate::None, "menu_button_collect")) return;
    HideButtons();
    CloseAfter(0.1f);
    if (!IsMoney()) *UIShopPopup::SelectedBagCategory = CategoryOfBag();
    *UIOpenBagPage::isInCareer = true;
    UIOpenBagPage::SetOpenSingleBagMode();
    UIManager::Get()->GoToPage("OpenBagPage");
}

void UIPrizeAcquiredPanel::OnForcedRemove() {
    AddToWallet(prize_->updateWallet);
    EndPurchase();
}

void UIPrizeAcquiredPanel::OnLeft() {
    RunExtraCallback();
    UIRoot::Instance()->RemovePrizeAcquiredPanel();
}

void UIPrizeAcquiredPanel::OnHide() {
    if (Career3DManager* map = Career3DManager::Instance()) map->OnLinkPrizePopupClosed();
}
