#include "social/friends/UIPlayWithFriendsPage.h"

#include <algorithm>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "customization/pages/UICustomizePage.h"
#include "engine/animation/Animator.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "screens/menu/main/MenuActions.h"
#include "social/friends/FriendRules.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/friends/UIFriendItem.h"
#include "social/friends/UIFriendsList.h"
#include "social/gifts/UIPlayWithFriendsInboxSection.h"
#include "social/gifts/VazizoGifts.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"
#include "ui/widgets/ButtonStateSwapper.h"

DESCRIBE(UIPlayWithFriendsPage, UIMenuPage) {
    FIELDS(anim, btChallenge, btSend, btInbox, playSection, sendSection, tfTitle, blockGo, inboxSection,
           disactivablesElements);
    METHODS(UpdateFriendStatus, Signal_OnPlaySectionRelease, Signal_OnSendSectionRelease, Signal_OnInboxSectionRelease,
            Signal_OnHomeRelease, Signal_OnCustomizeRelease, Signal_OnShopRelease, Signal_OnFriendRelease,
            Signal_OnBackRelease, OnBackButtonAction, OnShopPopupAppeared, OnStartRemoveShopPopup, OnForcedRemove);
}

// --- Showing and hiding

void UIPlayWithFriendsPage::Signal_OnShow() {
    UIBackgroundController& background = *UIBackgroundController::Instance();
    background.ResumeRendering();
    background.ReEnableElementsForFPS();
    background.ShowLogo(false);
    UIFriendItem::ResetCompromizeCount();
    Show(blockGo, false);
    coveringShops_ = 0;
    menus::ShowAll(disactivablesElements, true);

    CurrencyBarManager::Get()->SetLerpingActiveForBoth(false);
    UIMenuPage::Signal_OnShow();
    CurrencyBarManager::Get()->SetLerpingActiveForBoth(true);
    playSection->Open(std::exchange(*ScrollerActualItemIdx, 0));

    UISound::Panel();
    TellActivePage("OnBigPanelAppearing");
    isEntering_ = true;
    anim->Play("PopupStart", 0, 0);
    anim->Advance(0);
    anim->SetBool("entering", true);
    RaisePromotionEvent(VazizoPromoEventIds::EVENT_ENTER_PLAY_WITH_FRIENDS);
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnUIPlayWithFriendsEnter();

    VazizoGifts::Instance()->FlowEvents().AddListener(this);
    VazizoGifts::Instance()->UiRefreshRequestEvents().AddListener(this);
    SetupSection(*requestedSection);
}

void UIPlayWithFriendsPage::Signal_OnHide() {
    VazizoGifts::Instance()->FlowEvents().RemoveListener(this);
    VazizoGifts::Instance()->UiRefreshRequestEvents().RemoveListener(this);
    if (blockGo->IsActiveSelf()) DeactivateBlock();
    UnlockGiftBlocks();
    CurrencyBarManager::Get()->SetUpdateInterfaceEnabled(true);
    UIBackgroundController::Instance()->ShowLogo(true);
    UIRoot::Instance()->RemoveUserInfoPanel(false);
    UIMenuPage::Signal_OnHide();
    playSection->StopFill();
    Show(inboxSection, false);  // it fills itself, and blocks the page, whenever it becomes active
    Show(playSection, true);
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnUIPlayWithFriendsExit();
}

void UIPlayWithFriendsPage::OnDisable() {
    if (!IsLeaving()) TellActivePage("OnStartRemoveBigPanel");
    TellActivePage("OnBigPanelRemoved");
    if (playSection) playSection->RestoreSpriteCache();
}

void UIPlayWithFriendsPage::OnFrame() {
    if (IsLeaving() && anim->Current().Is("PopupStart")) {
        OnForcedRemove();
        GoToPageInternal("MainPage");
    } else if (isEntering_ && anim->Current().Is("PopupEnter") && anim->Current().time >= 1) {
        isEntering_ = false;
        TellActivePage("OnBigPanelAppeared");
    }
}

void UIPlayWithFriendsPage::GoToPageInternal(const std::string& pageName) {
    UISound::Play("menu_side_panel");
    anim->SetBool("entering", false);
    HideFigures();
    UIManager::Get()->GoToPage(pageName);
    GameManager::Instance()->OnChangingToPage(pageName, false);
}

void UIPlayWithFriendsPage::Signal_OnBackRelease() {
    if (!Press()) return;
    playSection->StopFill();
    TellActivePage("OnStartRemoveBigPanel");
    pageToGo_ = "MainPage";
    isEntering_ = false;
    anim->SetBool("entering", false);
}

void UIPlayWithFriendsPage::Signal_OnHomeRelease() {
    if (Press()) GoToPageInternal("MainPage");
}

void UIPlayWithFriendsPage::Signal_OnCustomizeRelease() {
    if (!Press()) return;
    *UICustomizePage::prevPage = "PlayWithFriendsPage";
    GoToPageInternal("HubPage");
}

void UIPlayWithFriendsPage::Signal_OnShopRelease() {
    if (Press()) menus::OpenShop(true);
}

void UIPlayWithFriendsPage::OnShopPopupAppeared() {
    ++coveringShops_;
    menus::ShowAll(disactivablesElements, false);
}

void UIPlayWithFriendsPage::OnStartRemoveShopPopup() {
    coveringShops_ = std::max(coveringShops_ - 1, 0);
    if (coveringShops_ == 0) menus::ShowAll(disactivablesElements, true);
}

void UIPlayWithFriendsPage::OnForcedRemove() {
    RaisePromotionEvent(VazizoPromoEventIds::EVENT_LEAVE_PLAY_WITH_FRIENDS);
}

// --- Sections

void UIPlayWithFriendsPage::ChooseSection(Sections section) {
    UISound::Click();
    SetupSection(section);
}

void UIPlayWithFriendsPage::SetupSection(Sections section) {
    const bool isPlay = section == Sections::playSection;
    Show(inboxSection, section == Sections::inboxSection);
    Show(sendSection, section == Sections::sendGiftSection);
    Show(playSection, isPlay);
    Show(currencyBarPlaceholder, !isPlay);
    Show(tfTitle, isPlay);
    btInbox->SetSelected(section == Sections::inboxSection);
    btSend->SetSelected(section == Sections::sendGiftSection);
    btChallenge->SetSelected(isPlay);
    *prevSectionBeforeShop = section;
    if (isPlay) playSection->RefreshFriends();
    if (auto* analytics = VazizoAnalyticsEvents::Instance())
        analytics->lastPlayWithFriendsSection = static_cast<int>(section);
}

void UIPlayWithFriendsPage::UpdateFriendStatus(const vazizo::friend_info& info) {
    playSection->UpdateFriendStatus(info);
}

void UIPlayWithFriendsPage::SaveScrollerActualItemIdx() {
    *ScrollerActualItemIdx = playSection->Position();
}

void UIPlayWithFriendsPage::RefillScroller() {
    if (*prevSectionBeforeShop != Sections::playSection) playSection->RefillScroller();
}

void UIPlayWithFriendsPage::SpamInviteRequestSent(bool success, const std::vector<std::string>& /*ids*/) {
    playSection->SpamInviteRequestSent(success);
    if (auto* analytics = success ? VazizoAnalyticsEvents::Instance() : nullptr)
        analytics->OnFacebookInviteSent(
            static_cast<int>(PlayWithFriendsManager::Get()->GetFbIdsSpamInviteSent().size()));
}

// --- Gifts

bool UIPlayWithFriendsPage::OnAcceptGift(const UIGiftData& gift) {
    using enum UIGiftData::GiftType;
    VazizoGifts& manager = *VazizoGifts::Instance();
    if (manager.FlowIsInProgress()) return false;
    const std::string id = userIdOfGiftInteraction_ = gift.giftData.CoreDetails.Id;
    if (gift.giftType == GIFT_TO_ACCEPT_AND_RETURN)
        manager.AcceptGiftAndReturn(id);
    else if (gift.giftType != GIFT_TO_SEND)
        manager.AcceptGift(id, gift.giftData.Amount);
    else if (gift.giftData.IsSuggestedGift)
        manager.AcceptGiftRequestSuggestion(id);
    else
        manager.AcceptGiftRequest(id);
    return true;
}

void UIPlayWithFriendsPage::SendGift(const std::string& userId) {
    if (VazizoGifts::Instance()->FlowIsInProgress()) return;
    userIdOfGiftInteraction_ = userId;
    VazizoGifts::Instance()->SendGifts({userId});
}

void UIPlayWithFriendsPage::OnAcceptAll() {
    VazizoGifts::Instance()->AcceptAll();
}

void UIPlayWithFriendsPage::ActivateBlock() {
    UIRoot::SetInputsEnabled(false);
    Show(blockGo, true);
}

void UIPlayWithFriendsPage::DeactivateBlock() {
    Show(blockGo, false);
    UIRoot::SetInputsEnabled(true);
}

void UIPlayWithFriendsPage::UnlockGiftBlocks() {
    userIdOfGiftInteraction_.clear();
    Show(blockGo, false);
    inboxSection->UnlockScroller();
}

gifts::UserIds UIPlayWithFriendsPage::IdsToHandle(gifts::Flow flow) const {
    return flow == gifts::Flow::AcceptAll ? inboxSection->GetUserIdsOfEveryScrollerEntry()
                                          : gifts::UserIds{userIdOfGiftInteraction_};
}

// Collected coins reach the bar later, with the inbox's animation.
void UIPlayWithFriendsPage::OnGiftFlowBegin(gifts::Flow flow) {
    if (GiftsManager::IsACollectingFlow(flow)) CurrencyBarManager::Get()->SetUpdateInterfaceEnabled(false);
    ActivateBlock();
    if (!inboxSection->Owner().IsActive()) return;
    inboxSection->LockScroller();
    inboxSection->OnGiftFlowBegin(flow, IdsToHandle(flow));
}

void UIPlayWithFriendsPage::OnGiftFlowEnd(gifts::Flow flow, bool /*success*/) {
    if (inboxSection->Owner().IsActive()) {
        inboxSection->OnGiftFlowEnd(flow, IdsToHandle(flow));
    } else {
        CelebrateGiftsTo(IdsToHandle(flow));
        CurrencyBarManager::Get()->SetUpdateInterfaceEnabled(true);
        DeactivateBlock();
    }
    userIdOfGiftInteraction_.clear();
}

void UIPlayWithFriendsPage::CelebrateGiftsTo(const gifts::UserIds& userIds) {
    for (UIFriendItem* row : playSection->ShownRows()) {
        const auto& info = row->GetUIFriendData().friendInfo;
        if (!info || std::ranges::count(userIds, social::IdOf(*info)) == 0) continue;
        row->Refresh();
        if (!UIRoot::Instance()->sendGiftsPanel.IsActive()) row->TriggerGiftSentFx();
    }
}

void UIPlayWithFriendsPage::OnUiRefreshRequested() {
    if (inboxSection->Owner().IsActive() && !blockGo->IsActiveSelf()) inboxSection->RefillScroller();
}
