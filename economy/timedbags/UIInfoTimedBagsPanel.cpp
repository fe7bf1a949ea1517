#include "economy/timedbags/UIInfoTimedBagsPanel.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/PlayerData.h"
#include "app/state/AppStateManager.h"
#include "app/Translate.h"
#include "core/text/StringUtils.h"
#include "core/TimeManager.h"
#include "economy/timedbags/TimedBagData.h"
#include "economy/timedbags/TimedBagManager.h"
#include "economy/timedbags/UITimedBagItem.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/draw/Material.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/UIImage.h"
#include "net/ServerConnection.h"
#include "progression/tutorial/TutorialManager.h"
#include "screens/match/results/UIRewardPage.h"
#include "screens/menu/main/MenuActions.h"
#include "services/ads/ZazivoDuradAri.h"
#include "ui/effects/ImagesDispatcher.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/text/RtlTextEx.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;
using Vosk::Core::StringUtils;

DESCRIBE(UIInfoTimedBagsPanel, UIWindow) {
    FIELDS(windowTransform, headerTransform, contentTransform, firstRowTransform, secondRowTransform, thirdRowTransform,
           footerTransform);
    FIELDS(tfTitle, tfTitleDesc, tfCoinsDesc, tfCoinsDescText, tfCardsDesc, tfCashDesc, tfCashDescText, tfBagDesc,
           tfOpenBtnLabel, tfOpenBtnValue, tfUnlockBtnLabel, tfUnlockTimerDesc, tfUnlockTimer, tfUnlockAlert,
           tfAdCollect, tfAdDescription);
    FIELDS(imgBagIcon, coinsIcon, cardsIcon, cashIcon, bagParticles, btPayToOpen, btUnlock, btOpen, btAdOpen,
           btAdOpenAnimator, uiAdGlowAnimator, ArrowPosition, GrayScaleMatsImages);
    PROPERTIES(GrayScaleAmount);
    type.Method("OnShow",
                static_cast<void (Self::*)(const std::shared_ptr<TimedBag>&, UITimedBagItem*)>(&Self::OnShow));
    METHODS(Signal_OnUnlockRelease, Signal_OnPayToOpenFullPriceRelease, Signal_OnOpenRelease, Signal_OnOkRelease,
            OnVideoAdButtonClick, TimedBagAdSuccess, TimedBagAdFail, OnClosePanel);
}

namespace {

struct TimedBagLook {
    Color text, outline;
    float secondsPerSparkle;  // 0: none
    const char* chances[4];   // of a better card, by league
};

const TimedBagLook* TimedBagLookOf(BagCategory category) {
    static const TimedBagLook looks[] = {
        {{1, 1, 1, 1}, {0.047f, 0.44f, 0.63f, 1}, 0, {"chance", "very_small", "small", "chance"}},
        {{1, 1, 1, 1}, {0.64f, 0.074f, 0.074f, 1}, 0.4f, {"very_small", "small", "chance", "good"}},
        {{0.965f, 0.95f, 0, 1}, {0, 0, 0, 1}, 0.2f, {"small", "chance", "good", "very_good"}}};
    if (category < BagCategory::timedCommon || category > BagCategory::timedVip) return nullptr;
    return &looks[static_cast<int>(category) - static_cast<int>(BagCategory::timedCommon)];
}

}  // namespace

// ---- Contents

void UIInfoTimedBagsPanel::OnShow(const std::shared_ptr<TimedBag>& bagSlot, UITimedBagItem* timeBagItem) {
    currentTimedBag_ = bagSlot;
    bagItem_ = timeBagItem;
    lastCheckTime_ = TimeManager::time();
    ShowTitle();
    ShowContents();
    FitWindow();
    ShowWaysToOpen();
    if (bagSlot->state != TimedBagState::ready)
        AppStateManager::Report(StateManagement::State::MainPage,
                                btUnlock->Owner().IsActiveSelf() ? "CanUnlockBag" : "CanOpenBag");
    SetupVideoButton();
    for (int slot = 0; const auto& arrow : ArrowPosition) arrow->SetActive(slot++ == bagSlot->slotId);
    UISound::Panel();
    Enter();
}

void UIInfoTimedBagsPanel::ShowTitle() {
    const TimedBagData& data = *currentTimedBag_->data;
    tfTitle->SetText(Translate("timed_bag_" + Lower(NameOf(data.Category))));
    tfTitleDesc->SetText(Str(Translate("timed_bags_find_in_tier"), " ", data.TierId));
    imgBagIcon->SetSprite(UIData::Get()->GetBagSprite(data.Category));

    const TimedBagLook* look = TimedBagLookOf(data.Category);
    Show(bagParticles, !look || look->secondsPerSparkle > 0);
    if (!look) return;
    if (look->secondsPerSparkle > 0) bagParticles->emissionFrequency = look->secondsPerSparkle;
    tfTitle->SetColor(look->text);
    tfTitle->SetOutlineColor(look->outline);
}

void UIInfoTimedBagsPanel::ShowContents() {
    const TimedBagData& data = *currentTimedBag_->data;
    const std::string mostCoins = data.coinsPrizeDesc.substr(data.coinsPrizeDesc.rfind('-') + 1);
    int coins;
    tfCoinsDesc->SetText(Parse(mostCoins, coins) ? StringUtils::FormatGroupSeparator(coins) : mostCoins);
    tfCardsDesc->SetText(data.cardsPrizeDesc);
    tfCashDesc->SetText(data.cashPrizeDesc);
    for (RtlTextEx* upTo : {tfCoinsDescText, tfCashDescText}) upTo->SetText(Translate("timed_bag_premium_up_to") + " ");
    Show(secondRowTransform, data.ItemNumber > 3);

    Show(thirdRowTransform, data.canGetPremium);
    Show(tfBagDesc, data.canGetPremium);
    const char* key = data.canGetVip ? "timed_bag_premium_vip_desc" : "timed_bag_premium_desc";
    const TimedBagLook* look = TimedBagLookOf(data.Category);
    const int league = data.TierId >= 1 && data.TierId <= 3 ? data.TierId - 1 : 3;
    tfBagDesc->SetText(look ? Translate(key, Translate(Str("timed_bags_probability_", look->chances[league]))) : "");
}

void UIInfoTimedBagsPanel::FitWindow() {
    float rows = 40;
    for (const RectTransform* row : {firstRowTransform, secondRowTransform, thirdRowTransform})
        if (row->Owner().IsActiveSelf()) rows += row->Height();
    contentTransform->SetHeight(rows);
    windowTransform->SetHeight(headerTransform->Height() + rows + footerTransform->Height());
    contentTransform->SetAnchoredY((footerTransform->Height() - headerTransform->Height()) / 2);
}

bool UIInfoTimedBagsPanel::IsUnlocking() const {
    return currentTimedBag_->state == TimedBagState::waiting &&
           currentTimedBag_ == TimedBagManager::Get()->getCurrentOpeningBag();
}

int UIInfoTimedBagsPanel::Price() const {
    return IsUnlocking() ? TimedBagManager::Get()->CurrentOpeningPrice() : currentTimedBag_->data->MaxPriceToOpen();
}

void UIInfoTimedBagsPanel::ShowWaysToOpen() {
    TimedBagManager& bags = *TimedBagManager::Get();
    const bool isReady = currentTimedBag_->state == TimedBagState::ready;
    const bool canStart = currentTimedBag_->state == TimedBagState::collected && !bags.IsThereBagOpening();
    const bool costs = !isReady && !canStart;
    Show(btOpen, isReady);
    Show(btUnlock, canStart);
    Show(btPayToOpen, costs);
    if (isReady) Show(btAdOpen, false);
    tfUnlockBtnLabel->SetText(Translate("timed_bag_unlock"));
    tfOpenBtnLabel->SetText(Translate("timed_bag_opennow"));
    ShowNumber(tfOpenBtnValue, Price());

    Show(tfUnlockTimer, IsUnlocking());
    Show(tfUnlockTimerDesc, IsUnlocking());
    Show(tfUnlockAlert, costs && !IsUnlocking());
    constexpr float kAboveAnotherLine = 70, kAlone = 48;
    tfTitleDesc->OwnRect().SetAnchoredY(costs ? kAboveAnotherLine : kAlone);
    tfUnlockTimer->SetText(UIRoot::SecondsToTimeString(bags.CurrentBagTimer()));
    tfUnlockTimerDesc->SetText(Translate("timed_bag_unlocking_timer"));
    tfUnlockTimerDesc->SetColor(Color::White());
    tfUnlockAlert->SetText(Translate("timed_bag_info_descr"));
}

void UIInfoTimedBagsPanel::OnFrame() {
    if (!currentTimedBag_ || exiting) return;
    if (TimeManager::time() - lastCheckTime_ > 0.5f) {
        UpdateVideoButton();
        lastCheckTime_ = TimeManager::time();
    }
    if (UIRoot::SecondsToTimeString(TimedBagManager::Get()->CurrentBagTimer()) == tfUnlockTimer->GetText()) return;

    const TutorialManager* tutorial = TutorialManager::Get();
    if (currentTimedBag_->state == TimedBagState::ready && tutorial &&
        tutorial->IsInState(TutorialStates::OpenTimedBagsTutorial))
        Signal_OnCloseRelease();
    else
        ShowWaysToOpen();
}

// ---- The video button

void UIInfoTimedBagsPanel::SetupVideoButton() {
    const ZazivoDuradAri* ads = ZazivoDuradAri::Instance();
    const bool shown = ads && ads->ShouldShowVideoButtonForBag() && currentTimedBag_->state != TimedBagState::ready &&
                       currentTimedBag_->data->Category == BagCategory::timedCommon;
    Show(btAdOpen, shown);
    if (!shown) return;
    const bool isReady = ads->IsVideoAdReadyForBag();
    EnableVideoButton(isReady, isReady ? "Idle" : "Disabled");
    tfAdCollect->SetText(Translate("timed_bag_opennow"));
    ShowVideoCooldown(ads->VideoAdForBagCooldown());
}

void UIInfoTimedBagsPanel::UpdateVideoButton() {
    const ZazivoDuradAri* ads = ZazivoDuradAri::Instance();
    if (!ads || !btAdOpen->Owner().IsActive()) return;
    if (const float cooldown = ads->VideoAdForBagCooldown(); cooldown > 0) ShowVideoCooldown(cooldown);
    const bool isReady = ads->IsVideoAdReadyForBag();
    if (isReady == btAdOpen->interactable) return;
    EnableVideoButton(isReady, isReady ? "Enabling" : "Disabling");
    if (isReady) ShowVideoCooldown(0);
}

void UIInfoTimedBagsPanel::EnableVideoButton(bool enabled, const char* motion) {
    btAdOpen->interactable = enabled;
    btAdOpenAnimator->Play(motion);
    SetGreyscaleLevel(enabled ? 0 : 1);
}

void UIInfoTimedBagsPanel::ShowVideoCooldown(float seconds) {
    Show(uiAdGlowAnimator, seconds <= 0);
    tfAdDescription->SetText(seconds > 0 ? UIRoot::SecondsToTimeString(seconds) : Translate("spin_free_button"));
}

void UIInfoTimedBagsPanel::SetGreyscaleLevel(float amount) {
    grayScaleAmount_ = amount;
    for (const auto& image : GrayScaleMatsImages) image->OwnMaterial()->Set("_EffectAmount", amount);
}

bool UIInfoTimedBagsPanel::OffersVideo() const {
    return btAdOpen->Owner().IsActive() && btAdOpen->interactable;
}

void UIInfoTimedBagsPanel::OnVideoAdButtonClick() {
    if (Press(Gate::None, "menu_button_collect"))
        ZazivoDuradAri::Instance()->RequestVideoAds(ZazivoDuradAri::openTimedBagPlacement);
}

void UIInfoTimedBagsPanel::TimedBagAdSuccess() {
    TimedBagManager::Get()->currentSelectedBag = currentTimedBag_;
    if (IsUnlocking())
        TimedBagManager::Get()->stopTimer();
    else if (currentTimedBag_->state != TimedBagState::ready)
        currentTimedBag_->setState(TimedBagState::ready);
    Signal_OnOpenRelease();
}

// ---- Buttons

void UIInfoTimedBagsPanel::Signal_OnUnlockRelease() {
    TimedBagManager& bags = *TimedBagManager::Get();
    if (bags.IsThereBagOpening() || !Press(Gate::None)) return;
    AppStateManager::Report(StateManagement::State::MainPage);
    UISound::Play("menu_bag_unlock");
    if (const auto& results = UIRoot::Instance()->RewardPage; results.IsActive()) results->ToggleLoading(true);

    bags.SendStartTimedBag(currentTimedBag_);
    bags.currentOpeningBagItem = bagItem_;
    currentTimedBag_->setState(TimedBagState::waiting);  // the answer confirms it, or takes it back
    if (bagItem_) bagItem_->SetupStatus(false, false);

    TutorialManager* tutorial = TutorialManager::Get();
    if (tutorial && tutorial->IsInState(TutorialStates::TimedBagsTutorial) && tutorial->IsInStep(2)) tutorial->Step();
    Close();
}

void UIInfoTimedBagsPanel::Signal_OnPayToOpenFullPriceRelease() {
    if (!Press(Gate::None)) return;
    VazizoAnalyticsEvents* analytics = VazizoAnalyticsEvents::Instance();
    if (PlayerData::Instance()->CanAfford(CurrencyType::HardCurrency, Price())) {
        const TutorialManager* tutorial = TutorialManager::Get();
        if (analytics && tutorial && tutorial->IsInState(TutorialStates::OpenTimedBagsTutorial) &&
            tutorial->IsInStep(0))
            analytics->OnTutorialTimedBagPayToOpen();
        TimedBagManager::Get()->currentSelectedBag = currentTimedBag_;
        ServerConnection::Instance()->SendOpenWaitingTimedBag(currentTimedBag_->slotId + 1);
    } else {
        menus::OpenShop(false, "Cash");
        if (analytics && OffersVideo())
            analytics->OnVideoAdsSuggestionUserPurchase(ZazivoDuradAri::openTimedBagPlacement);
    }
    OnLeft();
}

void UIInfoTimedBagsPanel::Signal_OnOpenRelease() {
    UISound::Click();
    TimedBagManager::Get()->currentSelectedBag = currentTimedBag_;
    TimedBagManager::Get()->openBag();
    OnLeft();
}

void UIInfoTimedBagsPanel::Signal_OnCloseRelease() {
    if (!Press(Gate::None)) return;
    Close();
    if (VazizoAnalyticsEvents* analytics = VazizoAnalyticsEvents::Instance(); analytics && OffersVideo())
        analytics->OnVideoAdsSuggestionClosed(ZazivoDuradAri::openTimedBagPlacement);
    AppStateManager::Report(StateManagement::State::MainPage, "");
}

void UIInfoTimedBagsPanel::OnLeft() {
    UIRoot::Instance()->RemoveInfoTimedBagPanel();
}
