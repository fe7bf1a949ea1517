#include "social/gifts/UIPlayWithFriendsInboxSection.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "app/UserPlayerPrefsHandler.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "economy/currency/UICoinsFeedback.h"
#include "economy/currency/UICurrencyBar.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/UIImage.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/friends/UIPlayWithFriendsPage.h"
#include "social/gifts/FriendData.h"
#include "social/gifts/UIGiftRequestItem.h"
#include "social/gifts/VazizoGifts.h"
#include "ui/effects/UIFloatingImageController.h"
#include "ui/scrollers/ScrollerController.h"
#include "ui/scrollers/WindowedList.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIPlayWithFriendsInboxSection) {
    FIELDS(list, scrollerRootGo, scrollBar, noGiftsGo, loadingFeedback, acceptAllButton, requestButton, inviteButton,
           inviteButtonAvailable, coinsAnim, coinsAnimDuration);
    METHODS(Signal_OnAcceptAllRelease, Signal_OnRequestRelease, Signal_OnInviteRelease, IsCoinsAnimActive);
}

static UIPlayWithFriendsPage& PageOfInbox() {
    return *UIRoot::Instance()->PlayWithFriendsPage.Get();
}

// Lets the currency bar update again. The page stops that during a flow, so that the bar counts up while the coins fly.
static void LetBarCountGifts() {
    CurrencyBarManager* bars = CurrencyBarManager::Get();
    if (!bars) return;
    if (UICurrencyBar* bar = bars->SetUpdateInterfaceEnabled(true).CurrencyBar()) bar->UpdateInterface();
}

void UIPlayWithFriendsInboxSection::OnCreate() {
    noiseVectorMinOrig_ = coinsAnim->noiseVectorMin;
    noiseVectorMaxOrig_ = coinsAnim->noiseVectorMax;
}

void UIPlayWithFriendsInboxSection::OnEnable() {
    lastScrollerActualItemIdx_ = 0;
    RefillScroller();
    coinsAnimStartTime_ = -1;
    coinsAnim->ResetAll();
}

// A lost connection may take the page away while a fill or an answer plays.
void UIPlayWithFriendsInboxSection::OnDisable() {
    if (GameAudioManager* audio = GameAudioManager::Instance()) audio->StopSound("menu_money_in");
    if (!std::exchange(holdsBlock_, false) || !UIRoot::Instance()) return;
    LetBarCountGifts();
    if (UIPlayWithFriendsPage* page = UIRoot::Instance()->PlayWithFriendsPage) page->DeactivateBlock();
}

// ---- The list

void UIPlayWithFriendsInboxSection::RefillScroller() {
    fill_.Stop();
    fill_ = StartRoutine(FillScroller());
}

engine::Routine UIPlayWithFriendsInboxSection::FillScroller() {
    holdsBlock_ = true;
    PageOfInbox().ActivateBlock();
    ShowButtons(false);
    Show(noGiftsGo, false);
    Show(scrollBar, false);
    Show(scrollerRootGo, true);
    list->BeginFill([this](engine::SceneObject& row, int entry) {
        if (entry < std::ssize(scrollerEntries_)) row.Get<UIGiftRequestItem>()->Setup(scrollerEntries_[entry], this);
    });
    Show(loadingFeedback, gifts::FriendsAreAwaited());
    co_await gifts::WaitForFriends();
    Show(loadingFeedback, false);

    CreateGiftingScrollerEntriesList();
    co_await list->Fill(static_cast<int>(scrollerEntries_.size()), lastScrollerActualItemIdx_);
    const bool isEmpty = scrollerEntries_.empty(), scrolls = list->Count() > list->RowsOnScreen();
    if (!scrolls) list->Get<ScrollerController>()->SetupMinMaxDragIdx(0, 0);  // otherwise it would sink to the middle
    Show(scrollBar, scrolls);
    Show(noGiftsGo, isEmpty);
    Show(scrollerRootGo, !isEmpty);
    if (isEmpty && std::exchange(acceptedAGift_, false)) CountEmptiedInbox();
    ShowButtons(true);
    UnlockScroller();
    holdsBlock_ = false;
    PageOfInbox().DeactivateBlock();
}

void UIPlayWithFriendsInboxSection::CreateGiftingScrollerEntriesList() {
    using enum UIGiftData::GiftType;
    const VazizoGifts& manager = *VazizoGifts::Instance();
    const gifts::UserIds toReturn = manager.GetAllIdsOfGiftsToReturn();
    scrollerEntries_.clear();
    for (const GiftData& gift : manager.GetAllReceivedGifts()) {
        const bool canReturn = std::ranges::count(toReturn, gift.CoreDetails.Id) > 0;
        scrollerEntries_.push_back({gift, gift.IsFreeGift ? FREE
                                          : canReturn     ? GIFT_TO_ACCEPT_AND_RETURN
                                                          : GIFT_TO_ACCEPT});
    }
    for (const auto& requests :
         {manager.GetAllFulfillableGiftRequests(), manager.GetAllFulfillableGiftSuggestedRequests()})
        for (const GiftData& request : requests) scrollerEntries_.push_back({request, GIFT_TO_SEND});
}

void UIPlayWithFriendsInboxSection::ShowButtons(bool shown) {
    const bool hasMany = scrollerEntries_.size() >= 2;
    Show(acceptAllButton, shown && hasMany);
    Show(requestButton, shown && !hasMany);
    Show(inviteButton, shown && !hasMany && inviteButtonAvailable);
}

// After the player has emptied the inbox a few times, the panel for sending gifts opens.
void UIPlayWithFriendsInboxSection::CountEmptiedInbox() {
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    UserPlayerPrefsHandler& saved = *UserPlayerPrefsHandler::Get();
    const int waitTime = configuration.GetGeneralParameter("giftPopupCounterWaitTime", -1);
    const auto now = static_cast<int>(PlayerData::currentServerUnixTimestamp() / 1000);
    if (waitTime == -1 || now - saved.GetGiftPopupLastCounterUpdateDate() < waitTime) return;

    int counter = saved.GetGiftPopupCounter() + 1;
    if (const int goal = configuration.GetGeneralParameter("giftPopupCounter", -1); goal != -1 && counter >= goal) {
        if (AreThereSomeAvailableFriendsToGift()) UIRoot::Instance()->ShowSendGiftsPanel(false);
        counter = 0;
    }
    saved.SetGiftPopupCounter(counter);
    saved.SetGiftPopupLastCounterUpdateDate(now);
}

bool UIPlayWithFriendsInboxSection::AreThereSomeAvailableFriendsToGift() {
    return std::ranges::any_of(FriendData::GetAllFriends(), [](const FriendData& each) {
        return !each.CoreDetails.Id.empty() && VazizoGifts::Instance()->CanInteractWithUser(each.CoreDetails.Id, false);
    });
}

gifts::UserIds UIPlayWithFriendsInboxSection::GetUserIdsOfEveryScrollerEntry() const {
    gifts::UserIds ids;
    for (const UIGiftData& entry : scrollerEntries_) ids.push_back(entry.giftData.CoreDetails.Id);
    return ids;
}

static void LetInboxScroll(WindowedList& list, bool free) {
    ScrollerController& scroller = *list.Get<ScrollerController>();
    scroller.snappingOn = free;
    scroller.SetEnabled(free);
    list.Get<engine::ScrollView>()->SetEnabled(free);  // left alone, it would move a short list to the middle
}

void UIPlayWithFriendsInboxSection::LockScroller() {
    LetInboxScroll(*list, false);
}

void UIPlayWithFriendsInboxSection::UnlockScroller() {
    LetInboxScroll(*list, true);
}

// ---- Accepted gifts and requests

UIPlayWithFriendsInboxSection::Rows UIPlayWithFriendsInboxSection::GetItemsToAnimate(
    const gifts::UserIds& userIds) const {
    Rows rows;
    for (engine::SceneObject* object : list->Get<ScrollerController>()->ItemsPool()) {
        UIGiftRequestItem* row = object && object->IsActive() ? object->Get<UIGiftRequestItem>() : nullptr;
        if (row && std::ranges::count(userIds, row->Entry().giftData.CoreDetails.Id)) rows.push_back(row);
    }
    return rows;
}

void UIPlayWithFriendsInboxSection::OnGiftFlowBegin(gifts::Flow flow, const gifts::UserIds& userIds) {
    holdsBlock_ = true;
    coinsBefore_ = PlayerData::Instance()->userData.softCurrency;
    if (flow != gifts::Flow::AcceptAll) return;
    for (UIGiftRequestItem* row : GetItemsToAnimate(userIds)) row->OnAcceptAll();
}

void UIPlayWithFriendsInboxSection::OnGiftFlowEnd(gifts::Flow flow, const gifts::UserIds& userIds) {
    StartRoutine(GiftAcceptedCoroutine(flow, userIds));
}

engine::Routine UIPlayWithFriendsInboxSection::GiftAcceptedCoroutine(gifts::Flow flow, gifts::UserIds userIds) {
    holdsBlock_ = true;
    if (VazizoGifts::Instance()->LastFlowSucceeded())
        co_await PlayAnswer(flow, GetItemsToAnimate(userIds));
    else if (flow == gifts::Flow::AcceptAll && PlayerData::Instance()->userData.softCurrency > coinsBefore_)
        StartAcceptAllCoinsAnim();  // only some were refused
    else
        LetBarCountGifts();
    PageOfInbox().DeactivateBlock();
    UnlockScroller();
    RefillScroller();
}

engine::Routine UIPlayWithFriendsInboxSection::PlayAnswer(gifts::Flow flow, Rows rows) {
    // Free gifts all have the same sender, so only rows whose button was pressed count.
    std::erase_if(rows, [](const auto& row) { return row->Entry().giftData.IsFreeGift && !row->IsAnswered(); });
    SetWaitingExitAnimCompleted(static_cast<int>(rows.size()));
    for (UIGiftRequestItem* row : rows) row->OnRequestSuccess();
    co_await engine::Seconds(0.75);

    bool bringsCoins = false;
    for (UIGiftRequestItem* row : rows) {
        if (row->IsGiftRequest()) continue;
        row->OnRequestSuccess();
        bringsCoins = true;
    }
    co_await engine::Seconds(0.75);

    if (bringsCoins) {
        co_await engine::Seconds(0.5);
        if (flow == gifts::Flow::AcceptAll)
            StartAcceptAllCoinsAnim();
        else
            StartGiftAcceptedAnim(*rows.front());
        co_await engine::Seconds(0.75);
    }
    LetBarCountGifts();

    for (UIGiftRequestItem* row : rows) {
        if (!row->Owner().IsActive()) {
            waitingTotExitAnimCompleted_--;
            continue;
        }
        row->StartExitAnim();
        co_await engine::Seconds(0.1);
    }
    while (IsWaitingAllExitAnimCompleted()) co_await engine::NextFrame();
}

void UIPlayWithFriendsInboxSection::StartGiftRequestExitAnim(UIGiftRequestItem& row) {
    SetWaitingExitAnimCompleted(1);
    row.StartExitAnim();
}

void UIPlayWithFriendsInboxSection::OnGiftRequestItemAnimEnded(UIGiftRequestItem& row) {
    acceptedAGift_ = true;
    waitingTotExitAnimCompleted_ = std::max(waitingTotExitAnimCompleted_ - 1, 0);
    row.Owner().SetLocalPosition(list->Get<ScrollerController>()->IdxToLocalPosition(-5));
    row.Owner().SetActive(false);
}

void UIPlayWithFriendsInboxSection::OnFacebookRequestFailure(UIGiftRequestItem* row) {
    if (!row) row = acceptingRequestItem_;
    if (row) row->OnFacebookRequestFailure();
}

// ---- Coins

static void BurstGiftCoinsFrom(const engine::SceneObject& button) {
    UICoinsFeedback::Instance()->SpawnCoins(100, button.Position(), 0.1f);
    LetBarCountGifts();
}

void UIPlayWithFriendsInboxSection::StartGiftAcceptedAnim(UIGiftRequestItem& row) {
    acceptingRequestItem_ = &row;
    lastScrollerActualItemIdx_ = list->Get<ScrollerController>()->GetActualItemIdx();
    BurstGiftCoinsFrom(row.btAccept->Owner());
}

void UIPlayWithFriendsInboxSection::StartAcceptAllCoinsAnim() {
    UISound::Play("menu_button_collect");
    acceptingRequestItem_ = nullptr;
    BurstGiftCoinsFrom(*acceptAllButton);
}

void UIPlayWithFriendsInboxSection::StartCoinsAnim(engine::Vector3 position) {
    LetBarCountGifts();
    coinsAnimStartTime_ = TimeManager::time();
    coinsAnim->Owner().SetPosition(position);
    coinsAnim->startPos = position;
    coinsAnim->endPos = CurrencyBarManager::Get()->CurrencyBar()->softCurrencyIcon->Owner().Position();
    const float sway = engine::Distance(coinsAnim->startPos, coinsAnim->endPos) * 0.167f;
    coinsAnim->noiseVectorMin.y = sway * noiseVectorMinOrig_.y;
    coinsAnim->noiseVectorMax.y = sway * noiseVectorMaxOrig_.y;
    coinsAnim->StartSpawn();
    UISound::Play("menu_money_in");
}

void UIPlayWithFriendsInboxSection::OnFrame() {
    if (!IsCoinsAnimActive() || TimeManager::time() - coinsAnimStartTime_ <= coinsAnimDuration) return;
    GameAudioManager::Instance()->StopSound("menu_money_in");
    coinsAnim->StopSpawn();
    coinsAnimStartTime_ = -1;
}

// ---- Buttons

void UIPlayWithFriendsInboxSection::Signal_OnAcceptAllRelease() {
    PageOfInbox().OnAcceptAll();
}

void UIPlayWithFriendsInboxSection::Signal_OnRequestRelease() {
    UIRoot::Instance()->ShowSendGiftsPanel(true);
}

void UIPlayWithFriendsInboxSection::Signal_OnInviteRelease() {
    PlayWithFriendsManager::Instance()->InviteFriendsByNativeSelector();
}
