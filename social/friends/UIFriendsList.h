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

    // Among the people to invite are prompts to invite more: after intervals[0] people, after intervals[1] more, and so
    // on; the last interval repeats. During a search there are none.
    static std::vector<UIFriendData> Entries(const std::vector<vazizo::friend_info>& friends,
                                             const std::vector<FacebookUser>& invitable, const std::string& search,
                                             const std::vector<int>& intervals);

    void Open(int firstEntry);  // clears the search
    void RefillScroller();
    void StopFill();
    void RestoreSpriteCache();  // to its size before Open

    int Position() const;  // the entry at the top
    int Count() const { return static_cast<int>(entries_.size()); }
    int RowCount() const;  // row objects

    // For the rows
    std::vector<UIFriendItem*> ShownRows() const;
    void RefreshFriends();
    void UpdateFriendStatus(const vazizo::friend_info& info);
    void UpdateFbSpamInviteBtns();
    void UpdateInvitablesBtns();
    void OnInviteRequestSent() { UpdateFbSpamInviteBtns(); }
    void SpamInviteRequestSent(bool success);  // starts the cooldowns of all who got the random invitation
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
    int spriteCacheSize_ = 0;  // before Open; below 1: no limit, or unknown
    bool needsFill_ = false;
    engine::RoutineHandle fill_;
};
