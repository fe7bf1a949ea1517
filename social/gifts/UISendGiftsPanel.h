#pragma once
// The player ticks friends, and sends each a gift or asks each for one. Those in their cooldown are not listed.
#include <map>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "social/friends/UIFriendData.h"
#include "social/gifts/types.h"
#include "ui/UIWindow.h"

class ButtonStateSwapper;
class UIToggleGameObjectSwapper;
class WindowedList;
namespace engine {
class Button;
class InputField;
class Text;
}  // namespace engine

class UISendGiftsPanel : public UIWindow, public gifts::FlowEventsListener {
public:
    enum class FriendsCategories { NONE = -1, Friends, AllFriends };  // the tabs; both list the same friends
    static constexpr const char* k_count = "send_gift_count";

    // Set by the scene
    engine::Ref<WindowedList> list;
    engine::Ref<engine::SceneObject> bgMain, scrollBar, noResultsGo, loadingFillScroller, blockBtn, btInvite;
    engine::Ref<ButtonStateSwapper> btFriendsTab, btAllFriendsTab;
    engine::Ref<engine::Button> btRequest, btSend;
    engine::Ref<engine::Text> tfTitle, tfSelectAll, tfNoResults, tfSearch;
    engine::Ref<UIToggleGameObjectSwapper> selectAllCheck;
    engine::Ref<engine::SceneObject> selectAllDisabled;
    engine::Color selectAllColor = engine::Color::White(), selectAllDisabledColor{0.7f, 0.7f, 0.7f, 1};
    engine::Ref<engine::InputField> searchInputField;
    engine::Ref<engine::SceneObject> removeSearchFocusGo, focusOnSearchGo, btGiveFocusToInputSearch, lensGO;

    using UIWindow::OnShow;
    void OnShow(bool requestingGift);
    void OnHide() override;
    void OnBackButtonAction() override { Signal_OnBackRelease(); }

    void OnGiftFlowBegin(gifts::Flow flow) override;
    void OnGiftFlowEnd(gifts::Flow flow, bool success) override;
    void OnFriendCheckChanged(const UIFriendData& friendData, bool value);
    int TickedCount() const;

    void Signal_OnFriendsTabRelease() { ChangeTab(FriendsCategories::Friends); }
    void Signal_OnAllFriendsTabRelease() { ChangeTab(FriendsCategories::AllFriends); }
    void Signal_OnBackRelease();
    void Signal_OnSelectAllSwitch(bool isOn);
    void Signal_OnSendRequestRelease();
    void Signal_OnInviteFriendsRelease();
    void Signal_OnInputFieldChangeText(const std::string& /*text*/) { FollowSearchField(); }
    void Signal_OnInputFieldEndEdit(const std::string& /*text*/) { FollowSearchField(); }
    void Signal_OnClearInputSearch();
    void Signal_OnGiveFocusToInputSearch();

    void OnFrame() override;

private:
    void OnLeft() override;
    void ActivateBlock();
    void DeactivateBlock();
    void ChangeTab(FriendsCategories category);
    void SetupSections();
    void ClearSearch();
    void FollowSearchField();
    void ShowSearchFocus(bool isFocused);

    void StartFill();
    void StopFillScrollerCoroutine();
    engine::Routine FillScroller();
    void ListFriends();
    void SortScrollEntriesList();
    void FitBackground(int knownPeople);
    void ShowCouple(engine::SceneObject& row, int index);

    static std::string GetFriendDataToUniqueId(const UIFriendData& entry);
    static int GetInviteFriendsSelectAllLimit();
    void TickNewEntries();
    bool IsTicked(const UIFriendData& entry) const;
    void ToggleSelectAllFriends();
    void CheckSelectAllStatus();

    bool requestingGift_ = false;
    FriendsCategories friendsCategory_ = FriendsCategories::AllFriends;
    std::vector<UIFriendData> scrollerEntries_;
    std::vector<std::string> tickable_;  // unique ids of the entries that can be ticked, in the same order
    std::map<std::string, bool> ticks_;  // by unique id; kept during a search
    bool selectItemsWithLimit_ = true;   // the next fill ticks no more than select-all would
    std::string searchStr_;
    bool searchStrSetToDefault_ = true;
    bool wasSendedRequest_ = false;  // the request was sent, and reported to analytics
    engine::RoutineHandle fill_;
};
