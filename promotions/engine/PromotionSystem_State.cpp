// A promotion system's saved state: one JSON text.
#include <algorithm>

#include "promotions/engine/offers/PromotionOffer.h"
#include "promotions/engine/PromoSystemMain.h"
#include "promotions/engine/PromotionSystem.h"
#include "promotions/engine/SavedState.h"

namespace tessaron::promotionsystem {

static ValueList NamesOf(const OfferList& offers) {
    ValueList names;
    for (const PromotionOffer* offer : offers) names.push_back(offer->Name());
    return names;
}

static bool IsOnShow(const PromotionOffer* offer) {
    return offer && offer->getOfferState() == StateOffer::ACTIVE && !offer->HidePromotion();
}

Value PromotionSystem::getState() const {
    ValueMap offers = statesOfMissingOffers_;
    for (const auto& [name, offer] : offers_) offers.Set(name, offer->getState());
    return ValueMap{{CURRENT_TIMESTAMP_STATE, currentTimestamp_},
                    {OFFERS_STATE, offers},
                    {ACTIVE_OFFERS_STATE, NamesOf(activeOffers_)},
                    {OFFER_POP_UP_QUEUE_STATE, NamesOf(offerPopupPrioritizedQueue_)},
                    {OFFER_POP_UP_PRIORITTIZED_QUEUE_STATE, NamesOf(offerPopupQueue_)}};
}

void PromotionSystem::setState(const Value& state) {
    SavedState::Require(state);
    double time = 0;
    SavedState::Guarded("the time", [&] { time = SavedState::Number(state, CURRENT_TIMESTAMP_STATE); });

    OfferList restored;
    const Value& offers = state[OFFERS_STATE];
    if (!offers.IsNull()) SavedState::Guarded("the offers", [&] { SavedState::Require(offers); });
    for (const auto& entry : offers.Object()) {
        const std::string& name = entry.first;
        if (PromotionOffer* offer = getOfferFromId(name)) {
            if (SavedState::Guarded("the offer '" + name + "'", [&] { offer->setState(entry.second); }))
                restored.push_back(offer);
        } else if (configurationIsBroken_) {
            statesOfMissingOffers_.Set(name, entry.second);
        }
    }

    ClearLists();
    activeOffers_ = RestoreList(state, ACTIVE_OFFERS_STATE);
    for (PromotionOffer* offer : restored)  // the list may have been damaged, or saved without them
        if (IsOnShow(offer) && !offer->IsInterrupted() && !std::ranges::count(activeOffers_, offer))
            activeOffers_.push_back(offer);
    for (PromotionOffer* offer : activeOffers_) offer->ApplyStoreChanges();
    offerPopupPrioritizedQueue_ = RestoreList(state, OFFER_POP_UP_QUEUE_STATE);
    offerPopupQueue_ = RestoreList(state, OFFER_POP_UP_PRIORITTIZED_QUEUE_STATE);
    Sort(activeOffers_);
    Sort(offerPopupPrioritizedQueue_);

    // Restored offers have this time already. New offers get the next one: they begin now, not at the last visit.
    currentTimestamp_ = time;
}

OfferList PromotionSystem::RestoreList(const Value& state, const char* key) const {
    const Value& names = state[key];
    if (!names.IsNull() && !names.IsList()) PromoSystemMain::warn(std::string("Failed to restore ") + key);
    OfferList list;
    for (const Value& name : names.List()) {
        PromotionOffer* offer = getOfferFromId(name.Text());
        if (IsOnShow(offer) && !std::ranges::count(list, offer)) list.push_back(offer);
    }
    return list;
}

void PromotionSystem::saveData() {
    if (initialized_ && persistanceDelegate_) persistanceDelegate_->saveData(getState().WriteCompact());
}

void PromotionSystem::resetData() {
    if (initialized_ && persistanceDelegate_) persistanceDelegate_->saveData("");
}

void PromotionSystem::loadData() {
    if (!initialized_ || !persistanceDelegate_) return;
    std::string text = persistanceDelegate_->loadData();
    if (text.empty()) return;

    Value state;
    if (engine::ParseJson(text, state) && state.IsObject()) return setState(state);

    PromoSystemMain::warn("The saved state of '" + promoSystemId_ + "' is damaged");
    state = SalvageState(text);
    if (state.IsNull()) return resetData();
    setState(state);
    saveData();
}

// Reads the offers that are intact in a damaged JSON text; null when there are none.
Value PromotionSystem::SalvageState(const std::string& text) const {
    ValueMap offers;
    for (const auto& [name, offer] : offers_)
        if (Value saved = SavedState::Salvage(text, name); !saved[PromotionOffer::PROMOTION_OFFER_STATE].IsNull())
            offers.Set(name, saved);
    return offers.empty() ? Value() : ValueMap{{OFFERS_STATE, offers}};
}

}  // namespace tessaron::promotionsystem
