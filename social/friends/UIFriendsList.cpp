#include "social/friends/UIFriendsList.h"

#include <algorithm>
#include <tuple>

#include "app/resources/MemoryInfo.h"
#include "config/ConfigurationManager.h"
#include "engine/storage/Settings.h"
#include "engine/text/Unicode.h"
#include "engine/ui/controls/InputField.h"
#include "social/friends/FriendRules.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/friends/UIFriendItem.h"
#include "ui/scrollers/ScrollerController.h"
#include "ui/scrollers/WindowedList.h"
#include "ui/shell/SpriteCacheManager.h"
#include "ui/Show.h"
#include "ui/UISound.h"

DESCRIBE(UIFriendsList) {
    FIELDS(rows, searchInputField, removeSearchFocusGo, magnifierIcon, focusOnSearchGo, loadingFillScroller, scrollBar,
           noFriendsGo, challengeSentFx, recentVisitorsFirst);
    METHODS(Position, Count, RowCount, Signal_OnInputFieldChangeText, Signal_OnInputFieldEndEdit,
            Signal_OnClearInputSearch, Signal_OnGiveFocusToInputSearch);
}

// --- What is listed

std::vector<UIFriendData> UIFriendsList::Entries(const std::vector<vazizo::friend_info>& friends,
                                                 const std::vector<FacebookUser>& invitable, const std::string& search,
                                                 const std::vector<int>& intervals) {
    auto matches = [wanted = social::Folded(search)](const std::string& name) {
        return social::Folded(name).find(wanted) != std::string::npos;
    };
    std::vector<UIFriendData> entries;
    for (const vazizo::friend_info& info : friends)
        if (matches(info.display_name.value_or(""))) entries.push_back({.friendInfo = info});

    size_t interval = 0;
    int sinceCall = 0;
    for (const FacebookUser& user : invitable) {
        if (matches(user.name)) entries.push_back({.facebookUser = user});
        if (!search.empty() || intervals.empty() || &user == &invitable.back()) continue;
        if (++sinceCall < intervals[interval]) continue;
        entries.push_back({.isFbSpamInvite = true});
        sinceCall = 0;
        interval = std::min(interval + 1, intervals.size() - 1);
    }
    return entries;
}

// The sort keys are computed before sorting, because the key of the last visit depends on the time.
std::vector<vazizo::friend_info> UIFriendsList::SortedFriends() const {
    const PlayWithFriendsManager& manager = *PlayWithFriendsManager::Get();
    const std::vector<vazizo::friend_info>& friends = manager.GetFriendsList();
    std::vector<std::tuple<bool, double, bool, uint64_t, std::u32string, size_t>> keys;
    for (const vazizo::friend_info& info : friends)
        keys.emplace_back(!info.is_online, recentVisitorsFirst ? manager.GetSortIdxForRecentlyOnlineSorting(info) : 0,
                          !info.challengeable, UINT64_MAX - info.total_winnings,
                          engine::ListingKey(info.display_name.value_or("")), keys.size());
    std::ranges::sort(keys);
    std::vector<vazizo::friend_info> sorted;
    for (const auto& key : keys) sorted.push_back(friends[std::get<5>(key)]);
    return sorted;
}

void UIFriendsList::ListEntries() {
    std::vector<FacebookUser> invitable = PlayWithFriendsManager::Get()->GetInvitableList();
    social::SortByName(invitable);
    entries_ = Entries(SortedFriends(), invitable, search_,
                       ConfigurationManager::Instance()->GetFacebookInviteSpamRepeatIntervals());
}

// --- Filling

void UIFriendsList::Open(int firstEntry) {
    firstEntry_ = firstEntry;
    search_.clear();
    searchInputField->SetText("");
    spriteCacheSize_ = SpriteCacheManager::Instance()->GetCacheSize(SpriteCacheManager::TEMPORARY_CATEGORY);
    RefillScroller();
}

void UIFriendsList::RefillScroller() {
    StopFill();
    needsFill_ = true;
    if (Owner().IsActive()) fill_ = StartRoutine(FillScroller());
}

// RefillScroller may have been called while another section of the page was shown.
void UIFriendsList::OnEnable() {
    Show(challengeSentFx, false);
    if (needsFill_) RefillScroller();
}

void UIFriendsList::StopFill() {
    fill_.Stop();
    needsFill_ = false;
    if (rows->IsFilling()) rows->EndFill();
}

engine::Routine UIFriendsList::FillScroller() {
    Show(scrollBar, false);
    Show(noFriendsGo, false);
    rows->BeginFill([this](engine::SceneObject& row, int entry) {
        if (entry < Count()) row.Get<UIFriendItem>()->Setup(entries_[entry], this);
    });
    co_await engine::EndOfFrame();
    co_await social::AwaitFriends();

    ListEntries();
    MakeRoomForAvatars();
    co_await rows->Fill(Count(), std::exchange(firstEntry_, 0));
    Show(scrollBar, Count() > rows->RowsOnScreen());
    Show(noFriendsGo, entries_.empty() && search_.empty());

    const PlayWithFriendsManager& manager = *PlayWithFriendsManager::Get();
    needsFill_ = manager.IsFriendsRequesting;
    while (manager.IsFriendsRequesting) co_await engine::NextFrame();
    if (needsFill_) RefillScroller();  // the answer was late
}

void UIFriendsList::MakeRoomForAvatars() const {
    if (spriteCacheSize_ <= 0) return;
    const int most = MemoryInfo::GetDeviceRamCategory() == MemoryInfo::RamCategory::Small ? 25 : 250;
    const auto friends = static_cast<int>(PlayWithFriendsManager::Get()->GetFriendsList().size());
    SpriteCacheManager::Instance()->SetCacheSize(SpriteCacheManager::TEMPORARY_CATEGORY,
                                                 std::max(spriteCacheSize_, std::min(most, friends)));
}

void UIFriendsList::RestoreSpriteCache() {
    if (SpriteCacheManager* cache = spriteCacheSize_ > 0 ? SpriteCacheManager::Instance() : nullptr)
        cache->SetCacheSize(SpriteCacheManager::TEMPORARY_CATEGORY, spriteCacheSize_);
}

int UIFriendsList::Position() const {
    return rows->Get<ScrollerController>()->GetActualItemIdx();
}

int UIFriendsList::RowCount() const {
    return rows->Get<ScrollerController>()->ItemsPoolSize();
}

// --- The rows

std::vector<UIFriendItem*> UIFriendsList::ShownRows() const {
    return rows->Owner().GetAllBelow<UIFriendItem>(false);
}

void UIFriendsList::RefreshFriends() {
    for (UIFriendItem* row : ShownRows()) row->Refresh();
}

void UIFriendsList::UpdateFriendStatus(const vazizo::friend_info& info) {
    auto isHis = [&](const UIFriendData& entry) {
        return entry.friendInfo && entry.friendInfo->user_id == info.user_id;
    };
    for (UIFriendData& entry : entries_)
        if (isHis(entry)) entry.friendInfo = info;
    for (UIFriendItem* row : rows->Owner().GetAllBelow<UIFriendItem>(true))
        if (isHis(row->GetUIFriendData())) row->UpdateStatus(info);
}

void UIFriendsList::UpdateFbSpamInviteBtns() {
    for (UIFriendItem* row : ShownRows())
        if (row->GetUIFriendData().isFbSpamInvite) row->Refresh();
}

void UIFriendsList::UpdateInvitablesBtns() {
    for (UIFriendItem* row : ShownRows())
        if (row->GetUIFriendData().facebookUser) row->Refresh();
}

void UIFriendsList::SpamInviteRequestSent(bool success) {
    if (!success) return;
    const PlayWithFriendsManager& manager = *PlayWithFriendsManager::Get();
    for (const std::string& id : manager.GetFbIdsSpamInviteSent())
        if (FacebookUser user; manager.GetInvitable(id, user)) social::StartInviteCooldown(user);
    engine::Settings::Shared().Save();
    UpdateFbSpamInviteBtns();
    UpdateInvitablesBtns();
}

void UIFriendsList::StartChallengeSentFxPrefab(engine::Vector3 position) {
    UISound::Play("menu_selected_opponent");
    challengeSentFx->SetPosition(position);
    ShowAnew(challengeSentFx);
}

// --- The search

void UIFriendsList::Signal_OnInputFieldChangeText() {
    const std::string text(engine::Trim(searchInputField->GetText()));
    if (text == search_) return;
    search_ = text;
    RefillScroller();
}

void UIFriendsList::Signal_OnClearInputSearch() {
    UISound::Click();
    searchInputField->Deactivate();
    searchInputField->SetText("");
}

void UIFriendsList::Signal_OnGiveFocusToInputSearch() {
    UISound::Click();
    searchInputField->Activate();
}

void UIFriendsList::OnFrame() {
    Show(removeSearchFocusGo, !search_.empty());
    Show(magnifierIcon, search_.empty());
    Show(focusOnSearchGo, searchInputField->IsFocused());
    Show(loadingFillScroller, rows->IsFilling());
}
