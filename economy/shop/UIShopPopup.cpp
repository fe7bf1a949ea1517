#include "economy/shop/UIShopPopup.h"

#include <utility>

#include "app/GameManager.h"
#include "app/Translate.h"
#include "career/skills/UISkillsPanel.h"
#include "core/TimeManager.h"
#include "economy/shop/cards/UIShopPackItem.h"
#include "economy/shop/ShopHelpers.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Text.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "net/ServerConnection.h"
#include "promotions/game/packs/PromoManager.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "screens/menu/main/MenuActions.h"
#include "screens/menu/rewards/UIFreeCashButton.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"
#include "ui/widgets/ButtonStateSwapper.h"

using namespace engine;

DESCRIBE(UIShopPopup, UIWindow) {
    FIELDS(currencyBarPlaceholder, MenuSection, CurrenciesSection, BagsSection, BallsSection, PromoGo, btInfoBall,
           tfTitle, tfCashBtnLabel, tfGoldBtnLabel, tfBallsBtnLabel, tfBagsBtnLabel, tfPromoBtnLabel, btFreeCashButton,
           cashGoldItemPrefab);
    FIELDS(bagStandardDiscountRoot, bagPremiumDiscountRoot, bagVipDiscountRoot, btStandardBalls, btPremiumBalls,
           btCountryBalls, btOwnedBalls, ballItemPrefab, loadingFillScroller);
    METHODS(Signal_OnBackRelease, Signal_OnHardCurrencyRelease, Signal_OnSoftCurrencyRelease, Signal_OnBagsRelease,
            Signal_OnPromotionsRelease, Signal_OnFreeCoinsRelease, Signal_OnBallsRelease, OnSoftCurrencyPlusRelease,
            OnHardCurrencyPlusRelease, UpdateOnPromoPurchase, OnUpdatePromo, OnUpdateUiForJuskPromo,
            GoToBallSectionFromCustomizePage);
    METHODS(Signal_OnStandardBagRelease, Signal_OnPremiumBagRelease, Signal_OnVipBagRelease,
            Signal_OnTabStandardBallsRelease, Signal_OnTabPremiumBallsRelease, Signal_OnTabCountryBallsRelease,
            Signal_OnTabOwnedBallsRelease, Signal_OnBallsInfoRelease, Signal_OnActualItemChanged);
}

namespace {

using ShopState = UIShopPopup::State;
constexpr ShopState kShopSections[] = {ShopState::MenuPage, ShopState::HardCurrency, ShopState::Bags, ShopState::Balls};

struct ShopStateWords {
    const char* title;
    std::string_view event;  // its part in the names of promotion events
};

const ShopStateWords& WordsOf(ShopState state) {
    static constexpr ShopStateWords words[] = {{"", ""},
                                               {"shop_title", ""},
                                               {"menu_cash", "CASH"},
                                               {"menu_coins", "GOLD"},
                                               {"shop_bags", "BAGS"},
                                               {"shop_balls", "BALLS"}};
    return words[static_cast<int>(state)];
}

bool SellsMoney(ShopState state) {
    return state == ShopState::HardCurrency || state == ShopState::SoftCurrency;
}

std::string SectionClip(ShopState state, std::string_view way) {
    return Str(state == ShopState::MenuPage ? "shop_menusection_" : "shop_section_", way);
}

}  // namespace

// --- Showing and hiding

void UIShopPopup::OnShow() {
    *buyingObject = false;
    ServerConnection::Instance()->keepReconnectionOnShop = true;
    if (btFreeCashButton) {
        btFreeCashButton->Setup(&Owner());
        btFreeCashButton->button->interactable = menus::IsOnline();
        Show(btFreeCashButton, false);
    }
    if (cashGoldItems_.empty()) Initialize();
    ShowTexts();
    Show(loadingFillScroller, false);
    beforePlusButton_.reset();
    showDirectlySection_ = *fromCustomizeBall || *fromCustomizeBag || *gotoSoftCurrency || *gotoHardCurrency ||
                           *gotoBalls || *gotoBags || *fromMinigamesMenu;
    for (State state : kShopSections) {
        SectionOf(state)->Get<ClipPlayer>()->Stop();
        SectionOf(state)->SetActive(false);
    }
    RaisePromotionEvent(VazizoPromoEventIds::EVENT_GENERIC_ENTER_SHOP);
    GoToState(FirstState(), true);

    startRemoveMsgSent_ = false;
    if (!*NoEnterAnim) UISound::Panel();
    *NoEnterAnim ? EnterAtOnce() : Enter();
    TellPage("OnShopPopupAppearing");  // the page hides its currency bar
    CurrencyBarManager::Get()->ShowCurrencyBar(currencyBarPlaceholder, true).SetButtonActiveForBoth(menus::IsOnline());
}

void UIShopPopup::Initialize() {
    for (int i = 0; i < howManyCurrencyItems; ++i) {
        SceneObject& placeholder = *CurrenciesSection->Child(i);
        SceneObject& item = *World::Clone(cashGoldItemPrefab->Owner(), CurrenciesSection);
        item.SetLocalPosition(placeholder.LocalPosition());
        item.SetLocalRotation(placeholder.LocalRotation());
        item.SetLocalScale(placeholder.LocalScale());
        placeholder.SetActive(false);
        cashGoldItems_.push_back(item.Get<UIShopCashGoldItem>());
    }
    InitBagSection();
    InitBallSection();
    for (State state : kShopSections) {
        const ClipPlayer& player = *SectionOf(state)->Get<ClipPlayer>();
        player.Find(SectionClip(state, "enter"))->speed = 3;
        player.Find(SectionClip(state, "exit"))->speed = 4;
    }
}

void UIShopPopup::ShowTexts() const {
    ShowText(tfCashBtnLabel, Translate("shop_bt_cash"));
    ShowText(tfGoldBtnLabel, Translate("shop_bt_gold"));
    ShowText(tfBallsBtnLabel, Translate("shop_bt_balls"));
    ShowText(tfBagsBtnLabel, Translate("shop_bt_bags"));
    ShowText(tfPromoBtnLabel, Translate("shop_bt_promo"));
    ShowBagTexts();
    ShowBallTexts();
}

UIShopPopup::State UIShopPopup::FirstState() {
    if (*fromCustomizeBall || *gotoBalls) return State::Balls;
    if (*gotoBags || *fromCustomizeBag || *fromOpenBag || *fromMinigamesMenu) return State::Bags;
    return *gotoHardCurrency ? State::HardCurrency : *gotoSoftCurrency ? State::SoftCurrency : State::MenuPage;
}

void UIShopPopup::ClosePopupInternal() {
    if (!Close()) return;
    TellPage(*FromTimedBagPanel ? "OnChangingPanelOnPage" : "OnStartRemoveShopPopup");
    startRemoveMsgSent_ = true;
    UISound::Panel();
}

void UIShopPopup::OnLeft() {
    RaisePromotionEvent(VazizoPromoEventIds::EVENT_GENERIC_LEAVE_SHOP);
    Remove();
}

void UIShopPopup::OnHide() {
    if (ServerConnection* connection = ServerConnection::Instance()) connection->keepReconnectionOnShop = false;
    *backToBallsPanel = *backToSkillsPanel = *backToTimedBagPanel = *fromPromoRedirect = false;
    *gotoSoftCurrency = *gotoHardCurrency = *gotoBalls = *gotoBags = *NoEnterAnim = *BagDiscountEnabled = false;
    *fromCustomizeBall = *fromCustomizeBag = *fromMinigamesMenu = *fromOpenBag = false;
    *FromTimedBagPanel = *FromBallsPanel = *FromSkillsPanel = *FromSkillsInvitePanel = false;
    beforeNotEnough_ = beforeWantedSection_ = std::nullopt;
    currentState = State::NONE;
    if (World::IsQuitting()) return;
    if (!startRemoveMsgSent_) TellPage("OnStartRemoveShopPopup");
    TellPage("OnShopPopupRemoved");
    *buyingObject = false;
}

void UIShopPopup::OnFrame() {
    Show(loadingFillScroller, filling_.IsRunning());
    if (filling_.IsRunning()) loadingFillScroller->Rotate({0, 0, -150 * TimeManager::deltaTime()});
    if (exiting) return;
    for (State state : kShopSections) {
        SceneObject& section = *SectionOf(state);
        const ClipState& exit = *section.Get<ClipPlayer>()->Find(SectionClip(state, "exit"));
        if (section.IsActive() && exit.IsPlaying() && exit.NormalizedTime() >= 1) section.SetActive(false);
    }
}

// --- Changing sections

SceneObject* UIShopPopup::SectionOf(State state) const {
    if (state == State::NONE) return nullptr;
    return SellsMoney(state)       ? CurrenciesSection
           : state == State::Bags  ? BagsSection
           : state == State::Balls ? BallsSection
                                   : MenuSection;
}

void UIShopPopup::GoToState(State newState, bool immediately) {
    const State old = std::exchange(currentState, newState);
    Show(btInfoBall, newState == State::Balls);
    if (!immediately) UISound::Panel();
    if (newState == State::NONE) return;
    EnterSection(immediately);
    if (old != newState && old != State::NONE) LeaveSection(old);
    if (newState != State::MenuPage)
        RaisePromotionEvent(VazizoPromoEventIds::EVENT_SPECIFIC_ENTER_SHOP, WordsOf(newState).event);
}

void UIShopPopup::EnterSection(bool immediately) {
    SceneObject& section = *SectionOf(currentState);
    section.SetActive(true);
    tfTitle->SetKey(WordsOf(currentState).title);
    UpdateOnPromoPurchase();
    RefreshCashGoldUI();
    if (currentState == State::Balls) SetupBallSection();
    ClipPlayer& player = *section.Get<ClipPlayer>();
    const std::string clip = SectionClip(currentState, "enter");
    player.Play(clip);
    player.Find(clip)->SetNormalizedTime(immediately ? 1 : 0);
}

void UIShopPopup::LeaveSection(State old) {
    if (old != State::MenuPage) RaisePromotionEvent(VazizoPromoEventIds::EVENT_SPECIFIC_LEAVE_SHOP, WordsOf(old).event);
    if (old == State::Balls) StopFillingBallsScroller();
    if (SectionOf(old) != SectionOf(currentState))
        SectionOf(old)->Get<ClipPlayer>()->CrossFade(SectionClip(old, "exit"), 0.1f);
}

void UIShopPopup::GoToWantedSectionWhenAlreadyOpened(State wanted) {
    if (wanted == currentState) return;
    beforeWantedSection_ = currentState;
    GoToState(wanted);
}

void UIShopPopup::GoToBallSectionFromCustomizePage() {
    if (entering) EnterAtOnce();
    GoToState(State::Balls);
}

void UIShopPopup::OnNotEnough(State packs) {
    beforeNotEnough_ = currentState;
    GoToState(packs);
}

void UIShopPopup::OnPlusRelease(State packs) {
    if (currentState == packs) return;
    if (!SellsMoney(currentState)) beforePlusButton_ = currentState;
    UISound::Click();
    GoToState(packs);
}

// --- The menu, and the packs of money

void UIShopPopup::UpdateOnPromoPurchase() {
    if (currentState == State::Bags) SetupBagSection();
    if (currentState == State::MenuPage) SetupMenuSection();
}

void UIShopPopup::SetupMenuSection() {
    using enum BagCategory;
    int bags = 0;
    for (BagCategory kind : {common, premium, vip, commonPromo, premiumPromo, vipPromo}) bags += shop::OwnedBags(kind);
    SceneObject& badge = *MenuSection->FindChild("MenuRoot/btBags/badge");
    badge.SetActive(bags > 0);
    ShowNumber(badge.FindChild("tfValue")->Get<Text>(), bags);
    OnUpdatePromo();
}

void UIShopPopup::OnUpdatePromo() {
    Show(PromoGo, false);
}

void UIShopPopup::RefreshCashGoldUI() {
    if (SellsMoney(currentState)) SetupCashGoldSection(currentState == State::HardCurrency);
}

void UIShopPopup::SetupCashGoldSection(bool isBucks) const {
    for (int row = 0; UIShopCashGoldItem * item : cashGoldItems_) item->Setup(isBucks, row++);
}

// --- Buttons

void UIShopPopup::Signal_OnHardCurrencyRelease() {
    if (PressWhenReady()) GoToState(State::HardCurrency);
}

void UIShopPopup::Signal_OnSoftCurrencyRelease() {
    if (PressWhenReady()) GoToState(State::SoftCurrency);
}

void UIShopPopup::Signal_OnBagsRelease() {
    if (!PressWhenReady()) return;
    GameManager::Instance()->BoughtAPromoBag = false;
    GoToState(State::Bags);
}

void UIShopPopup::Signal_OnPromotionsRelease(const std::string& name) {
    if (entering) return;
    UISound::Click();
    PromoManager::ShowPromoPanel(name.empty() ? *GameManager::PromoPackName : name);
}

void UIShopPopup::Signal_OnBackRelease() {
    if (!PressWhenReady()) return;
    if (BackToWhereItWasOpened()) return ClosePopupInternal();
    std::optional<State> before = std::exchange(beforeWantedSection_, {});
    if (!before && SellsMoney(currentState))
        before = std::exchange(beforeNotEnough_ ? beforeNotEnough_ : beforePlusButton_, {});
    if (before) return GoToState(*before);
    if (currentState != State::MenuPage && !showDirectlySection_) return GoToState(State::MenuPage);
    GoToState(State::NONE);
    ClosePopupInternal();
}

bool UIShopPopup::BackToWhereItWasOpened() {
    if (currentState == State::Balls && *fromCustomizeBall) {
        StopFillingBallsScroller();
        return true;
    }
    if (currentState != State::Bags) return false;
    UIRoot& root = *UIRoot::Instance();
    if (*backToSkillsPanel) {
        if (!root.skillsPanel.IsActive()) {
            *UISkillsPanel::NoEnterAnim = true;
            root.ShowSkillsPanel(nullptr);
        }
    } else if (*backToBallsPanel) {
        root.ShowBallsPanel(-1);
    } else if (!*fromCustomizeBag && !*backToTimedBagPanel) {
        if (!*fromMinigamesMenu) return false;
        RaisePromotionEvent(VazizoPromoEventIds::EVENT_GENERIC_LEAVE_MINIGAME);
        RaisePromotionEvent(VazizoPromoEventIds::EVENT_SPECIFIC_LEAVE_MINIGAME, "BAGS");
    }
    return true;
}
