#include "customization/pages/UICustomizePage.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/settings/GameSettings.h"
#include "app/settings/GameSettingsUI.h"
#include "app/state/AppStateManager.h"
#include "app/Translate.h"
#include "app/UserPlayerPrefsHandler.h"
#include "config/ConfigurationManager.h"
#include "customization/catalogue/CustomizationDownloadsManager.h"
#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "customization/figure/CharacterCustomizationUIManager.h"
#include "customization/pages/BtGenderToggle.h"
#include "customization/pages/GenderTextWrapper.h"
#include "customization/pages/SectionBarHandler.h"
#include "customization/pages/SectionBarItem.h"
#include "customization/pages/UICustomizationItemData.h"
#include "customization/pages/UIEquipmentCategory.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "match/ObjPresenterManager.h"
#include "match/shooting/PlayerInputs.h"
#include "match/skills/SkillsManager.h"
#include "net/ServerConnection.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "screens/menu/main/MenuActions.h"
#include "screens/menu/main/UIHubPage.h"
#include "ui/scrollers/ScrollerController.h"
#include "ui/shell/FooterManager.h"
#include "ui/shell/UI3DManager.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/Show.h"
#include "ui/UIFader.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UICustomizePage, UIMenuPage) {
    FIELDS(tfTitle, tfBallsLabel, tfSkillsLabel, tfSkillsLocked, tfGetMoreBags, tabBarTemplate, tabBarPlaceholder,
           footerPlaceholder, skillsLockedButton, newItemStriker, newItemGoalkeeper, disactivablesElements);
    FIELDS(strikerToggle, goalkeeperToggle, slotsAnim, loadingCharacterIcon, btGenderToggle, genderTextWrapper);
    FIELDS(cardTemplate, placeholderTemplate, slotTemplate, EquipmentSlots, loadingItemScrollerGo,
           itemsScrollerController, uiEquipmentCategories, showAllItems);
    FIELDS(tfPlayerNameText, ifPlayerNumberText, playerNameTextBg, playerNumberTextBg, textFieldSelectedColor,
           selectedCharacter, selectedEquipmentSlot);
    METHODS(Signal_OnStrikerClick, Signal_OnGoalkeeperClick, Signal_OnToggleGender, Signal_OnBackRelease,
            OnBackButtonAction, Signal_OnEquipsRelease, Signal_OnBallsRelease, Signal_OnSkillsRelease,
            Signal_OnGetMoreBagRelease, OnSoftCurrencyPlusRelease, OnHardCurrencyPlusRelease);
    METHODS(OnBallsPanelAppeared, OnStartRemoveBallsPanel, OnBallsPanelRemoved, OnBigPanelAppeared,
            OnStartRemoveBigPanel, OnShopPopupAppearing, OnShopPopupAppeared, OnStartRemoveShopPopup,
            OnShopPopupRemoved);
    METHODS(Signal_OnActualItemChanged, FocusOnName, FocusOnNumber, IsWritingUiOpen);
}

static constexpr std::string_view kSlotsEnter = "customize_slots_enter";

static CharacterFilterFlag OtherGender(CharacterFilterFlag gender) {
    return gender == CharacterFilterFlag::Male ? CharacterFilterFlag::Female : CharacterFilterFlag::Male;
}

UICustomizePage* UICustomizePage::Find() {
    return UIRoot::Instance() ? UIRoot::Instance()->CustomizePage.Get() : nullptr;
}

UICustomizePage* UICustomizePage::Active() {
    const UIPage* page = UIManager::Get()->ActivePage();
    return page ? page->Get<UICustomizePage>() : nullptr;
}

// --- Showing and hiding

void UICustomizePage::PageInitialize() {
    ifPlayerNumberText->kind = engine::InputKind::Integer;
    GameSettingsUI::EnforceMalePlayerCustomization();
    if (!characterInitialized_) SetupSelection(CharacterFilterFlag::Striker);
    pageInitialized_ = true;
}

void UICustomizePage::Signal_OnShow() {
    if (!pageInitialized_) PageInitialize();
    GameSettingsUI::ApplyCustomizePage(this);
    UIMenuPage::Signal_OnShow();
    HideFigures();
    SwitchCharacter(selectedCharacter, true, false);
    AppStateManager::Report(StateManagement::State::Customize_Equipments);
    if (auto* swipes = engine::World::FindFirst<PlayerInputs>()) swipes->DisableInputs();
    loadingCharacterIcon->SetAlpha(0);
    UI3DManager::Get()->OnAnimationEnded.Remove(this);
    UI3DManager::Get()->OnAnimationEnded.Add(this, &UICustomizePage::OnFigureArrived);
    UserPlayerPrefsHandler::Get()->SetIsInCustomize(true);
    SetupWritings();
    UISound::Panel();
    covers_.clear();
    menus::ShowAll(disactivablesElements, true);

    EnsureScrollerInitialized();
    ShowLabels();
    GetCustomizeFooter()->SetSelectedByName(equipsTabName);
    canSaveLastScrollerActiveIdx_ = false;
    if (!pagePaused_) selectedEquipmentCategory = CharacterCustomizationUIManager::Get()->LastSelectedUICategory();
    OnChangeCategory(*uiEquipmentCategories.at(static_cast<size_t>(selectedEquipmentCategory)));
    canSaveLastScrollerActiveIdx_ = true;
    PlayEntrance();

    RaisePromotionEvent(VazizoPromoEventIds::EVENT_ENTER_CUSTOMIZE);
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnUICustomizationEnter("CustomizePage");
    if (auto* downloads = CustomizationDownloadsManager::Get(); !downloads->IsSubscribed(this))
        downloads->Subscribe(this);
    PlayerCustomizationDataManager::Get()->LoadEquipFallbacksBundles();
    *slotStrikerSeen = SelectedCharacterIsStriker();
    *slotGoalkeeperSeen = SelectedCharacterIsGoalkeeper();
    ShowCharacterTabs();
    UserPlayerPrefsHandler::Get()->SetItemsNotNew();
    if (UIFader::IsActive()) UIFader::FadeToTransparent(0.3f, 0.2f);
}

void UICustomizePage::ShowLabels() {
    for (UIEquipmentCategory* category : uiEquipmentCategories) category->SetName();
    ShowText(tfTitle, Translate("menu_kits"));
    ShowText(tfGetMoreBags, Translate("items_get_more_bags"));
    ShowText(tfBallsLabel, Translate("items_balls"));
    ShowText(tfSkillsLabel, Translate("skills_btn_label"));
    ShowText(tfSkillsLocked, Translate("menu_unlock_level",
                                       ConfigurationManager::Instance()->GetGeneralParameter("skillsUnlockLevel", 5)));
    if (SkillsManager::Get()->AreSkillsUnlocked()) Show(skillsLockedButton, false);
}

void UICustomizePage::PlayEntrance() {
    const bool atOnce = std::exchange(*noAnim, false);
    engine::Animator& animator = *Get<engine::Animator>();
    animator.SetBool("entering", true);
    animator.SetBool("writing", false);
    animator.Play(atOnce ? "CustomizePageEnter" : "CustomizePageStart", 0, atOnce ? 1 : 0);
    animator.Advance(0);
    slotsAnim->Find("customize_slots_exit")->speed = 3;
    slotsAnim->Find(kSlotsEnter)->speed = 4;
    slotsAnim->Play(kSlotsEnter);
    slotsAnim->Find(kSlotsEnter)->SetNormalizedTime(atOnce ? 1 : 0);
    slotsAnim->Sample();
}

void UICustomizePage::ShowCharacterTabs() {
    canAnimateTransition_ = false;
    (SelectedCharacterIsStriker() ? strikerToggle : goalkeeperToggle)->SetIsOn(true);
    UpdateNewIndicatorsOnSlots();
    canAnimateTransition_ = true;
}

void UICustomizePage::Setup() {
    UIMenuPage::Setup();
    if (footerPlaceholder) FooterManager::Instance()->SetParent(footerPlaceholder);
}

void UICustomizePage::Signal_OnHide() {
    *UIHubPage::goingToCustomizePanel = false;
    if (IsSwitching()) UIRoot::Instance()->RemoveInputBlockingPanel();
    StopAllRoutines();
    StopFill();
    CustomizationDownloadsManager::Get()->Unsubscribe(this);
    if (editing_) EndEditing(*editing_, true);
    UIMenuPage::Signal_OnHide();
    UI3DManager::Get()->OnAnimationEnded.Remove(this);
    HideFigures();
    ObjPresenterManager::Instance()->Reset();
    for (UICustomizationItemData* card : Cards()) card->FreeRenderTexture();
    UserPlayerPrefsHandler::Get()->SetIsInCustomize(false);
    UserPlayerPrefsHandler::Get()->FreeNewItemsList();
    pagePaused_ = *noAnim = false;  // on a desktop, no focus event follows a pause to reset them
}

void UICustomizePage::OnEnd() {
    if (auto* downloads = CustomizationDownloadsManager::Get()) downloads->Unsubscribe(this);
}

void UICustomizePage::OnLeaving(const std::string&) {
    UISound::Panel();
    Get<engine::Animator>()->SetBool("entering", false);
    genderTextWrapper->Hide(true);
    HideFigures();
}

bool UICustomizePage::HasLeft() const {
    return Get<engine::Animator>()->Current().Is("CustomizePageStart");
}

void UICustomizePage::OnFrame() {
    if (ServerConnection::Instance()->state == ClientState::Connecting) return;
    UpdateWritings();
    CheckKeyboardState();
    HandleWritingState();
    FitScroller();
    Show(loadingItemScrollerGo, fillingItemsScroller_);
    if (fillingItemsScroller_) {
        Show(itemsScrollerController->scrollerContent, false);
        loadingItemScrollerGo->Rotate({0, 0, -150 * engine::Time::Delta()});
    }
    if (IsLeaving() && HasLeft()) RaisePromotionEvent(VazizoPromoEventIds::EVENT_LEAVE_CUSTOMIZE);
    GoToPendingPage();
}

void UICustomizePage::OnApplicationPause(bool paused) {
    if (paused && editing_) PlayerCustomizationDataManager::Get()->SynchServer();  // the game may be killed now
    pagePaused_ |= paused;
    *noAnim = true;
}

void UICustomizePage::OnApplicationFocus(bool focused) {
    if (!pagePaused_) return;
    // Showing the page again would take the currency bar and the footer away from a panel that covers it.
    if (IsLeaving() || IsSwitching() || !covers_.empty()) {
        pagePaused_ = *noAnim = false;
        return;
    }
    if (editing_) EndEditing(*editing_, true);
    OnUserChanged();
    if (focused) tfPlayerNameText->interactable = ifPlayerNumberText->interactable = true;
    Signal_OnShow();
    pagePaused_ = false;
    UIRoot::Instance()->ShowBallsPanel(-1);
    UIRoot::Instance()->RemoveBallsPanel();
}

void UICustomizePage::OnApplicationQuit() {
    if (editing_) EndEditing(*editing_, true);
}

// --- The character

CharacterFilterFlag UICustomizePage::Gender() const {
    return SelectedCharacterIsMale() ? CharacterFilterFlag::Male : CharacterFilterFlag::Female;
}

std::string UICustomizePage::FiguresScene() const {
    return SelectedCharacterIsStriker() ? "CustomizePage_striker" : "CustomizePage_goalkeeper";
}

engine::SceneObject* UICustomizePage::GenderToggleRoot() const {
    return btGenderToggle ? &btGenderToggle->Owner() : nullptr;
}

void UICustomizePage::SetupSelection(CharacterFilterFlag character) {
    using enum CharacterFilterFlag;
    UICustomizePage* page = Find();
    if (!page) return;
    if (character == Striker || character == Goalkeeper)
        character = character & (PlayerCustomizationDataManager::Get()->GetActiveGender() == Male ? Male : Female);
    page->selectedCharacter = character;
    page->characterInitialized_ = true;
    if (page->Owner().IsActive()) page->RefreshSelectionState();
}

void UICustomizePage::RefreshSelectionState() {
    PlayerCustomizationDataManager::Get()->ChangeActiveGender(OtherGender(Gender()), Gender());
    ShowGender(false);
}

void UICustomizePage::ShowGender(bool animate) const {
    if (SelectedCharacterIsMale())
        btGenderToggle->SetMale(animate);
    else
        btGenderToggle->SetFemale(animate);
    if (animate) genderTextWrapper->Show();
}

void UICustomizePage::PresentCharacter() const {
    const auto* figure =
        PlayerCustomizationDataManager::Get()->GetBestFitActiveCustomizationHandlerForCharacter(selectedCharacter);
    if (figure) ObjPresenterManager::Instance()->InitObject(&figure->Owner());
}

void UICustomizePage::SwitchCharacter(CharacterFilterFlag character, bool showCharacter, bool animateGender) {
    selectedCharacter = character;
    ObjPresenterManager::Instance()->Reset();
    UI3DManager::Get()->ShowScene(FiguresScene(), true, !showCharacter);
    if (!showCharacter) {
        UI3DManager::Get()->SkipAnimation("enter");
        UI3DManager::Get()->PlayAnimation("hidden", true);
    }
    ShowGender(animateGender);
    SwitchWritings();
    UpdateNewIndicators();
}

// ObjPresenterManager turns the figure about the place where it stands, so it gets the figure only after its animation.
void UICustomizePage::OnFigureArrived(UI3DManagerBase*, const UI3DManagerBase::OnAnimationEndedEventArgs& args) {
    const bool isWriting = Get<engine::Animator>()->GetBool("writing");  // possible before the figure has arrived
    if ((args.animationName == "enter" && !isWriting) || args.animationName == "end_writing") PresentCharacter();
    if (args.animationName == "enter") animatingEntrance_ = false;
    if (args.animationName == "exit") animatingExit_ = false;
}

void UICustomizePage::Signal_OnStrikerClick() {
    if (strikerToggle->IsOn()) Signal_OnSwitchCharacter(Gender() & CharacterFilterFlag::Striker, canAnimateTransition_);
}

void UICustomizePage::Signal_OnGoalkeeperClick() {
    if (goalkeeperToggle->IsOn())
        Signal_OnSwitchCharacter(Gender() & CharacterFilterFlag::Goalkeeper, canAnimateTransition_);
}

void UICustomizePage::Signal_OnSwitchCharacter(CharacterFilterFlag character, bool animate) {
    if (character == selectedCharacter || IsSwitching()) return;
    if (animate) {
        *slotGoalkeeperSeen = *slotStrikerSeen = true;
        UISound::Click();
        switching_ = StartRoutine(SwitchRole(character));
    } else {
        StopFill();
        SwitchCharacter(character, true, false);
        PlayerCustomizationDataManager::Get()->UnloadNonEquippedItemsAssetBundles(true);
        FillEquipmentSlotTabs();
    }
}

void UICustomizePage::Signal_OnToggleGender() {
    if (GameSettings::IncludeWomen() && !IsSwitching() && Press(Gate::None)) switching_ = StartRoutine(SwitchGender());
}

engine::Routine UICustomizePage::LeaveStage() {
    UIRoot::Instance()->ShowInputBlockingPanel();
    if (editing_) EndEditing(*editing_, true);
    Get<engine::Animator>()->SetBool("writing", false);
    ObjPresenterManager::Instance()->Reset();
    animatingEntrance_ = false;
    animatingExit_ = UI3DManager::Get()->PlayAnimation("exit", true);
    while (animatingExit_ && covers_.empty()) co_await engine::NextFrame();
    StopFill();
    fillingItemsScroller_ = true;  // OnFrame hides the cards and shows a spinner until they are filled again
}

engine::Routine UICustomizePage::EnterStage() {
    co_await engine::NextFrame();
    FillEquipmentSlotTabs();
    ObjPresenterManager::Instance()->Reset();
    animatingEntrance_ = UI3DManager::Get()->PlayAnimation("enter", true);
    while ((animatingEntrance_ && covers_.empty()) || loadingCharacterIcon->Alpha() > 0) {
        loadingCharacterIcon->SetAlpha(loadingCharacterIcon->Alpha() - 3.3f * engine::Time::Delta());
        co_await engine::NextFrame();
    }
    UIRoot::Instance()->RemoveInputBlockingPanel();
}

engine::Routine UICustomizePage::SwitchRole(CharacterFilterFlag character) {
    co_await LeaveStage();
    SwitchCharacter(character, false, false);
    co_await EnterStage();
}

engine::Routine UICustomizePage::SwitchGender() {
    using enum CharacterFilterFlag;
    genderTextWrapper->Hide(false);
    co_await LeaveStage();
    PlayerCustomizationDataManager& wardrobe = *PlayerCustomizationDataManager::Get();
    wardrobe.UnloadNonEquippedItemsAssetBundles(true);
    wardrobe.ChangeActiveGender(Gender(), OtherGender(Gender()));
    SwitchCharacter(OtherGender(Gender()) & (SelectedCharacterIsStriker() ? Striker : Goalkeeper), false, true);
    for (float waited = 0; !wardrobe.AreAllEquippedItemsLoaded(); waited += engine::Time::Delta()) {
        loadingCharacterIcon->SetAlpha(waited - 0.75f);
        co_await engine::NextFrame();
    }
    wardrobe.SynchServer();
    co_await EnterStage();
}

// --- Buttons

bool UICustomizePage::MayPress(std::string_view sound) const {
    return !IsWritingUiOpen() && Press(Gate::Valid, sound);
}

SectionBarHandler* UICustomizePage::GetCustomizeFooter() {
    if (!customizeFooter_) SetupTabsFooter();
    return customizeFooter_;
}

void UICustomizePage::SetupTabsFooter() {
    customizeFooter_ = menus::Instantiate(tabBarTemplate, tabBarPlaceholder)->Get<SectionBarHandler>();
    customizeFooter_->Initialize();
    customizeFooter_->GetSectionItemByName(equipsTabName)->AddButtonCallback([this] { Signal_OnEquipsRelease(); });
    customizeFooter_->GetSectionItemByName(ballsTabName)->AddButtonCallback([this] { Signal_OnBallsRelease(); });
    customizeFooter_->GetSectionItemByName(StatsTabName)->AddButtonCallback([this] { Signal_OnSkillsRelease(); });
}

bool UICustomizePage::SelectTab(const char* name) {
    if (GetCustomizeFooter()->GetSectionItemByName(name)->isSelected() || !MayPress({})) return false;
    customizeFooter_->SetSelectedByName(name);
    return true;
}

void UICustomizePage::Signal_OnEquipsRelease() {
    if (!SelectTab(equipsTabName)) return;
    if (UIPage* page = UIManager::Get()->ActivePage())
        page->Owner().Broadcast("GoToPageInternal", std::string("CustomizePage"));
    UIRoot::Instance()->RemoveSkillsPanel();
    UIRoot::Instance()->RemoveBallsPanel();
    UIRoot::Instance()->RemoveAllPanels();
}

void UICustomizePage::Signal_OnBallsRelease() {
    if (!SelectTab(ballsTabName)) return;
    if (!UIRoot::Instance()->IsPanelActive()) return OpenHubPanel("balls");
    UIRoot::Instance()->RemoveSkillsPanel();
    UIRoot::Instance()->ShowBallsPanel(-1);
}

void UICustomizePage::Signal_OnSkillsRelease() {
    if (!SelectTab(StatsTabName)) return;
    if (!UIRoot::Instance()->IsPanelActive()) return OpenHubPanel("skills");
    UIRoot::Instance()->RemoveBallsPanel();
    UIRoot::Instance()->ShowSkillsPanel(nullptr);
}

void UICustomizePage::OpenHubPanel(const char* panel) {
    *UIHubPage::enterWithPopup = *UIHubPage::forcePanel = true;
    *UIHubPage::panelToShow = panel;
    if (engine::Graphic* light = UIBackgroundController::Instance()->HubLight()) light->SetAlpha(0);
    GoToPageInternal("HubPage");
}

void UICustomizePage::Signal_OnBackRelease() {
    if (editing_) return *editing_ == kName ? CancelEditingName() : CancelEditingNumber();
    if (!Press()) return;
    *UIHubPage::forceReShow = false;
    ServerConnection::Instance()->SendEquippedItems();
    GoToPageInternal("HubPage");
}

void UICustomizePage::Signal_OnHomeRelease() {
    if (!MayPress()) return;
    ServerConnection::Instance()->SendEquippedItems();
    GoToPageInternal("MainPage");
}

void UICustomizePage::Signal_OnFriendRelease() {
    if (!MayPress()) return;
    if (PlayerData::Instance()->loginData.realm == vazizo::create_session::realm_enum::facebook)
        return GoToPageInternal("PlayWithFriendsPage");
    UISound::Play("menu_click");
    UIRoot::Instance()->ShowFacebookInviteLoginPanel();
}

void UICustomizePage::Signal_OnCustomizeRelease() {
    if (MayPress()) GoToPageInternal("HubPage");
}

void UICustomizePage::Signal_OnShopRelease() {
    if (MayPress()) menus::OpenShop(true);
}

void UICustomizePage::Signal_OnGetMoreBagRelease() {
    if (MayPress()) menus::OpenShop(false, "Bags");
}

void UICustomizePage::OnCustomizeBagClick(UICustomizeBagButton* /*bag*/) {
    *UIShopPopup::fromCustomizeBag = true;
    menus::OpenShop(false, "Bags");
}

void UICustomizePage::OnSoftCurrencyPlusRelease() {
    UIManager::Get()->PushPopup("ShopScrollerPage");
}

// --- Covers: a set instead of a count, because some panels report twice that they have closed

static void TellPanelsOverWardrobe(std::string_view message) {
    for (const UIScreen* panel : {&UIRoot::Instance()->skillsPanel, &UIRoot::Instance()->ballsPanel})
        if (panel->IsActive()) panel->Object()->Send(message);
}

void UICustomizePage::DisableElementsForFPS(Cover cover) {
    covers_.insert(cover);
    menus::ShowAll(disactivablesElements, false);
    ObjPresenterManager::Instance()->ResetRotInstant();
    ObjPresenterManager::Instance()->Reset();
    HideFigures();
}

void UICustomizePage::ReEnableElementsForFPS(Cover cover) {
    if (!covers_.erase(cover) || !covers_.empty()) return;
    menus::ShowAll(disactivablesElements, true);
    ShowFigures(FiguresScene());
    ShowCurrencyBar();
    Setup();
}

void UICustomizePage::Uncover(Cover cover) {
    ReEnableElementsForFPS(cover);
    slotsAnim->Sample(kSlotsEnter, 1);
}

void UICustomizePage::OnShopPopupAppearing() {
    TellPanelsOverWardrobe("OnShopPopupAppearing");
}

void UICustomizePage::OnShopPopupAppeared() {
    DisableElementsForFPS(Cover::Shop);
    TellPanelsOverWardrobe("OnShopPopupAppeared");
}

void UICustomizePage::OnStartRemoveShopPopup() {
    Uncover(Cover::Shop);
    TellPanelsOverWardrobe("OnStartRemoveShopPopup");
}

void UICustomizePage::OnShopPopupRemoved() {
    ReEnableElementsForFPS(Cover::Shop);
    TellPanelsOverWardrobe("OnShopPopupRemoved");
}
