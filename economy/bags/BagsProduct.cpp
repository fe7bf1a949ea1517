#include "economy/bags/BagsProduct.h"

#include "app/HeldMoney.h"
#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "economy/goods/ProductData.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "localbackend/OfflineBackendService.h"
#include "net/ServerConnection.h"
#include "protocol/item_won.h"

// The shown event is the active one, or else the one that is announced.
static bool IsTicketOfShownEvent(int productId) {
    const SpecialEventsManager* events = SpecialEventsManager::Get();
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (!events || !configuration) return false;
    auto event = events->ShownDescription();
    auto ticket = event ? configuration->GetProductInfo(event->ticketProductId) : nullptr;
    return ticket && ticket->productId == productId;
}

static BagsProductType TypeByIdRange(int id) {
    if (PlayerData::ProductIsCustomizationItem(id)) return BagsProductType::customization;
    if (PlayerData::ProductIsBallQuantity(id)) return BagsProductType::ball;
    if (PlayerData::ProductIsSkillQuantity(id)) return BagsProductType::skill;
    if (PlayerData::ProductIsSoftCurrency(id)) return BagsProductType::softCurr;
    if (PlayerData::ProductIsHardCurrency(id)) return BagsProductType::hardCurr;
    return BagsProductType::none;
}

BagsProduct BagsProduct::From(const vazizo::item_won& item) {
    BagsProduct card{.id = item.items_id, .quantity = item.quantity, .duplicateId = item.duplicate_id};
    card.setproductTypeById();
    return card;
}

void BagsProduct::HoldMoney(std::vector<BagsProduct>& cards) {
    for (BagsProduct& card : cards) {
        const bool isCash = card.type == BagsProductType::hardCurr;
        if (!card.money && (isCash || card.type == BagsProductType::softCurr))
            card.money = std::make_shared<HeldMoney>(isCash, card.quantity);
    }
    // The shown balance may include the money already.
    if (*ServerConnection::UseOfflineBackend) OfflineBackendService::SynchronizeCurrencyBalances();
}

void BagsProduct::setproductTypeById() {
    type = IsTicketOfShownEvent(id) ? BagsProductType::eventTicket : TypeByIdRange(id);
}

BagsProductType BagsProduct::GetDuplicateIdType() const {
    if (duplicateId <= 0) return BagsProductType::none;
    BagsProductType found = TypeByIdRange(duplicateId);
    return found == BagsProductType::none && IsTicketOfShownEvent(duplicateId) ? BagsProductType::eventTicket : found;
}

std::string BagsProduct::ToString() const {
    static constexpr const char* kNames[] = {"none",     "skill", "ball",          "hardCurr",
                                             "softCurr", "xp",    "customization", "eventTicket"};
    return engine::Str(kNames[static_cast<int>(type)], ": ", id, " x ", quantity);
}
