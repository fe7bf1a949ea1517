#include "social/network/UIFriendsInvitePanel.h"

#include <algorithm>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/text/StringUtils.h"
#include "engine/storage/Settings.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "social/friends/FriendRules.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/network/UIFriendInviteCouple.h"
#include "social/network/UIFriendInviteItem.h"
#include "ui/scrollers/ScrollerController.h"
#include "ui/scrollers/WindowedList.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"
#include "ui/widgets/UIToggleGameObjectSwapper.h"

DESCRIBE(UIFriendsInvitePanel, UIWindow) {
    FIELDS(bgMain, frameHeight, tfDescr, btInvite, list, selectAllCheck, selectAllDisabled, scrollBar,
           loadingFillScroller, tfSelectAll, selectAllColor);
    METHODS(OnShow, Count, Signal_OnSelectAllSwitch, Signal_OnInviteRelease, Signal_OnBackRelease);
}

void UIFriendsInvitePanel::OnShow(const std::string& origin) {
    engine::Settings& settings = engine::Settings::Shared();
    settings.SetInt(k_count, settings.GetInt(k_count) + 1);
    settings.Save();
    openedByItself_ = origin == "Popup";
    hasInvited_ = false;
    tfDescr->SetText(Translate("friends_invite_propose_info",
                               Vosk::Core::StringUtils::FormatGroupSeparator(social::ReferralCoins())));
    UISound::Panel();
    Enter();
    Refill();
}

// --- The list

void UIFriendsInvitePanel::Refill() {
    StopFillScrollerCoroutine();
    fill_ = StartRoutine(FillScroller());
}

void UIFriendsInvitePanel::StopFillScrollerCoroutine() {
    fill_.Stop();
    if (list->IsFilling()) list->EndFill();
    Show(loadingFillScroller, false);
}

engine::Routine UIFriendsInvitePanel::FillScroller() {
    ChooseEntries();
    FitWindow();
    CheckSelectAllStatus();
    Show(scrollBar, false);
    Show(loadingFillScroller, true);
    list->BeginFill([this](engine::SceneObject& row, int index) { ShowCouple(row, index); });
    while (entering) co_await engine::NextFrame();

    const int couples = (Count() + 1) / 2;
    co_await list->Fill(couples, 0);
    Show(scrollBar, couples > list->RowsOnScreen());
    Show(loadingFillScroller, false);
}

void UIFriendsInvitePanel::ChooseEntries() {
    const int limit = ConfigurationManager::Instance()->GetGeneralParameter("inviteFriendsLimit", 50);
    std::vector<FacebookUser> users = social::RestedInvitables();
    if (std::ssize(users) > limit)
        users = social::Draw(std::move(users), limit);
    else
        social::SortByName(users);
    entries_.clear();
    for (FacebookUser& user : users) entries_.push_back({std::move(user)});
}

void UIFriendsInvitePanel::FitWindow() {
    constexpr float kRoomAround = 250;
    constexpr int kLeastRows = 3;
    const ScrollerController& scroller = *list->Get<ScrollerController>();
    const float pitch = scroller.itemSize + scroller.itemsSpace;
    const auto fitting =
        static_cast<int>((engine::RectTransform::Of(Owner())->Size().y - kRoomAround - frameHeight) / pitch);
    const int rows = std::max(kLeastRows, std::min((Count() + 1) / 2, fitting));
    bgMain->SetHeight(frameHeight + pitch * static_cast<float>(rows) + 1);
}

void UIFriendsInvitePanel::ShowCouple(engine::SceneObject& row, int index) const {
    const UIFriendInviteCouple& couple = *row.Get<UIFriendInviteCouple>();
    int entry = 2 * index;
    for (UIFriendInviteItem* cell : {couple.FriendInviteItem1.Get(), couple.FriendInviteItem2.Get()}) {
        Show(cell, entry < Count());
        if (entry < Count()) cell->Setup(entries_[entry].user, entries_[entry].isTicked);
        ++entry;
    }
}

// --- Ticked friends

void UIFriendsInvitePanel::OnFriendCheckChanged(const FacebookUser& user, bool value) {
    for (Entry& entry : entries_)
        if (entry.user.id == user.id) entry.isTicked = value;
    CheckSelectAllStatus();
}

void UIFriendsInvitePanel::CheckSelectAllStatus() {
    const bool hasAny = !entries_.empty();
    Show(selectAllCheck, hasAny);
    Show(selectAllDisabled, !hasAny);
    tfSelectAll->SetColor(hasAny ? selectAllColor : engine::Color{0.7f, 0.7f, 0.7f, 1});
    selectAllCheck->SetIsOn(std::ranges::all_of(entries_, &Entry::isTicked));
    btInvite->interactable = std::ranges::any_of(entries_, &Entry::isTicked);
}

void UIFriendsInvitePanel::Signal_OnSelectAllSwitch(bool isOn) {
    if (!Press(Gate::None)) return;
    for (Entry& entry : entries_) entry.isTicked = isOn;
    for (UIFriendInviteItem* cell : list->Owner().GetAllBelow<UIFriendInviteItem>(true)) cell->SetCheckActive(isOn);
    CheckSelectAllStatus();
}

// --- Inviting

std::vector<FacebookUser> UIFriendsInvitePanel::Chosen() const {
    std::vector<FacebookUser> chosen;
    for (const auto& [user, isTicked] : entries_)
        if (isTicked && PlayWithFriendsManager::Get()->CanInteractWithFriend(user.name)) chosen.push_back(user);
    return chosen;
}

void UIFriendsInvitePanel::Signal_OnInviteRelease() {
    if (list->IsFilling() || !Press()) return;
    GameManager::Instance()->SaveLastFacebookFriendsInviteDate();
    const std::vector<FacebookUser> chosen = Chosen();
    if (chosen.empty()) return;

    FacebookManager::Ids ids;
    for (const FacebookUser& user : chosen) ids.push_back(user.id);
    PlayWithFriendsManager::Get()->SendInviteRequest(
        ids, [self = engine::Ref<UIFriendsInvitePanel>(this), chosen](bool success, const auto&) {
            if (self && success) self->OnInvited(chosen);
        });
    hasInvited_ = true;
    if (auto* analytics = openedByItself_ ? VazizoAnalyticsEvents::Instance() : nullptr)
        analytics->OnUIIncentivizationPopupClick("invite_friends");
}

// The ticks may have changed since the invitations were sent, and the panel may be closed.
void UIFriendsInvitePanel::OnInvited(const std::vector<FacebookUser>& invited) {
    for (const FacebookUser& user : invited) social::StartInviteCooldown(user);
    engine::Settings::Shared().Save();
    if (exiting || !Owner().IsActive()) return;
    Refill();
    UISound::Panel();
}

// --- Closing

void UIFriendsInvitePanel::Signal_OnBackRelease() {
    if (!Press()) return;
    StopFillScrollerCoroutine();
    if (auto* analytics = openedByItself_ && !hasInvited_ ? VazizoAnalyticsEvents::Instance() : nullptr)
        analytics->OnUIIncentivizationPopupDismiss("invite_friends");
    Close();
    GameManager::Instance()->SaveLastFacebookFriendsInviteDate();
}

void UIFriendsInvitePanel::OnLeft() {
    UIRoot::Instance()->RemoveFriendsInvitePanel();
}
