#include "economy/rewards/UIAcquisitionFeedbackPopup.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/HeldMoney.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/text/StringUtils.h"
#include "economy/bags/BagData.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/currency/UICoinsFeedback.h"
#include "economy/timedbags/TimedBagData.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "progression/minigames/LuckyShotManager.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UIAcquisitionFeedbackPopup, UIRewardPanel) {
    FIELDS(tfPurchaseCompleted, tfAward, tfPurchase, tfContinue, continueBtn, bgTop, bgInner, stroke, btContinue,
           innerBgColor, strokeBgColor, amountTextColor, btContinueSprite);
    METHODS(Signal_OnContinueRelease, OnForcedRemove);
}

void UIAcquisitionFeedbackPopup::Setup(const std::string& title, const std::string& descr, int productIdx, bool isBag) {
    *prize_ = {
        .title = title, .descr = descr, .isBag = isBag, .productIdx = productIdx, .forLuckyShot = prize_->forLuckyShot};
}

void UIAcquisitionFeedbackPopup::Setup(const std::string& title, const std::string& descr, int amount, bool isGold,
                                       int productIdx, bool updateWallet, bool forLuckyShot) {
    *prize_ = {.title = title,
               .descr = descr,
               .isSoftOrHardCurrency = true,
               .isHardCurrency = isGold,
               .amount = amount,
               .productIdx = productIdx,
               .updateWallet = updateWallet ? std::make_shared<HeldMoney>(isGold, amount) : nullptr,
               .forLuckyShot = forLuckyShot};
}

void UIAcquisitionFeedbackPopup::Setup(const std::string& title, const std::string& descr,
                                       std::shared_ptr<HeldMoney> money, int productIdx) {
    Setup(title, descr, money->Amount(), money->IsCash(), productIdx, false, false);
    prize_->updateWallet = std::move(money);
}

void UIAcquisitionFeedbackPopup::SetCustomExtra(const std::string& amountDesc, Picture sprite) {
    prize_->customAmount = amountDesc;
    prize_->customSprite = std::move(sprite);
}

int UIAcquisitionFeedbackPopup::Pile() {
    if (!prize_->forLuckyShot) return prize_->productIdx;
    const UIData& data = *UIData::Get();
    const int piles =
        static_cast<int>((prize_->isHardCurrency ? data.hardCurrencyIconGos : data.softCurrencyIconGos).size());
    return piles - prize_->productIdx + (prize_->isHardCurrency ? 0 : 1);
}

BagCategory UIAcquisitionFeedbackPopup::CategoryOfBag() {
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    if (auto bag = configuration.GetBagInfo(prize_->productIdx)) return bag->category;
    auto timedBag = configuration.GetTimedBagInfo(prize_->productIdx);
    return timedBag ? timedBag->Category : BagCategory::common;
}

void UIAcquisitionFeedbackPopup::OnShow() {
    Prize& prize = *prize_;
    tfPurchaseCompleted->SetText(prize.title);
    tfAward->SetText(prize.descr);
    SetCustomColors(btContinueSprite, squaredBgColor, innerBgColor, strokeBgColor, amountTextColor);

    if (prize.isSoftOrHardCurrency) {
        ShowMoney(prize.isHardCurrency, Pile());
        tfPurchase->SetText(
            MoneyText(Vosk::Core::StringUtils::FormatGroupSeparator(prize.amount), prize.isHardCurrency));
    } else if (prize.isBag) {
        prize.currentBagCategory = CategoryOfBag();
        ShowGoods(UIData::Get()->GetBagSprite(*prize.currentBagCategory));
        tfPurchase->SetText("x1");
    } else {
        ShowGoods(prize.customSprite);
        tfPurchase->SetText(prize.customAmount);
    }

    tfContinue->SetText(Translate("menu_collect"));
    Show(continueBtn, true);
    UISound::Play("menu_congratulation_panel");
    GameAudioManager::Instance()->PlaySound("menu_panel", 0.5f);
    Enter();
}

void UIAcquisitionFeedbackPopup::SetCustomColors(const Picture& btSprite, const Color& bgColor, const Color& innerColor,
                                                 const Color& strokeColor, const Color& amountColor) {
    btContinue->SetSprite(btSprite);
    bgSquaredImage->SetColor(bgColor);
    bgTop->SetColor(innerColor);
    bgInner->SetColor(innerColor);
    stroke->SetColor(strokeColor);
    tfPurchase->SetColor(amountColor);
}

void UIAcquisitionFeedbackPopup::Signal_OnContinueRelease() {
    if (entering || !Press(Gate::None, "menu_button_collect")) return;
    VazizoAnalyticsEvents* analytics = VazizoAnalyticsEvents::Instance();
    const bool isFreeCoins = analytics && !prize_->forLuckyShot && prize_->title == Translate("freecoins_reward_title");
    if (isFreeCoins) analytics->OnUIFreeCoinsCollectClick(prize_->amount);

    PlayCollectFx();
    Show(continueBtn, false);
    CloseAfter(isFreeCoins ? 1.3f : 1.4f);
    SendFlyers();
    Pay();
    EndPurchase();
}

// The picture's name tells how many fly: "icon_cash_04".
void UIAcquisitionFeedbackPopup::SendFlyers() const {
    UIImage* picture = MoneyPicture();
    if (!picture) return;
    UICoinsFeedback& flyers = *UICoinsFeedback::Instance();
    flyers.CollectedColor(picture);

    const std::string& name = picture->GetSprite()->Name();
    const std::vector<std::string> words = Split(name, '_');
    int count = 0;
    if (words.size() < 3 || !Parse(words[2], count)) return;
    if (name.find(prize_->isHardCurrency ? "cash" : "coins") == std::string::npos) return;
    if (prize_->isHardCurrency)
        flyers.SpawnCash(count, iconProduct->Owner().Position(), 0.1f);
    else
        flyers.SpawnCoins(count + 2, iconProduct->Owner().Position(), 0.1f);
}

void UIAcquisitionFeedbackPopup::Pay() {
    AddToWallet(prize_->updateWallet);
}

void UIAcquisitionFeedbackPopup::OnLeft() {
    // The callback may show the next prize in this same panel.
    const bool isBag = prize_->isBag;
    const BagCategory category = CategoryOfBag();
    UIRoot::Instance()->RemoveAcquisitionFeedback();
    RunExtraCallback();

    if (isBag && category <= BagCategory::vip)
        UIOpenBagPage::SetOpenMultipleBagMode(OpenBagSetupData(OpeningFlowCriteria::AllBags, false, {category}));
    if (LuckyShotManager* luckyShot = LuckyShotManager::Running()) return luckyShot->OnPrizesCollected(isBag, category);
    if (!isBag) return;
    if (UIManager::Get()->ActivePageName() == "WCLProgressPage") *UIOpenBagPage::FromCupRewardPage = true;
    GoToBagPage();
}
