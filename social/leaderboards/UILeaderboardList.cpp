#include "social/leaderboards/UILeaderboardList.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "engine/scene/Type.h"
#include "social/leaderboards/UILeaderboardItem.h"
#include "ui/scrollers/ScrollerController.h"
#include "ui/scrollers/WindowedList.h"
#include "ui/Show.h"

DESCRIBE(UILeaderboardList) {
    type.Needs<WindowedList>();
    FIELDS(loadingFillScroller, scrollBar);
    METHODS(OnPlayerAvatarReceived, IsFilling, Position);
}

WindowedList& UILeaderboardList::List() const {
    return *Get<WindowedList>();
}

bool UILeaderboardList::IsPlayer(const vazizo::leaderboard_entry& entry) {
    const std::string& id = PlayerData::Instance()->userData.id;
    return entry.user_id == id || entry.facebook_id == id;
}

void UILeaderboardList::BeginFill() {
    Show(loadingFillScroller, true);
    Show(scrollBar, false);
    List().BeginFill([this](engine::SceneObject& row, int index) {
        if (index >= std::ssize(entries_)) return;
        auto& item = *row.Get<UILeaderboardItem>();
        item.Setup(entries_[index], index == playerIndex_, asFriends_);
        item.RetrieveData();
    });
}

engine::Routine UILeaderboardList::Fill(Entries entries, std::optional<vazizo::leaderboard_entry> own, bool asFriends,
                                        int first) {
    entries_ = std::move(entries);
    asFriends_ = asFriends;
    const auto found = std::ranges::find_if(entries_, IsPlayer);
    playerIndex_ = found == entries_.end() ? -1 : static_cast<int>(found - entries_.begin());
    co_await List().Fill(static_cast<int>(entries_.size()), first);
    if (own) {
        for (engine::SceneObject* pin : {List().pinnedTop.Get(), List().pinnedBottom.Get()})
            pin->Get<UILeaderboardItem>()->Setup(*own, true, asFriends);
        List().Pin(playerIndex_);
    }
    ShowRows(false);
    co_await engine::NextFrame();  // built-in avatars and the pinned row are ready then
    ShowRows(true);
    Show(loadingFillScroller, false);
    Show(scrollBar, IsLongerThanView());
    if (own && playerIndex_ < 0) Show(List().pinnedBottom, true);
}

void UILeaderboardList::GiveUp() {
    if (!IsFilling()) return;
    entries_.clear();
    List().EndFill();
    ShowRows(false);
    Show(loadingFillScroller, false);
}

bool UILeaderboardList::IsFilling() const {
    return List().IsFilling();
}

int UILeaderboardList::Position() const {
    return Get<ScrollerController>()->GetActualItemIdx();
}

bool UILeaderboardList::IsLongerThanView() const {
    return std::ssize(entries_) > List().RowsOnScreen();
}

void UILeaderboardList::ShowRows(bool shown) {
    if (!IsFilling()) Show(Get<ScrollerController>()->scrollerContent, shown && !entries_.empty());
}

void UILeaderboardList::UpdateFriendStatus(const vazizo::friend_info& info) {
    if (IsFilling() || !asFriends_) return;
    for (UILeaderboardItem* item : Owner().GetAllBelow<UILeaderboardItem>(true))
        if (item->ItemFriendInfo() && item->ItemFriendInfo()->user_id == info.user_id) item->UpdateFriendStatus(info);
}

// Also the pinned rows that are hidden just now.
void UILeaderboardList::OnPlayerAvatarReceived() {
    for (UILeaderboardItem* item : Owner().GetAllBelow<UILeaderboardItem>(true)) item->OnPlayerAvatarReceived();
}
