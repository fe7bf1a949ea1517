#include "events/entry/EventEntry.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "economy/goods/CostData.h"
#include "economy/goods/ProductData.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "events/ActiveEventState.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "net/ServerConnection.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

using namespace engine;

static constexpr const char* kLockedFeedback = "Base Layer.locked_feedback";

static std::shared_ptr<ProductData> TicketOf(const ActiveEventState& event) {
    return ConfigurationManager::Instance()->GetProductInfo(event.thisEvent->ticketProductId);
}

static Routine RestUntilAdmitted() {
    constexpr float kPatience = 5;  // seconds
    const double since = Time::UnscaledNow();
    UIRoot::SetInputsEnabled(false);
    while (!UIRoot::InputsEnabled() && Time::UnscaledNow() - since < kPatience) co_await NextFrame();
    if (UIRoot::InputsEnabled()) co_return;
    UIRoot::Instance()->RemoveWaitingPanel();  // of a purchase
    UIRoot::SetInputsEnabled(true);
}

static bool UseTicket(const ActiveEventState& event, int ticketId) {
    ServerConnection& connection = *ServerConnection::Instance();
    const bool isConnected = connection.CanSendRequest();
    if (isConnected) {
        if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnCupEventStart_Free();
        if (!event.freeTicketAvalable) PlayerData::Instance()->IncreaseProductQuantity(ticketId, -1);
    }
    connection.SpecialEventEntryRequest();  // without a connection this starts a new login
    return isConnected;
}

static bool BuyTicket(const std::string& purchaseId) {
    const CostData price = ConfigurationManager::Instance()->GetProductCost(purchaseId);
    const bool canAfford = PlayerData::Instance()->CanAfford(price.currencyType(), price.cost);
    GameManager::Instance()->BuyProductByPurchaseId(purchaseId, -1, GameManager::kWaitingPanelDelay);
    return canAfford;
}

bool EventEntry::IsLevelTooLow(const ActiveEventState& event) {
    return PlayerData::Instance()->userData.Level() < event.thisEvent->minEntryLevel;
}

int EventEntry::TicketPrice(const ActiveEventState& event) {
    const auto ticket = TicketOf(event);
    return ticket ? ticket->price : 0;
}

bool EventEntry::Enter(const ActiveEventState& event) {
    UIRoot::SetInputsEnabled(true);
    const auto ticket = TicketOf(event);
    const PlayerData::ProductInfo* owned = ticket ? PlayerData::Instance()->GetProductInfo(ticket->productId) : nullptr;
    const bool hasTicket = event.freeTicketAvalable || (owned && owned->quantity > 0);
    const bool isSent =
        hasTicket ? UseTicket(event, owned ? owned->id : 0) : BuyTicket(event.thisEvent->ticketProductId);
    if (isSent) SpecialEventsManager::Get()->StartRoutine(RestUntilAdmitted());
    return isSent;
}

void EventEntry::ShowLock(bool locked, Button& enter, CanvasGroup& enterGroup, Button& lock) {
    enter.interactable = !locked;
    enterGroup.SetAlpha(locked ? 0.5f : 1);
    if (ClipPlayer* breathing = enter.Get<ClipPlayer>()) breathing->SetEnabled(!locked);
    Show(&lock, locked);
    if (Animator* animator = lock.Get<Animator>()) animator->SetEnabled(locked);
}

void EventEntry::ShakeLock(Button& lock) {
    Animator* animator = lock.Get<Animator>();
    if (animator && !animator->Current().Is(kLockedFeedback)) animator->Play(kLockedFeedback);
}

void EventEntry::RestLock(Button& lock) {
    Animator* animator = lock.Get<Animator>();
    if (!animator || !animator->Current().Is(kLockedFeedback)) return;
    animator->Play(kLockedFeedback, 0, 0);
    animator->Advance(0);
    animator->SetEnabled(false);
}
