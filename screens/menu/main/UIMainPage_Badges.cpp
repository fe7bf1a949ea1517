// What the main page says of news, special events and new kits.
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/state/AppStateManager.h"
#include "app/UserPlayerPrefsHandler.h"
#include "customization/catalogue/OfficialKitsManager.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "events/ActiveEventState.h"
#include "events/CustomViewManager.h"
#include "events/entry/UISpecialEventBadgeBase.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "net/ServerConnection.h"
#include "promotions/game/panels/UIPromoSmallBadgeStateManager.h"
#include "screens/menu/main/MenuActions.h"
#include "screens/menu/main/UIMainPage.h"
#include "services/ads/ZazivoDuradAri.h"
#include "services/platform/VazizoNewsfeed.h"
#include "ui/Show.h"
#include "ui/UIFader.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

// --- News

void UIMainPage::UpdateNewsfeedButton() {
    const VazizoNewsfeed* news = VazizoNewsfeed::Instance();
    const bool hasNews = news && news->GetMessagesCount() > 0;
    const int unread = hasNews ? news->GetUnreadMessagesCount() : 0;
    const bool isReachable = ServerConnection::Instance()->IsConnected() && menus::HasInternet();
    btMail->interactable = hasNews && (unread <= 0 || isReachable);
    engine::SceneObject* badge = btMail->Owner().FindChild("badge");
    Show(badge, unread > 0 && isReachable);
    if (badge && unread > 0) ShowNumber(badge->FindChild("tfValue")->Get<engine::Text>(), unread);
}

bool UIMainPage::CheckNewsFeedUrgent(bool checkUIElements) {
    if (!TakesTouches()) return false;
    const UIRoot* root = UIRoot::Instance();
    if (checkUIElements && (UIFader::IsActive() || root->PlayWithFriendsPage.IsActive() || root->IsPanelActive() ||
                            UIManager::Get()->FrontPopup()))
        return false;
    VazizoNewsfeed* news = VazizoNewsfeed::Instance();
    const ZazivoDuradAri* ads = ZazivoDuradAri::Instance();
    if (!menus::HasLearntBags() || (ads && ads->InterstitialWasShownAfterLastSessionState())) return false;
    if (!news || !news->ParametersCheckIsAllowed()) return false;
    UpdateNewsfeedButton();
    if (!news->AreThereShowableUrgents()) return false;
    ServerConnection::Instance()->DisableConnectionTimeout();
    news->ShowUrgentBoard();
    return true;
}

// --- The special event

void UIMainPage::ConfigureSpecialEventBadge(bool update) {
    const SpecialEventsManager* events = SpecialEventsManager::Get();
    const auto active = events && events->HasActiveEvent() ? events->GetActiveEvent(false) : nullptr;
    const bool isLost = active && active->IsInLastChanceState() && active->currentProgress.lifesRemaining == 0;
    if (isLost || (!active && !(events && events->HasVisibleEvent()))) {
        if (spEventBadge && spEventBadge->Owner().IsActiveSelf()) HideSpecialEventBadge(false);
        return;
    }

    const auto event = events->ShownDescription();
    const std::string tag = event ? event->customEventTag : "";
    const UISpecialEventBadgeBase* wanted = CustomViewManager::Get()->GetSpecialEventBadge(tag);
    if (spEventBadge && (!wanted || &spEventBadge->Type() != &wanted->Type())) spEventBadge->Owner().DestroyNow();
    if (!spEventBadge) {
        if (!wanted) return;
        spEventBadge = menus::Instantiate(&wanted->Owner(), spEventBadgePlaceHolder)->Get<UISpecialEventBadgeBase>();
    }

    const bool isOffline = PlayerData::Instance()->loginData.offlineMode;
    if (!isOffline) Show(spEventBadge, true);
    spEventBadge->OnShow();
    if (isOffline) HideSpecialEventBadge(update);
}

void UIMainPage::HideSpecialEventBadge(bool animated) {
    if (auto* states = StateManagement::AppStateManager::Get()) states->Back();
    if (animated)
        spEventBadge->OnHide();
    else
        Show(spEventBadge, false);
}

// --- Kits of clubs

void UIMainPage::SetupFooterOfficialkits() {
    const OfficialKitsManager* kits = OfficialKitsManager::Get();
    if (!kits || !kits->IsShopEnabled() || GameManager::Instance()->FirstSession || !menus::HasLearntBags()) return;
    for (int id : kits->GetOfficialKitsIds()) {
        if (!kits->GetOfficialKitDescription(id)->canBeNew || !UserPlayerPrefsHandler::Get()->IsOfficialKitNew(id))
            continue;
        UIPromoSmallBadgeStateManager* badges = UIPromoSmallBadgeStateManager::Instance();
        if (badges && id > 0) badges->OnNewKitReceived(id);
        return;
    }
}
