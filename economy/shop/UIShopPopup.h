#pragma once
// The older shop: a menu with pages for cash, coins, bags and balls. Sources: UIShopPopup_Bags, UIShopPopup_Balls.
// Its static flags tell both shops and the bag page where the player comes from.
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"
#include "ui/UIWindow.h"

class ButtonStateSwapper;
class ScrollerController;
class UIFreeCashButton;
class UIShopCashGoldItem;
struct BallJsonData;
namespace engine {
class Text;
}

enum class BagCategory;

class UIShopPopup : public UIWindow {
public:
    using Object = engine::Ref<engine::SceneObject>;
    using Label = engine::Ref<engine::Text>;
    using BallList = std::vector<std::shared_ptr<BallJsonData>>;
    enum class State { NONE, MenuPage, HardCurrency, SoftCurrency, Bags, Balls };
    enum class BallCategories { Standard, Premium, Country, Owned };

    static constexpr int howManyCurrencyItems = 6;
    static inline engine::PerRun<BagCategory> SelectedBagCategory;  // the last that was chosen; never cleared
    static inline engine::PerRun<bool> buyingObject;                // a purchase is under way
    // Set before the popup opens, and cleared when it hides
    static inline engine::PerRun<bool> NoEnterAnim, BagDiscountEnabled;
    static inline engine::PerRun<bool> gotoSoftCurrency, gotoHardCurrency, gotoBalls, gotoBags;
    static inline engine::PerRun<bool> fromCustomizeBall, fromCustomizeBag, fromMinigamesMenu, fromOpenBag,
        fromPromoRedirect;
    static inline engine::PerRun<bool> FromTimedBagPanel, FromBallsPanel, FromSkillsPanel, FromSkillsInvitePanel;
    static inline engine::PerRun<bool> backToBallsPanel, backToSkillsPanel, backToTimedBagPanel;

    // Set by the scene
    Object currencyBarPlaceholder, MenuSection, CurrenciesSection, BagsSection, BallsSection, PromoGo, btInfoBall;
    Label tfTitle, tfCashBtnLabel, tfGoldBtnLabel, tfBallsBtnLabel, tfBagsBtnLabel, tfPromoBtnLabel;
    engine::Ref<UIFreeCashButton> btFreeCashButton;
    engine::Ref<UIShopCashGoldItem> cashGoldItemPrefab;
    Object bagStandardDiscountRoot, bagPremiumDiscountRoot, bagVipDiscountRoot;
    engine::Ref<ButtonStateSwapper> btStandardBalls, btPremiumBalls, btCountryBalls, btOwnedBalls;
    Object ballItemPrefab, loadingFillScroller;

    State currentState = State::NONE;

    State CurrentState() const { return currentState; }
    void GoToState(State newState, bool immediately = false);
    void GoToWantedSectionWhenAlreadyOpened(State wanted);
    void GoToBallSectionFromCustomizePage();
    void OnNotEnoughSoftCurrency() { OnNotEnough(State::SoftCurrency); }
    void OnNotEnoughHardCurrency() { OnNotEnough(State::HardCurrency); }
    void OnSoftCurrencyPlusRelease() { OnPlusRelease(State::SoftCurrency); }
    void OnHardCurrencyPlusRelease() { OnPlusRelease(State::HardCurrency); }
    void RefreshCashGoldUI();
    void UpdateOnPromoPurchase();
    void OnUpdatePromo();

    void OnShow() override;
    void OnHide() override;
    void Signal_OnBackRelease();
    void Signal_OnCloseRelease() override { Signal_OnBackRelease(); }
    void Signal_OnHardCurrencyRelease();
    void Signal_OnSoftCurrencyRelease();
    void Signal_OnBagsRelease();
    void Signal_OnPromotionsRelease(const std::string& name);  // without a name: the current pack
    void Signal_OnFreeCoinsRelease() {}
    void Signal_OnBallsRelease() {}
    void OnUpdateUiForJuskPromo() {}
    void CheckPromoBtnActivation() {}
    void OnEquipBall(const BallJsonData* /*ball*/) {}
    void OnFrame() override;

    // ==== Bags

    void InitBagSection();
    void CheckIfBagDiscountEnabled();
    void SetupBagSection();
    void Signal_OnStandardBagRelease();
    void Signal_OnPremiumBagRelease();
    void Signal_OnVipBagRelease();
    void OnBagBought();

    // ==== Balls. None is listed in this edition.

    void SetupBallSection();
    void Signal_OnTabStandardBallsRelease() { OnTabRelease(BallCategories::Standard); }
    void Signal_OnTabPremiumBallsRelease() { OnTabRelease(BallCategories::Premium); }
    void Signal_OnTabCountryBallsRelease() { OnTabRelease(BallCategories::Country); }
    void Signal_OnTabOwnedBallsRelease() { OnTabRelease(BallCategories::Owned); }
    void Signal_OnBallsInfoRelease();
    void Signal_OnActualItemChanged(int idx);
    BallCategories GetSavedBallCategoryTab() const { return savedBallCategoryTab_; }
    void SetSavedBallCategortyTab(BallCategories category) { savedBallCategoryTab_ = category; }
    int GetLastBallsScrollerActiveIdx(BallCategories /*category*/) const { return 0; }
    static void SortOwnedBallDataList(BallList& /*list*/) {}
    static void SortBallDataList(BallList& list);  // by the level that unlocks them, then by price

private:
    void Initialize();
    void ShowTexts() const;
    static State FirstState();
    engine::SceneObject* SectionOf(State state) const;
    void EnterSection(bool immediately);
    void LeaveSection(State old);
    void SetupMenuSection();
    void SetupCashGoldSection(bool isBucks) const;
    void OnNotEnough(State packs);
    void OnPlusRelease(State packs);
    bool PressWhenReady() const { return !entering && Press(); }
    bool BackToWhereItWasOpened();
    void ClosePopupInternal();
    void OnEntered() override { TellPage("OnShopPopupAppeared"); }
    void OnLeft() override;

    void ShowBagTexts() const;
    void ShowBagPrice(size_t bag) const;
    void OnBagRelease(size_t bag);

    void InitBallSection();
    void ShowBallTexts() const;
    void OnTabRelease(BallCategories category);
    engine::Routine FillBallsScroller();
    void AddBallCell(int index) const;
    void StopFillingBallsScroller();
    void PlaceBallCell(engine::SceneObject& cell, int index) const;

    // The sections to which Back leads, in this order
    std::optional<State> beforeWantedSection_, beforeNotEnough_, beforePlusButton_;
    bool showDirectlySection_ = false, startRemoveMsgSent_ = false;
    std::vector<engine::Ref<UIShopCashGoldItem>> cashGoldItems_;
    std::optional<size_t> discountedBag_;

    engine::Ref<ScrollerController> ballsScroller_;
    Object ballsScrollBar_;
    BallList scrollerEntries_;
    BallCategories ballCategory_ = BallCategories::Standard, savedBallCategoryTab_ = BallCategories::Standard;
    float ballsOnScreen_ = 0;  // a whole number and a half
    int prevActualItemIdx_ = -1, wantBuyBallActualScrollerIdx_ = -1;
    bool disactivateItemsOutOfScroll_ = false;
    engine::RoutineHandle filling_;
};
