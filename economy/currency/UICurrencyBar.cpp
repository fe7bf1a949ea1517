#include "economy/currency/UICurrencyBar.h"

#include <algorithm>
#include <cmath>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameUtils.h"
#include "app/LocalizationManager.h"
#include "app/PlayerData.h"
#include "career/skills/UISkillsPanel.h"
#include "core/text/StringUtils.h"
#include "core/TimeManager.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/OfflineBackendService.h"
#include "net/ServerConnection.h"
#include "progression/tutorial/TutorialManager.h"
#include "promotions/game/panels/UIPromoSmallBadgeStateManager.h"
#include "ui/shell/FooterBarBalloonRewards.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UICurrencyBar) {
    FIELDS(tfSoftCurrency, tfHardCurrency, btSoftCurrencyPlus, btHardCurrencyPlus, softCurrencyIcon, hardCurrencyIcon,
           icoDisabledColor, softCurrencyAnim, hardCurrencyAnim);
    type.Method("UpdateInterface", static_cast<void (UICurrencyBar::*)()>(&Self::UpdateInterface));
    FIELDS(btSoftCurrencyAux, btHardCurrencyAux, softCurrencyStarAnim, hardCurrencyStarAnim);
    METHODS(Signal_OnSoftCurrencyPlusRelease, Signal_OnHardCurrencyPlusRelease);
}

// --- Amounts

// False on pages that count up winnings themselves, unless the shop is open: there money is collected and spent.
static bool MayTakeSavedBalances() {
    const UIManager* screens = UIManager::Get();
    const UIRoot* root = UIRoot::Instance();
    if (!*ServerConnection::UseOfflineBackend || !screens) return false;
    return (root && root->ShopScrollerPage.IsActive()) ||
           OfflineCurrencyHelper::CanSynchronizeOnPage(screens->ActivePageName());
}

void UICurrencyBar::UpdateInterface(bool userPrevValue) {
    const PlayerData* player = PlayerData::Instance();
    if (!updateInterfaceEnabled || !player) return;
    if (!userPrevValue && MayTakeSavedBalances()) OfflineBackendService::SynchronizeCurrencyBalances();
    const auto& data = player->userData;
    CountTo(soft_, userPrevValue ? data.prevSoftCurrency : data.softCurrency);
    CountTo(hard_, userPrevValue ? data.prevHardCurrency : data.hardCurrency);
}

void UICurrencyBar::UpdateInterfaceCurrency(bool softCurrency) {
    const PlayerData* player = PlayerData::Instance();
    if (!updateInterfaceEnabled || !player) return;
    softCurrency ? CountTo(soft_, player->userData.softCurrency) : CountTo(hard_, player->userData.hardCurrency);
}

void UICurrencyBar::UpdateCurrencyBar(bool userPrevValue) {
    for (Amount* amount : {&soft_, &hard_}) SetCounting(*amount, false);
    UpdateInterface(userPrevValue);
    for (Amount* amount : {&soft_, &hard_}) SetCounting(*amount, true);
}

static uint64_t Countable(bool isSoft, uint64_t value) {
    return isSoft ? GameUtils::CurrencyTrim(value) : value;
}

void UICurrencyBar::CountTo(Amount& amount, uint64_t value) {
    if (!amount.counts) return Show(amount, value);
    if (amount.shown == value) return Finish(amount, value);  // stops a count to another amount that has just begun
    uint64_t way = Countable(amount.isSoft, std::max(amount.shown, value)) -
                   Countable(amount.isSoft, std::min(amount.shown, value));
    bool isShort = way <= (amount.isSoft ? 100 : 19);
    amount.seconds = isShort ? 0.75f : way <= 100 ? 1.0f : 1.5f;
    amount.start = TimeManager::time();
    amount.from = amount.shown;
    amount.to = value;
    if (value > amount.shown) Bounce(amount, true);
}

void UICurrencyBar::OnFrame() {
    if (softCurrencyIcon) *COINS_POS = softCurrencyIcon->Owner().Position();
    if (hardCurrencyIcon) *CASH_POS = hardCurrencyIcon->Owner().Position();
    Count(soft_);
    Count(hard_);
}

void UICurrencyBar::Count(Amount& amount) {
    if (!amount.counts || amount.start < 0) return;
    double part = (TimeManager::time() - amount.start) / amount.seconds;
    if (part >= 1) return Finish(amount, amount.to);
    double from = static_cast<double>(Countable(amount.isSoft, amount.from));
    double to = static_cast<double>(Countable(amount.isSoft, amount.to));
    Show(amount, static_cast<uint64_t>(std::ceil(from + part * (to - from))));
}

// Coins above the limit are shown as the limit and a "+".
void UICurrencyBar::Show(Amount& amount, uint64_t value) {
    amount.shown = value;
    bool isOver = amount.isSoft && GameUtils::IsCurrencyOver(value);
    std::string text = Vosk::Core::StringUtils::FormatGroupSeparator(isOver ? GameUtils::kMostCurrency : value);
    engine::Text* shown = amount.isSoft ? tfSoftCurrency : tfHardCurrency;
    if (shown) shown->SetText(isOver ? text + "+" : text);
}

void UICurrencyBar::OnCreate() {
    LocalizationManager::LanguageChanged->Add(this, &UICurrencyBar::OnLanguageChanged);
}

void UICurrencyBar::OnLanguageChanged() {  // the new one may group digits in another way
    for (Amount* amount : {&soft_, &hard_}) Show(*amount, amount->shown);
}

void UICurrencyBar::SetCounting(Amount& amount, bool enabled) {
    amount.counts = enabled;
    if (!enabled && amount.start >= 0) Finish(amount, amount.to);
}

void UICurrencyBar::Finish(Amount& amount, uint64_t value) {
    if (std::exchange(amount.start, -1) >= 0) Bounce(amount, false);
    Show(amount, value);
}

void UICurrencyBar::Bounce(const Amount& amount, bool on) {
    engine::Animator* motion = amount.isSoft ? softCurrencyAnim : hardCurrencyAnim;
    if (!motion) return;
    if (on) motion->Play("currencybar_onadd_enter", 0, 0);
    motion->SetBool("bouncing", on);
}

// --- Buttons to the shop

void UICurrencyBar::OnEnable() {
    if (hardCurrencyStarAnim) hardCurrencyStarAnim->Owner().SetActive(false);
    if (softCurrencyStarAnim) GameUtils::Reset(*softCurrencyStarAnim);
}

void UICurrencyBar::SwitchPlus(const Amount& amount, bool on) const {
    if (engine::SceneObject* plus = amount.isSoft ? btSoftCurrencyPlus : btHardCurrencyPlus) plus->SetActive(on);
    if (engine::Button* aux = amount.isSoft ? btSoftCurrencyAux : btHardCurrencyAux) aux->interactable = on;
    if (engine::UIImage* icon = amount.isSoft ? softCurrencyIcon : hardCurrencyIcon)
        icon->SetColor(on ? engine::Color::White() : icoDisabledColor);
    if (engine::ClipPlayer* sparkle = amount.isSoft ? softCurrencyStarAnim : hardCurrencyStarAnim) {
        if (on) GameUtils::Reset(*sparkle);
        sparkle->Owner().SetActive(on);
    }
}

static bool IsSkillBeingUpgraded() {
    const UIRoot* root = UIRoot::Instance();
    return root && root->skillsPanel.IsActive() && root->skillsPanel.Object()->Get<UISkillsPanel>()->upgradingStat;
}

void UICurrencyBar::Signal_OnSoftCurrencyPlusRelease() {
    GoToShop("Coins", "OnSoftCurrencyPlusRelease");
}

void UICurrencyBar::Signal_OnHardCurrencyPlusRelease() {
    GoToShop("Cash", "OnHardCurrencyPlusRelease");
}

void UICurrencyBar::GoToShop(const char* section, const char* message) {
    const TutorialManager* tutorials = TutorialManager::Get();
    if (!UIRoot::InputsEnabled() || !UIRoot::IsInputValid()) return;
    if (IsSkillBeingUpgraded()) return;
    if (tutorials && tutorials->IsTimedBagTutorialBlockingMainMenu()) return;
    UISound::Click();
    UIManager* manager = UIManager::Get();
    auto* shop = manager->FrontPopup() ? manager->FrontPopup()->Get<UIShopScrollerPage>() : nullptr;
    if (shop) return shop->ScrollTo(section);
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnCurrencyButtonSendingToShop();
    *UIShopScrollerPage::areaToBeShownAtStartup = section;
    *UIShopScrollerPage::shopOpenedFromFooter = false;
    manager->PushPopup("ShopScrollerPage");
    if (auto* badges = UIPromoSmallBadgeStateManager::Instance(); badges && badges->BadgeRewards)
        badges->BadgeRewards->HideExclamationPoint();
    if (UIPopup* popup = manager->FrontPopup()) popup->Owner().Send(message);
}
