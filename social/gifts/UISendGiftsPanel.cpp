#include "social/gifts/UISendGiftsPanel.h"

#include <algorithm>
#include <climits>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "engine/scene/Type.h"
#include "engine/storage/Settings.h"
#include "engine/text/Unicode.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"
#include "protocol/friend_info.h"
#include "services/platform/FacebookManager.h"
#include "social/friends/FriendRules.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/gifts/FriendData.h"
#include "social/gifts/UISendGiftItem.h"
#include "social/gifts/VazizoGifts.h"
#include "ui/scrollers/ScrollerController.h"
#include "ui/scrollers/WindowedList.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"
#include "ui/widgets/ButtonStateSwapper.h"
#include "ui/widgets/UIToggleGameObjectSwapper.h"

DESCRIBE(UISendGiftsPanel, UIWindow) {
    FIELDS(list, bgMain, scrollBar, noResultsGo, loadingFillScroller, blockBtn, btInvite, btFriendsTab, btAllFriendsTab,
           btRequest, btSend, tfTitle, tfSelectAll, tfNoResults, tfSearch);
    FIELDS(selectAllCheck, selectAllDisabled, selectAllColor, selectAllDisabledColor, searchInputField,
           removeSearchFocusGo, focusOnSearchGo, btGiveFocusToInputSearch, lensGO);
    METHODS(Signal_OnFriendsTabRelease, Signal_OnAllFriendsTabRelease, Signal_OnBackRelease, Signal_OnSelectAllSwitch,
            Signal_OnSendRequestRelease, Signal_OnInviteFriendsRelease, Signal_OnInputFieldChangeText,
            Signal_OnInputFieldEndEdit, Signal_OnClearInputSearch, Signal_OnGiveFocusToInputSearch, TickedCount);
    type.Method("OnShow", static_cast<void (UISendGiftsPanel::*)(bool)>(&UISendGiftsPanel::OnShow));
}

static std::string RecipientIdOf(const UIFriendData& entry) {
    return entry.friendInfo ? entry.friendInfo->user_id.value_or("") : "";
}

static bool CanBeTicked(const UIFriendData& entry) {
    return !entry.friendInfo || !RecipientIdOf(entry).empty();
}

// ---- Showing and hiding

void UISendGiftsPanel::OnShow(bool requestingGift) {
    engine::Settings& settings = engine::Settings::Shared();
    settings.SetInt(k_count, settings.GetInt(k_count) + 1);
    settings.Save();
    wasSendedRequest_ = false;
    requestingGift_ = requestingGift;
    ClearSearch();
    ShowSearchFocus(false);
    tfTitle->SetText(Translate(requestingGift ? "gifting_request_gifts_btn_label" : "gifting_send_gifts_btn_label"));
    selectAllCheck->SetIsOn(true);
    Show(btSend, !requestingGift);
    Show(btRequest, requestingGift);
    Show(btInvite, false);
    DeactivateBlock();
    UISound::Panel();
    Enter();

    ticks_.clear();
    selectItemsWithLimit_ = true;
    friendsCategory_ = FriendsCategories::AllFriends;
    SetupSections();
    VazizoGifts::Instance()->FlowEvents().AddListener(this);
}

void UISendGiftsPanel::Signal_OnBackRelease() {
    if (!Press(Gate::None)) return;
    StopFillScrollerCoroutine();
    if (auto* analytics = VazizoAnalyticsEvents::Instance(); analytics && !wasSendedRequest_)
        analytics->OnUIIncentivizationPopupDismiss("send_gift");
    Close();
}

void UISendGiftsPanel::OnLeft() {
    UIRoot::Instance()->RemoveSendGiftsPanel();
}

void UISendGiftsPanel::OnHide() {
    VazizoGifts::Instance()->FlowEvents().RemoveListener(this);
    StopFillScrollerCoroutine();
}

void UISendGiftsPanel::OnFrame() {
    if (!exiting) FollowSearchField();
    Show(removeSearchFocusGo, !searchStr_.empty());
    Show(lensGO, searchStr_.empty());
    if (searchInputField->IsFocused() == searchStrSetToDefault_) ShowSearchFocus(searchInputField->IsFocused());
    Show(loadingFillScroller, list->IsFilling());
}

// ---- Tabs and search

void UISendGiftsPanel::ChangeTab(FriendsCategories category) {
    if (!Press(Gate::None)) return;
    selectItemsWithLimit_ = true;
    ticks_.clear();
    ClearSearch();
    friendsCategory_ = category;
    SetupSections();
}

void UISendGiftsPanel::SetupSections() {
    btFriendsTab->SetSelected(friendsCategory_ == FriendsCategories::Friends);
    btAllFriendsTab->SetSelected(friendsCategory_ == FriendsCategories::AllFriends);
    StartFill();
}

void UISendGiftsPanel::ClearSearch() {
    searchStr_.clear();
    searchInputField->SetText("");
}

void UISendGiftsPanel::FollowSearchField() {
    const std::string text{engine::Trim(searchInputField->GetText())};
    if (std::exchange(searchStr_, text) != text) StartFill();
}

void UISendGiftsPanel::ShowSearchFocus(bool isFocused) {
    searchStrSetToDefault_ = !isFocused;
    tfSearch->SetText(isFocused ? "" : Translate("friends_search"));
    Show(focusOnSearchGo, isFocused);
    Show(btGiveFocusToInputSearch, !isFocused);
}

void UISendGiftsPanel::Signal_OnClearInputSearch() {
    if (!Press(Gate::None)) return;
    ClearSearch();
    StartFill();
}

void UISendGiftsPanel::Signal_OnGiveFocusToInputSearch() {
    if (Press(Gate::None)) searchInputField->Activate();
}

// ---- The list

void UISendGiftsPanel::StartFill() {
    StopFillScrollerCoroutine();
    if (Owner().IsActive()) fill_ = StartRoutine(FillScroller());
}

void UISendGiftsPanel::StopFillScrollerCoroutine() {
    fill_.Stop();
}

engine::Routine UISendGiftsPanel::FillScroller() {
    list->BeginFill([this](engine::SceneObject& row, int index) { ShowCouple(row, index); });
    Show(scrollBar, false);
    Show(noResultsGo, false);
    co_await gifts::WaitForFriends();

    const bool lacksFriends = gifts::FriendsAreAwaited();
    ListFriends();
    TickNewEntries();
    const int couples = static_cast<int>(scrollerEntries_.size() + 1) / 2;
    const int knownPeople = FriendData::GetAllFriendsCount() +
                            static_cast<int>(PlayWithFriendsManager::Instance()->GetInvitableList().size());
    FitBackground(knownPeople);
    Show(noResultsGo, couples == 0);
    tfNoResults->SetText(Translate(knownPeople > 0 && !searchStr_.empty() ? "gifting_no_friends_found"
                                   : requestingGift_                      ? "gifting_request_empty"
                                                                          : "gifting_send_empty"));
    ScrollerController& scroller = *list->Get<ScrollerController>();
    engine::RectTransform& view = *engine::RectTransform::Of(list->Owner());
    const int hiddenRows = couples - static_cast<int>(view.Height() / (scroller.itemSize + scroller.itemsSpace));
    view.SetOffsetMax({hiddenRows > 0 ? -20.0f : -3.0f, view.OffsetMax().y});

    while (entering) co_await engine::NextFrame();
    co_await list->Fill(couples, 0);
    scroller.SetupMinMaxDragIdx(0, static_cast<float>(std::max(hiddenRows, 0)));
    Show(scrollBar, hiddenRows > 0);
    CheckSelectAllStatus();
    selectItemsWithLimit_ = lacksFriends;

    if (!lacksFriends) co_return;
    while (gifts::FriendsAreAwaited()) co_await engine::NextFrame();
    StartFill();  // their answer was late
}

void UISendGiftsPanel::ListFriends() {
    const std::string key = social::Folded(searchStr_);
    scrollerEntries_.clear();
    for (const vazizo::friend_info& info : PlayWithFriendsManager::Instance()->GetFriendsList())
        if (social::Folded(info.display_name.value_or("")).find(key) != std::string::npos &&
            VazizoGifts::Instance()->CanInteractWithUser(info.user_id.value_or(""), requestingGift_))
            scrollerEntries_.push_back({.friendInfo = info});
    SortScrollEntriesList();
    if (std::ranges::none_of(scrollerEntries_, CanBeTicked)) scrollerEntries_.clear();
}

// First friends with an id on our server, then people who don't play yet, then friends without such an id. Each group
// is sorted by name.
void UISendGiftsPanel::SortScrollEntriesList() {
    std::ranges::stable_sort(scrollerEntries_, {}, [](const UIFriendData& entry) {
        if (!entry.friendInfo)
            return std::pair(1, engine::ListingKey(entry.facebookUser ? entry.facebookUser->name : ""));
        return std::pair(CanBeTicked(entry) ? 0 : 2, engine::ListingKey(entry.friendInfo->display_name.value_or("")));
    });
}

// The height depends on all known people, not on the listed ones, so that it doesn't change during a search.
void UISendGiftsPanel::FitBackground(int knownPeople) {
    constexpr float kAroundList = 250, kAroundPanel = 250;
    constexpr int kFewest = 6;
    const ScrollerController& scroller = *list->Get<ScrollerController>();
    const float room = engine::RectTransform::Of(Owner())->Height() - kAroundList - kAroundPanel;
    const int rowsFit = static_cast<int>(room / (scroller.itemSize + scroller.itemsSpace));
    const int shown = knownPeople < kFewest ? kFewest : std::min(knownPeople, 2 * rowsFit);
    const auto rows = static_cast<float>((shown + 1) / 2);
    engine::RectTransform::Of(*bgMain)->SetHeight(2 * scroller.itemsMargin + scroller.itemSize * rows + kAroundList +
                                                  scroller.itemsSpace * (rows - 1));
}

void UISendGiftsPanel::ShowCouple(engine::SceneObject& row, int index) {
    const UISendGiftCouple& couple = *row.Get<UISendGiftCouple>();
    size_t entry = 2 * static_cast<size_t>(index);
    for (UISendGiftItem* cell : {couple.SendGiftItem1.Get(), couple.SendGiftItem2.Get()}) {
        Show(cell, entry < scrollerEntries_.size());
        if (entry < scrollerEntries_.size()) cell->Setup(scrollerEntries_[entry], IsTicked(scrollerEntries_[entry]));
        entry++;
    }
}

// ---- Ticked friends

std::string UISendGiftsPanel::GetFriendDataToUniqueId(const UIFriendData& entry) {
    if (entry.friendInfo) return RecipientIdOf(entry) + "_" + entry.friendInfo->facebook_id;
    return entry.facebookUser ? entry.facebookUser->name + "_" + entry.facebookUser->pictureUrl : "";
}

int UISendGiftsPanel::GetInviteFriendsSelectAllLimit() {
    return ConfigurationManager::Instance()->GetGeneralParameter("inviteFriendsSelectAllLimit", INT_MAX);
}

void UISendGiftsPanel::TickNewEntries() {
    const int limit = selectItemsWithLimit_ ? GetInviteFriendsSelectAllLimit() : INT_MAX;
    tickable_.clear();
    for (const UIFriendData& entry : scrollerEntries_) {
        if (!CanBeTicked(entry)) continue;
        tickable_.push_back(GetFriendDataToUniqueId(entry));
        ticks_.try_emplace(tickable_.back(), std::ssize(tickable_) <= limit);
    }
}

bool UISendGiftsPanel::IsTicked(const UIFriendData& entry) const {
    const auto found = ticks_.find(GetFriendDataToUniqueId(entry));
    return found != ticks_.end() && found->second;
}

int UISendGiftsPanel::TickedCount() const {
    return static_cast<int>(
        std::ranges::count_if(scrollerEntries_, [&](const auto& entry) { return IsTicked(entry); }));
}

void UISendGiftsPanel::OnFriendCheckChanged(const UIFriendData& friendData, bool value) {
    if (const auto found = ticks_.find(GetFriendDataToUniqueId(friendData)); found != ticks_.end())
        found->second = value;
    CheckSelectAllStatus();
}

void UISendGiftsPanel::CheckSelectAllStatus() {
    const bool hasAnybody = !tickable_.empty();
    Show(btSend, hasAnybody && !requestingGift_);
    Show(btRequest, hasAnybody && requestingGift_);
    Show(btInvite, !hasAnybody);
    Show(selectAllCheck, hasAnybody);
    Show(selectAllDisabled, !hasAnybody);
    tfSelectAll->SetColor(hasAnybody ? selectAllColor : selectAllDisabledColor);
    if (!hasAnybody) return;
    const int ticked = TickedCount();
    btSend->interactable = btRequest->interactable = ticked > 0;
    selectAllCheck->SetIsOn(ticked >= GetInviteFriendsSelectAllLimit() || ticked == std::ssize(tickable_));
}

void UISendGiftsPanel::Signal_OnSelectAllSwitch(bool /*isOn*/) {
    if (!list->IsFilling() && Press(Gate::None)) ToggleSelectAllFriends();
}

void UISendGiftsPanel::ToggleSelectAllFriends() {
    const bool isOn = selectAllCheck->IsOn();
    int left = isOn ? GetInviteFriendsSelectAllLimit() : 0;
    for (const std::string& id : tickable_) ticks_[id] = left-- > 0;
    btSend->interactable = btRequest->interactable = isOn && !tickable_.empty();
    list->Refresh();
}

// ---- Sending

void UISendGiftsPanel::Signal_OnSendRequestRelease() {
    if (list->IsFilling() || !Press(Gate::None)) return;
    VazizoGifts& manager = *VazizoGifts::Instance();
    gifts::UserIds recipients;
    for (const UIFriendData& entry : scrollerEntries_) {
        const std::string id = RecipientIdOf(entry);
        if (IsTicked(entry) && !id.empty() && !std::ranges::count(recipients, id) &&
            manager.CanInteractWithUser(id, requestingGift_))
            recipients.push_back(id);
    }
    if (recipients.empty()) return;
    if (requestingGift_)
        manager.RequestGifts(recipients);
    else
        manager.SendGifts(recipients);

    auto* analytics = VazizoAnalyticsEvents::Instance();
    if (!analytics || UIManager::Get()->ActivePageName() == "PlayWithFriendsPage") return;
    wasSendedRequest_ = true;
    analytics->OnUIIncentivizationPopupClick("send_gift");
}

void UISendGiftsPanel::Signal_OnInviteFriendsRelease() {
    if (!list->IsFilling()) PlayWithFriendsManager::Instance()->InviteFriendsByNativeSelector();
}

void UISendGiftsPanel::ActivateBlock() {
    Show(blockBtn, true);
}

void UISendGiftsPanel::DeactivateBlock() {
    Show(blockBtn, false);
}

void UISendGiftsPanel::OnGiftFlowBegin(gifts::Flow /*flow*/) {
    ActivateBlock();
}

void UISendGiftsPanel::OnGiftFlowEnd(gifts::Flow /*flow*/, bool /*success*/) {
    DeactivateBlock();
    UISound::Play("menu_stats_upgrade_ready");
    selectItemsWithLimit_ = true;
    selectAllCheck->SetIsOn(true);
    ToggleSelectAllFriends();
    StartFill();
}
