#pragma once
// Friends to challenge and people to invite, under a search field: the template social/friends/List, which the page and
// the panel both hold. Its rows are UIFriendItems on a WindowedList.
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "social/friends/UIFriendData.h"

class UIFriendItem;
class WindowedList;
namespace engine {
class InputField;
}

class UIFriendsList : public engine::Component {
public:
    // Set by the scene
    engine::Ref<WindowedList> rows;
    engine::Ref<engine::InputField> searchInputField;
    engine::Ref<engine::SceneObject> removeSearchFocusGo, magnifierIcon, focusOnSearchGo;
    engine::Ref<engine::SceneObject> loadingFillScroller, scrollBar, noFriendsGo, challengeSentFx;
    bool recentVisitorsFirst = false;

    // A call to invite more follows so many people each, by the last interval from then on. None in a search.
    static std::vector<UIFriendData> Entries(const std::vector<vazizo::friend_info>& friends,
                                             const std::vector<FacebookUser>& invitable, const std::string& search,
                                             const std::vector<int>& intervals);

    void Open(int firstEntry);  // without a search
    void RefillScroller();
    void StopFill();
    void RestoreSpriteCache();  // Open has made room in it

    int Position() const;  // the entry at the top
    int Count() const { return static_cast<int>(entries_.size()); }
    int RowCount() const;  // that exist

    // For the rows
    std::vector<UIFriendItem*> ShownRows() const;
    void RefreshFriends();
    void UpdateFriendStatus(const vazizo::friend_info& info);
    void UpdateFbSpamInviteBtns();
    void UpdateInvitablesBtns();
    void OnInviteRequestSent() { UpdateFbSpamInviteBtns(); }
    void SpamInviteRequestSent(bool success);  // rests those of the manager's random invitation
    void StartChallengeSentFxPrefab(engine::Vector3 position);

    void Signal_OnInputFieldChangeText();
    void Signal_OnInputFieldEndEdit() { Signal_OnInputFieldChangeText(); }
    void Signal_OnClearInputSearch();
    void Signal_OnGiveFocusToInputSearch();

    void OnEnable() override;
    void OnFrame() override;

private:
    engine::Routine FillScroller();
    void ListEntries();
    std::vector<vazizo::friend_info> SortedFriends() const;
    void MakeRoomForAvatars() const;

    std::vector<UIFriendData> entries_;
    std::string search_;
    int firstEntry_ = 0;
    int spriteCacheSize_ = 0;  // as it was; below 1: no limit, or not known
    bool needsFill_ = false;
    engine::RoutineHandle fill_;
};
