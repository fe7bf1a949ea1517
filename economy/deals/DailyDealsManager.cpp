#include "economy/deals/DailyDealsManager.h"

#include "engine/base/Text.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/storage/Settings.h"
#include "net/ServerConnection.h"
#include "screens/menu/main/MenuActions.h"

using namespace engine;

DESCRIBE(DailyDealsManager) {
    FIELDS(DailyDealsOfferPrefab);
}

constexpr const char* kSeenDealsKey = "_deal_timestamp";
constexpr const char* kWithdrawnDealsKey = "_deal_killed";

void DailyDealsManager::SetupDeals(const DailyOffers& status) {
    endsAt_ = Time::SinceBoot() + status.seconds_remaining;
    generation_ = status.generation_timestamp;
    DropOffers();
    for (const DailyOfferData& data : status.offers)
        offers_.push_back(std::make_shared<DailyOffer>(DailyOffer{0, data, GetThisDealNumberOfCards()}));
    endingSignalled_ = false;
    listeners_.Tell(&IDealsListener::OnDealsChanged);
}

void DailyDealsManager::DropOffers() {
    offers_.clear();
    installed_ = true;
}

float DailyDealsManager::GetThisDealRemainingTime() const {
    return installed_ ? static_cast<float>(endsAt_ - Time::SinceBoot()) : -1;
}

// A server has the next deals ready a little early. The local backend would answer with the same ones.
bool DailyDealsManager::HaveDealsEnded() const {
    return installed_ && GetThisDealRemainingTime() < (*ServerConnection::UseOfflineBackend ? 0.0f : 5.0f);
}

void DailyDealsManager::OnFrame() {
    if (endingSignalled_ || !HaveDealsEnded()) return;
    endingSignalled_ = true;
    listeners_.Tell(&IDealsListener::OnDealsAreEnding);
}

DailyDealsManager::Offer DailyDealsManager::GetCurrentOfferById(std::string_view offerID) const {
    for (const Offer& offer : offers_)
        if (offer->offerData.offerID == offerID) return offer;
    return nullptr;
}

DailyDealsManager::Offer DailyDealsManager::GetThisDealCard(int n) const {
    return n >= 0 && n < GetThisDealNumberOfCards() ? offers_[static_cast<size_t>(n)] : nullptr;
}

const std::vector<DailyDealsManager::Offer>& DailyDealsManager::GetSpecialOffers() {
    std::erase(offers_, GetCurrentOfferById("OLD"));
    return offers_;
}

void DailyDealsManager::RequestDealUpdate(const std::string& offerID) const {
    if (const Offer offer = GetCurrentOfferById(offerID))
        listeners_.Tell(&IDealsListener::OnDealCardUpdated, offerID, offer);
}

void DailyDealsManager::RequestAllDealUpdate() const {
    for (const Offer& offer : std::vector(offers_)) RequestDealUpdate(offer->offerData.offerID);
}

// --- Deals that the user has seen

static int64_t SavedGeneration(std::string_view user, const char* key) {
    int64_t generation = 0;
    return Parse(Settings::Shared().GetText(Str(user, key)), generation) ? generation : 0;
}

int64_t DailyDealsManager::GetSavedDealsGenerationTimestamp(std::string_view user) {
    return SavedGeneration(user, kSeenDealsKey);
}

int64_t DailyDealsManager::GetSavedDealsAsKilledTimestamp(std::string_view user) {
    return SavedGeneration(user, kWithdrawnDealsKey);
}

void DailyDealsManager::SaveCurrentDealsGenerationTimestamp(std::string_view user) const {
    Settings::Shared().SetText(Str(user, kSeenDealsKey), Str(generation_));
}

void DailyDealsManager::SaveCurrentDealsAsKilled(std::string_view user, int64_t timestamp) {
    Settings::Shared().SetText(Str(user, kWithdrawnDealsKey), Str(timestamp));
}

// --- Buying

bool DailyDealsManager::TryBuyDeal(const std::string& /*offerID*/) {
    return menus::HasInternet();
}

bool DailyDealsManager::BuyDealCardRequest(const std::string& offerID) {
    const Offer offer = GetCurrentOfferById(offerID);
    return offer && offer->GetCanBeBought();
}

bool DailyDealsManager::BoughtResult(const std::string& purchaseId) {
    if (!GetCurrentOfferById(purchaseId)) return false;
    CardBoughtUpdate(purchaseId);
    return true;
}

void DailyDealsManager::CardBoughtUpdate(const std::string& offerID) {
    if (const Offer offer = GetCurrentOfferById(offerID)) ++offer->boughtInThisSession;
    RequestDealUpdate(offerID);
}
