#include "customization/balls/UIBallItem.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/Translate.h"
#include "customization/balls/UIBallsPanel.h"
#include "customization/balls/UIBallStats.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"
#include "economy/balls/PlayerStatsIndicatorUI.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "engine/text/Unicode.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/cups/UISpecialEventCupRewardPage.h"
#include "screens/menu/main/UIHubPage.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/shell/FooterManager.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIBallItem, UIUpgradeCard) {
    FIELDS(stats, iconBackground, statsBackground, tfNew, tfUnlockLabel, tfEquippedLabel, LockedObj, EquippedObj,
           newMarker, stars, efcPerkStartPos, IsInShop);
    METHODS(Setup, IsUpgrading, Signal_OnBallUpgradeRelease, Signal_OnEquipRelease);
}

UICardBar::Count UIBallItem::CountOf(const BallObj& ball, bool usePrevExp, bool asUnlocked) {
    return {ball.getQuantity(usePrevExp), ball.getQuantityForTheNextLevel(asUnlocked && !ball.IsOwned() ? 1 : 0),
            ball.Level >= ball.BallData->MaxLevel()};
}

int UIBallItem::Level() const {
    return std::max(ballObj->Level, 1);
}

bool UIBallItem::IsWaitingForAnswer() const {
    return BallsManager::Get()->waitingUpdateData;
}

const UIBallCategoryData& UIBallItem::Look() const {
    return UIData::Get()->GetBallCategoryData(ballObj->BallData->category);
}

CurrencyType UIBallItem::Currency() const {
    return ballObj->CostType() ? CurrencyType::HardCurrency : CurrencyType::SoftCurrency;
}

// --- Drawing

void UIBallItem::Setup(const std::shared_ptr<BallObj>& ball, bool usePrevExp, bool forceUnlocked) {
    ballObj = ball;
    hasUpdated = !usePrevExp;
    ResetEffects();
    Show(stars, ball->BallData->category != BallCategory::common && (ball->IsOwned() || forceUnlocked));
    SetupStatus(usePrevExp, forceUnlocked, false);
}

void UIBallItem::StopAnimations() {
    // An upgrade's routine updates the panel's bonuses near its end. If it is stopped earlier, that is done here.
    if (UIBallsPanel* panel = upgradingBall ? UIBallsPanel::Shown() : nullptr) panel->SetupCategoryDescription();
    upgradingBall = addingExp = false;
    StopAllRoutines();
}

void UIBallItem::SetupStatus(bool usePrevExp, bool forceUnlocked, bool forceShowAnim) {
    if (!ballObj) return;
    StopAnimations();
    canUpgradeButton = true;
    forceUnlocked_ = forceUnlocked;
    const UIBallCategoryData& look = Look();
    Show(newMarker, !ballObj->IsOwned());
    ShowText(tfNew, engine::UpperLetters(Translate("label_new")));
    ShowNumber(tfLevel, Level());
    tfName->SetColor(look.nameColor);
    tfName->SetOutlineColor(look.outlineColor);
    tfLevel->SetOutlineColor(look.expOutlineColor);
    iconBackground->SetSprite(look.backgroundIcon);
    statsBackground->SetColor(look.skillBarOutlineColor);

    const UICardBar::Count count = CountOf(*ballObj, usePrevExp, forceUnlocked);
    bar->Show(count, look.barsColor);
    bar->tfExp->SetOutlineColor(look.expOutlineColor);
    ToggleUpgradeUi(!count.isMax && ballObj->CanLevelUp() && !usePrevExp, forceShowAnim);
    ShowEquippedLabel(ballObj == BallsManager::Get()->CurrentBall);
    ShowText(tfEquippedLabel, Translate("ball_equipped"));
    ShowLock(!ballObj->IsUnLoked() && !forceUnlocked);
}

void UIBallItem::ShowLock(bool locked) {
    Show(LockedObj, locked);
    Show(levelAnim, !locked);  // the shield with the level
    Show(bar->tfExp, !locked);
    icoImage->SetSprite(locked ? Look().disabledIcon : ballObj->GetBallIconForUi());
    ShowText(tfName, locked ? Translate("menu_locked") : ballObj->BallData->BallName());
    if (!locked) return;
    ShowText(tfUnlockLabel, Translate("unlock_ball_level", ballObj->BallData->MinTier));
    bar->Tint({12 / 255.0f, 66 / 255.0f, 60 / 255.0f, 1});
}

void UIBallItem::ShowEquippedLabel(bool value) {
    Show(EquippedObj, value);
}

void UIBallItem::ToggleUpgradeUi(bool canUpgrade, bool showAnim) {
    if (canUpgrade) {
        ShowPrice(Currency(), ballObj->UpgradeCost());
        hasUpdated = true;
    }
    stats->Show(*ballObj, forceUnlocked_, canUpgrade);
    ShowUpgradeButton(canUpgrade, showAnim);
}

// --- Upgrading

void UIBallItem::Signal_OnBallUpgradeRelease() {
    if (!ballObj || !MayUpgrade(IsInShop) || CountOf(*ballObj, false, false).isMax) return;
    const int price = ballObj->UpgradeCost();
    const bool costsCash = ballObj->CostType();
    if (!PressUpgrade(Currency(), price)) return;
    LetCurrencyBarCount();
    BallsManager::Get()->SendUpgradeBall(ballObj);
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnUpgradeBall(ballObj->ID, costsCash, price);
    StopAnimations();
    FooterManager::Instance()->RequestUpdate();
    StartRoutine(UpgradingBall());
}

void UIBallItem::LetCurrencyBarCount() const {
    const UIRoot& root = *UIRoot::Instance();
    if (UIBallsPanel::Shown())
        CurrencyBarManager::Get()->EnableLerpingForType(ballObj->CostType());
    else if (root.OpenBagMenu.IsActive())
        root.OpenBagMenu->EnableCurrencyBar(Currency());
    else if (root.SpecialEventCupReward.IsActive())
        root.SpecialEventCupReward->EnableCurrencyBar(Currency());
}

engine::Routine UIBallItem::UpgradingBall() {
    upgradingBall = true;
    co_await EmptyBar(0.15f, 0.45f);
    if (UIBallsPanel* panel = UIBallsPanel::Shown(); panel && efcPerkStartPos)
        panel->ShowPerkFeedback(efcPerkStartPos->Position(), ballObj->BallData->category);
    co_await RaiseLevel();
    co_await AwaitAnswer();
    if (UIBallsPanel* panel = UIBallsPanel::Shown()) panel->SetupCategoryDescription();
    const UICardBar::Count count = CountOf(*ballObj, false, false);
    co_await bar->Refill(count, Look().barsColor);
    if (!count.isMax && count.have >= count.need) {
        bar->ShowReady();
        co_await engine::RealSeconds(0.35);
    }
    SetupStatus(false, false, true);
}

// --- Counting cards

void UIBallItem::AnimateExpFromPrevToCurrent() {
    if (!ballObj) return;
    Show(newMarker, false);
    StopAnimations();
    bar->Show(CountOf(*ballObj, true, false), Look().barsColor);
    StartRoutine(AddExp());
}

void UIBallItem::AnimateExpFromCurrentToActual() {
    if (!ballObj) return;
    Show(newMarker, false);
    StartRoutine(AddExpWhenIdle());
}

engine::Routine UIBallItem::AddExpWhenIdle() {
    while (IsUpgrading()) co_await engine::NextFrame();
    co_await AddExp();
}

engine::Routine UIBallItem::AddExp() {
    const UICardBar::Count count = CountOf(*ballObj, false, false);
    addingExp = true;
    if (!count.isMax) co_await bar->CountUp(count.have, true);
    const bool isReady = !count.isMax && count.have >= count.need;
    if (isReady) co_await engine::Seconds(0.45);
    hasUpdated = true;
    SetupStatus(false, false, isReady && !UpgradeButton->IsActive());  // a button already shown isn't animated again
}

// --- Equipping

void UIBallItem::Signal_OnEquipRelease() {
    BallsManager& balls = *BallsManager::Get();
    if (!ballObj || !ballObj->IsUnLoked() || IsUpgrading() || !hasUpdated || ballObj == balls.CurrentBall) return;
    UISound::Click();
    balls.onEquipBall(ballObj);
    SetupStatus(false, false, false);
    UIBallsPanel* panel = UIBallsPanel::Shown();
    if (!panel) return;
    panel->OnEquipBall();
    if (const auto& hub = UIRoot::Instance()->HubPage; hub.IsActive()) hub->statsIndicator->UpdateSkillsValues();
}
