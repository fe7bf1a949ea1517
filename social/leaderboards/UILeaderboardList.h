#pragma once
// The rows of a leaderboard on a WindowedList. The player's own row is pinned to the edge while it is out of view.
#include <optional>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "protocol/forward.h"
#include "protocol/leaderboard_entry.h"

class WindowedList;

class UILeaderboardList : public engine::Component {
public:
    using Entries = std::vector<vazizo::leaderboard_entry>;

    engine::Ref<engine::SceneObject> loadingFillScroller;  // shows during a fill
    engine::Ref<engine::SceneObject> scrollBar;            // shows beside a long list

    static bool IsPlayer(const vazizo::leaderboard_entry& entry);

    // BeginFill hides the rows. Then call Fill, which shows them, or GiveUp, which leaves them hidden.
    void BeginFill();
    engine::Routine Fill(Entries entries, std::optional<vazizo::leaderboard_entry> own, bool asFriends, int first);
    void GiveUp();
    bool IsFilling() const;

    const Entries& ShownEntries() const { return entries_; }
    int Position() const;  // the entry at the top
    bool IsLongerThanView() const;
    void ShowRows(bool shown);  // does nothing during a fill
    void UpdateFriendStatus(const vazizo::friend_info& info);
    void OnPlayerAvatarReceived();

private:
    WindowedList& List() const;

    Entries entries_;
    int playerIndex_ = -1;
    bool asFriends_ = false;
};
