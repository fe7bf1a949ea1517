#include "screens/menu/main/UIHubPage.h"

#include <utility>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/state/AppStateManager.h"
#include "app/UserPlayerPrefsHandler.h"
#include "customization/pages/UICustomizePage.h"
#include "customization/types.h"
#include "economy/balls/BallsManager.h"
#include "economy/balls/PlayerStatsIndicatorUI.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "match/skills/SkillsManager.h"
#include "net/ServerConnection.h"
#include "screens/menu/main/MenuActions.h"
#include "stage/lighting/LightingManager.h"
#include "ui/shell/UI3DManager.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"
#include "ui/UIWindow.h"

static constexpr float kLightSeconds = 0.4f;
static constexpr float kExitSeconds = 0.2f;  // as long as its buttons and figures take

DESCRIBE(UIHubPage, UIMenuPage) {
    FIELDS(tfTitle, tfStatsButtonLabel, tfBallsButtonLabel, tfKitsButtonLabel, badgeStatsText, badgeBallsText,
           badgeKitsText, statsIndicator, lightColor);
    METHODS(Signal_OnSkillsRelease, Signal_OnBallsRelease, Signal_OnHomeRelease, Signal_OnShopRelease,
            Signal_OnCustomizeRelease, PlayWithFriendsClick, EnableElementsAfterPanel, SetupBadge);
    type.Method("Signal_OnKitsRelease", static_cast<void (Self::*)()>(&Self::Signal_OnKitsRelease));
    type.Method("Signal_OnKitsRelease", static_cast<void (Self::*)(CharacterFilterFlag)>(&Self::Signal_OnKitsRelease));
}

static void ReportHubEntered() {
    if (VazizoAnalyticsEvents* analytics = VazizoAnalyticsEvents::Instance())
        analytics->OnUICustomizationEnter("HubPage");
}

// --- Showing and hiding

void UIHubPage::Signal_OnShow() {
    HideFigures();
    LightingManager::Instance()->SetState(LightStates::None);
    StateManagement::AppStateManager::Report(StateManagement::State::Customize_Hub);
    SetupBadge();
    *goingToCustomizePanel = false;
    tfStatsButtonLabel->SetKey("skills_title");
    tfBallsButtonLabel->SetKey("menu_balls");
    tfKitsButtonLabel->SetKey("menu_kits");
    StartRoutine(UIBackgroundController::Instance()->FadeHubLight(lightColor, kLightSeconds));
    Show(UIBackgroundController::Instance()->logoCanvasGroup, false);

    const UIManager* manager = UIManager::Get();
    *enterWithPopup = (*forcePanel || manager->ActivePage() == manager->PreviousPage()) && !panelToShow->empty();
    UI3DManager::Get()->OnAnimationEnded.Remove(this);
    UI3DManager::Get()->OnAnimationEnded.Add(this, &UIHubPage::UIHubPage_OnAnimationEnded);
    Setup();
    engine::Animator* animator = Get<engine::Animator>();
    if (!std::exchange(*forceReShow, false) && animator->GetBool("entering")) return;

    ShowCurrencyBar();
    BeginEntry();
    tfTitle->SetKey("menu_customize");
    statsIndicator->UpdateSkillsValues();
    statsIndicator->LocalizeTexts();

    if (const char* entry = TakeImmediateEntry()) {
        animator->Play("HubPagePopupEnter");
        animator->SetBool("entering", false);
        checkIfEnterFinished_ = false;
        *panelToShow = entry;
        ChangePanel();
    } else if (std::exchange(*enterWithPopup, false)) {
        ChangePanel();
    } else {
        ReportHubEntered();
    }
}

void UIHubPage::BeginEntry() {
    engine::Animator* animator = Get<engine::Animator>();
    *forcePanel = false;
    if (*enterWithPopup) return animator->Play("HubPagePopupEnterOtherPage", 0, 0);
    checkIfEnterFinished_ = !*NoEnterAnim;
    animator->SetBool("entering", true);
    animator->Play(*NoEnterAnim ? "HubPageEnter" : "HubPageStart", 0, *NoEnterAnim ? 1 : 0);
    animator->Advance(*NoEnterAnim ? 0 : 0.1f);
    panelToShow->clear();
    ShowFigures("Hub");
}

const char* UIHubPage::TakeImmediateEntry() {
    const char* entry = goToBallPageImmediate     ? "balls"
                        : goToSkillsPageImmediate ? "skills"
                        : goToKitsPageImmediate   ? "kits"
                                                  : nullptr;
    goToBallPageImmediate = goToSkillsPageImmediate = goToKitsPageImmediate = false;
    return entry;
}

void UIHubPage::Signal_OnHide() {
    *NoEnterAnim = false;
    Show(UIBackgroundController::Instance()->logoCanvasGroup, true);
    OnHide();
    HideFigures();
    if (engine::Graphic* light = UIBackgroundController::Instance()->HubLight()) light->SetAlpha(0);
    UIRoot::Instance()->RemoveSkillsPanel();
    UIRoot::Instance()->RemoveBallsPanel();
    Get<engine::Animator>()->SetBool("entering", false);
    UI3DManager::Get()->OnAnimationEnded.Remove(this);
}

void UIHubPage::SetupBadge() {
    auto show = [](engine::Text& label, int count) {
        ShowNumber(&label, count);
        Show(label.Owner().Parent(), count > 0);
    };
    show(*badgeBallsText, BallsManager::Get()->GetPossibleBallUpgradeCount());
    show(*badgeStatsText, SkillsManager::Get()->GetPossibleStatUpgradeCount());
    show(*badgeKitsText, UserPlayerPrefsHandler::Get()->GetNewItemsCount());
}

// --- The three buttons

bool UIHubPage::IsBlocked() const {
    const UIScreen& balls = UIRoot::Instance()->ballsPanel;
    return checkIfEnterFinished_ || *goingToCustomizePanel ||
           (balls.IsActive() && balls.Object()->Get<UIWindow>()->exiting);
}

void UIHubPage::Signal_OnKitsRelease(CharacterFilterFlag wantedCharacter) {
    UICustomizePage::SetupSelection(wantedCharacter);
    Signal_OnKitsRelease();
}

void UIHubPage::OpenEntry(const char* entry) {
    if (IsBlocked() || !Press()) return;
    *panelToShow = entry;
    UI3DManager::Get()->HideScene(false);
    Get<engine::Animator>()->Play("HubPagePopupEnter");
    StartRoutine(UIBackgroundController::Instance()->FadeHubLight(lightColor.WithAlpha(0), kExitSeconds));
    *goingToCustomizePanel = true;
}

void UIHubPage::UIHubPage_OnAnimationEnded(UI3DManagerBase*, const UI3DManagerBase::OnAnimationEndedEventArgs& args) {
    if (args.animationName == "end_hub_striker") ChangePanel();
}

void UIHubPage::ChangePanel() {
    if (*panelToShow == "skills") {
        UIRoot::Instance()->ShowSkillsPanel(nullptr);
    } else if (*panelToShow == "balls") {
        if (*itemToShowInPanel >= 0) showBallAtBeginning = std::exchange(*itemToShowInPanel, -1);
        UIRoot::Instance()->ShowBallsPanel(std::exchange(showBallAtBeginning, -1));
    } else if (*panelToShow == "kits") {
        GoToPageInternal("CustomizePage");
    }
}

void UIHubPage::EnableElementsAfterPanel() {
    if (UIManager::Get()->FrontPopup() || !Owner().IsActive()) return;
    checkIfEnterFinished_ = false;
    *goingToCustomizePanel = false;
    ShowCurrencyBar();
    ReportHubEntered();
    Setup();
    ShowFigures("Hub");
    Get<engine::Animator>()->Play("HubPagePopupExit");
    StartRoutine(UIBackgroundController::Instance()->FadeHubLight(lightColor, kLightSeconds));
    SetupBadge();
    panelToShow->clear();
}

// --- The footer

void UIHubPage::Signal_OnHomeRelease() {
    if (IsBlocked() || !Press()) return;
    ServerConnection::Instance()->SendEquippedItems();
    GoToPageInternal("MainPage");
}

void UIHubPage::OnShopClick(FooterBar*) {
    *UIShopScrollerPage::shopOpenedFromFooter = true;
    Signal_OnShopRelease();
}

void UIHubPage::Signal_OnShopRelease() {
    if (!IsBlocked() && Press(Gate::Inputs)) UIManager::Get()->PushPopup("ShopScrollerPage");
}

void UIHubPage::PlayWithFriendsClick() {
    if (IsBlocked() || !Press(Gate::None)) return;
    if (PlayerData::Instance()->loginData.realm != vazizo::create_session::realm_enum::facebook)
        UISound::Play("menu_click");
    if (menus::MayVisitFriends()) GoToPageInternal("PlayWithFriendsPage");
}

void UIHubPage::OnLeaving(const std::string& pageName) {
    Get<engine::Animator>()->SetBool("entering", false);
    HideFigures();
    VazizoAnalyticsEvents* analytics = VazizoAnalyticsEvents::Instance();
    if (analytics && pageName != "CustomizePage") analytics->OnUICustomizationExit();
}

void UIHubPage::OnFrame() {
    engine::Animator::State state = Get<engine::Animator>()->Current();
    if (!IsLeaving() && state.Is("HubPageEnter") && state.time >= 1) checkIfEnterFinished_ = false;
    GoToPendingPage();
}
