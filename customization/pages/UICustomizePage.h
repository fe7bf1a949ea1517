#pragma once
// Where the player dresses his striker and his keeper. Sources by theme: _Items (tabs and cards), _Writing (name and
// number on the shirt).
#include <set>
#include <string>
#include <vector>

#include "app/AssetBundleDownloadsManager.h"
#include "customization/pages/ScreenKeyboard.h"
#include "customization/types.h"
#include "engine/base/Math.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"
#include "ui/shell/UI3DManagerBase.h"
#include "ui/UIMenuPage.h"

class BtGenderToggle;
class GenderTextWrapper;
class ScrollerController;
class SectionBarHandler;
class UICustomizationItemData;
class UICustomizeBagButton;
class UIEquipmentCategory;
class UIEquipmentSlot;
namespace engine {
class CanvasGroup;
class ClipPlayer;
class InputField;
class Text;
class Toggle;
class UIImage;
}  // namespace engine

class UICustomizePage : public UIMenuPage, public AssetBundleDownloadsManager::IListener {
public:
    using Object = engine::Ref<engine::SceneObject>;
    static constexpr const char *equipsTabName = "Equips", *ballsTabName = "Balls", *StatsTabName = "Stats";

    static inline engine::PerRun<std::string> prevPage;
    static inline engine::PerRun<bool> slotGoalkeeperSeen, slotStrikerSeen;  // no badge for new items
    static inline engine::PerRun<bool> noAnim;  // the page is next shown without its entrance animation

    // Set by the scene
    engine::Ref<engine::Text> tfTitle, tfBallsLabel, tfSkillsLabel, tfSkillsLocked, tfGetMoreBags;
    Object tabBarTemplate, tabBarPlaceholder, footerPlaceholder, skillsLockedButton, newItemStriker, newItemGoalkeeper;
    std::vector<Object> disactivablesElements;  // hidden while something large covers the page
    engine::Ref<engine::Toggle> strikerToggle, goalkeeperToggle;
    engine::Ref<engine::ClipPlayer> slotsAnim;
    engine::Ref<engine::CanvasGroup> loadingCharacterIcon;
    engine::Ref<BtGenderToggle> btGenderToggle;
    engine::Ref<GenderTextWrapper> genderTextWrapper;
    Object cardTemplate, placeholderTemplate, slotTemplate, EquipmentSlots, loadingItemScrollerGo;
    engine::Ref<ScrollerController> itemsScrollerController;
    std::vector<engine::Ref<UIEquipmentCategory>> uiEquipmentCategories;  // style, outfit, add-ons
    bool showAllItems = false;                                            // also items that the player doesn't own
    engine::Ref<engine::InputField> tfPlayerNameText, ifPlayerNumberText;
    engine::Ref<engine::UIImage> playerNameTextBg, playerNumberTextBg;
    engine::Color textFieldSelectedColor;

    CharacterFilterFlag selectedCharacter = CharacterFilterFlag::ManStriker;  // exactly one kind
    EquipmentUICategories selectedEquipmentCategory = EquipmentUICategories::style;
    EquipmentUIGroups selectedEquipmentSlot = EquipmentUIGroups::skins;
    std::set<EquipmentUIGroups> alreadySeenNewItemsGroups;

    static UICustomizePage* Find();    // nullptr without the menus
    static UICustomizePage* Active();  // nullptr while another page shows

    // ==== The character

    static void SetupSelection(CharacterFilterFlag character);  // Striker or Goalkeeper: the one of the active gender
    void RefreshSelectionState();
    void OnUserChanged() { characterInitialized_ = pageInitialized_ = false; }
    CharacterFilterFlag GetSelectedCharacter() const { return selectedCharacter; }
    bool SelectedCharacterIsStriker() const { return Overlap(selectedCharacter, CharacterFilterFlag::Striker); }
    bool SelectedCharacterIsGoalkeeper() const { return Overlap(selectedCharacter, CharacterFilterFlag::Goalkeeper); }
    bool SelectedCharacterIsMale() const { return Overlap(selectedCharacter, CharacterFilterFlag::Male); }
    bool SelectedCharacterIsFemale() const { return Overlap(selectedCharacter, CharacterFilterFlag::Female); }
    engine::SceneObject* GenderToggleRoot() const;

    void Signal_OnStrikerClick();
    void Signal_OnGoalkeeperClick();
    void Signal_OnSwitchCharacter(CharacterFilterFlag character, bool animate);
    void Signal_OnToggleGender();

    // ==== Showing and leaving

    void Signal_OnShow() override;
    void Signal_OnHide() override;
    void Setup() override;
    SectionBarHandler* GetCustomizeFooter();

    void Signal_OnBackRelease();
    void OnBackButtonAction() { Signal_OnBackRelease(); }
    void Signal_OnEquipsRelease();
    void Signal_OnBallsRelease();
    void Signal_OnSkillsRelease();
    void Signal_OnGetMoreBagRelease();
    void Signal_OnHomeRelease();
    void Signal_OnFriendRelease();
    void Signal_OnCustomizeRelease();
    void Signal_OnShopRelease();
    void OnCustomizeBagClick(UICustomizeBagButton* bag);
    void OnSoftCurrencyPlusRelease();
    void OnHardCurrencyPlusRelease() { OnSoftCurrencyPlusRelease(); }

    void OnHomeClick(FooterBar*) override { Signal_OnHomeRelease(); }
    void OnFriendClick(FooterBar*) override { Signal_OnFriendRelease(); }
    void OnCustomizeClick(FooterBar*) override { Signal_OnCustomizeRelease(); }
    void OnShopClick(FooterBar*) override { Signal_OnShopRelease(); }

    // ==== Called by panels that cover the page

    void OnBallsPanelAppeared() { DisableElementsForFPS(Cover::Balls); }
    void OnStartRemoveBallsPanel() { Uncover(Cover::Balls); }
    void OnBallsPanelRemoved() { ReEnableElementsForFPS(Cover::Balls); }
    void OnBigPanelAppeared() { DisableElementsForFPS(Cover::BigPanel); }
    void OnStartRemoveBigPanel() { Uncover(Cover::BigPanel); }
    void OnShopPopupAppearing();
    void OnShopPopupAppeared();
    void OnStartRemoveShopPopup();
    void OnShopPopupRemoved();

    // ==== Tabs and cards: _Items

    void OnChangeCategory(const UIEquipmentCategory& equipmentCategory);
    void OnChangeSlot(const UIEquipmentSlot& equipmentSlot);
    void FillEquipmentSlotTabs();
    void RefreshScroller();
    void Signal_OnActualItemChanged(int idx);
    void OnEquipmentItemClick(const UICustomizationItemData& uiCustomizationItem);
    std::vector<CharacterFilterFlag> EquipCharacterPriorityQueue() const;
    CustomizationItems NewItems() const;  // new items that the selected character can wear
    void UpdateNewIndicators();
    static int GetLastScrollerActiveIdx(EquipmentUIGroups group);
    static void SaveLastScrollerActiveIdx(EquipmentUIGroups group, int value);

    int GetPriority() const override { return 1000; }
    void OnPackageLoadInRAMEnded(const std::string& packageName) override;

    // ==== Name and number: _Writing

    void SetupWritings();
    void SwitchWritings();
    void UpdateWritings();
    void CheckKeyboardState();
    void HandleWritingState();
    void OnStartEditName() { StartEditing(kName); }
    void OnStartEditNumber() { StartEditing(kNumber); }
    void OnEndEditName() { EndEditing(kName, false); }
    void OnEndEditNumber() { EndEditing(kNumber, false); }
    void CancelEditingName();  // by the back button; keeps what was typed
    void CancelEditingNumber();
    void FocusOnName() { StartEditing(kName); }
    void FocusOnNumber() { StartEditing(kNumber); }
    bool IsWritingUiOpen() const { return editing_ || IsKeyboardActiveSafe(); }
    void OpenMobileKeyboardIfSupported(const std::string& text, ScreenKeyboard::Kind kind);
    bool IsKeyboardActiveSafe() const { return KeyboardIs(ScreenKeyboard::Status::Active); }  // false without one
    bool IsKeyboardDoneSafe() const { return keyboard_ && !IsKeyboardActiveSafe(); }
    bool WasKeyboardCanceledSafe() const { return KeyboardIs(ScreenKeyboard::Status::Canceled); }

    void OnFrame() override;
    void OnEnd() override;
    void OnApplicationPause(bool paused) override;
    void OnApplicationFocus(bool focused) override;
    void OnApplicationQuit() override;

private:
    enum class Cover { Balls, BigPanel, Shop };
    static constexpr int kName = 0, kNumber = 1;  // entries of a slot's writing
    static constexpr int kScrollerPlus = 4;       // cards beyond each end of the view

    std::optional<FooterBar::FooterStatus> FooterStatus() const override { return FooterBar::FooterStatus::customize; }
    void OnLeaving(const std::string& pageName) override;
    bool HasLeft() const override;
    void PageInitialize();
    void ShowLabels();
    void PlayEntrance();
    void ShowCharacterTabs();
    void SetupTabsFooter();
    bool MayPress(std::string_view sound = "click") const;
    bool SelectTab(const char* name);
    void OpenHubPanel(const char* panel);

    CharacterFilterFlag Gender() const;
    std::string FiguresScene() const;
    bool IsSwitching() const { return switching_.IsRunning(); }
    void SwitchCharacter(CharacterFilterFlag character, bool showCharacter, bool animateGender);
    void PresentCharacter() const;
    void ShowGender(bool animate) const;
    engine::Routine SwitchRole(CharacterFilterFlag character);
    engine::Routine SwitchGender();
    engine::Routine LeaveStage();
    engine::Routine EnterStage();
    void OnFigureArrived(UI3DManagerBase* sender, const UI3DManagerBase::OnAnimationEndedEventArgs& args);

    void DisableElementsForFPS(Cover cover);
    void ReEnableElementsForFPS(Cover cover);
    void Uncover(Cover cover);

    void EnsureScrollerInitialized();
    void FitScroller();
    void SaveScrollerPlace() const;
    void StopFill();
    engine::Routine Fill();
    void LayOutCards(int start);
    int StartIndex() const;
    int LastStart() const;
    engine::SceneObject* EnsureScrollerPoolItem(int index, bool placeholder);
    std::vector<UICustomizationItemData*> Cards() const;
    void UpdateNewIndicatorsOnSlots();

    engine::InputField& Field(int entry) const;
    bool KeyboardIs(ScreenKeyboard::Status status) const { return keyboard_ && keyboard_->GetStatus() == status; }
    int WritingSlot() const;
    void Write(int entry, const std::string& text);
    void StartEditing(int entry);
    void EndEditing(int entry, bool keepTyped);
    engine::Routine FollowWriting();

    bool characterInitialized_ = false, pageInitialized_ = false, pagePaused_ = false;
    bool canAnimateTransition_ = false, animatingEntrance_ = false, animatingExit_ = false;
    engine::RoutineHandle switching_, fill_, followingWriting_;
    engine::Ref<SectionBarHandler> customizeFooter_;
    std::set<Cover> covers_;

    std::vector<engine::Ref<UIEquipmentSlot>> instantiatedEquipmentSlots_;
    CustomizationItems scrollerEntries_;
    bool fillingItemsScroller_ = false, allowResetLoadingState_ = false, canSaveLastScrollerActiveIdx_ = false;
    float howManyItemsOnScreen_ = 0;   // 0 before the view was measured
    float fittedHeight_ = 0;           // the view's height when it was measured
    float offset1_ = 0, offset2_ = 0;  // the scroller's offset: at its first item, and at all others
    int prevActualItemIdx_ = -1;

    std::optional<int> editing_;
    std::unique_ptr<ScreenKeyboard> keyboard_;
    std::string acceptedText_[2], startText_;
    engine::Color playerNameTextBgColor_;
};
