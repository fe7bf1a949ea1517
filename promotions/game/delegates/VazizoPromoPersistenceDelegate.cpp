#include "promotions/game/delegates/VazizoPromoPersistenceDelegate.h"

#include <algorithm>

#include "core/storage/PersistentData.h"
#include "engine/base/Text.h"

namespace {

constexpr const char* kPendingActionsKey = "ppidscsv";

struct PendingActionKeys {
    std::string promoId, type, parameter, successEvents, failureEvents;

    explicit PendingActionKeys(const std::string& actionId)
        : promoId("pa_" + actionId + "_apid_"),
          type("pa_" + actionId + "_at_"),
          parameter("pa_" + actionId + "_ap_"),
          successEvents("pa_" + actionId + "_ase_"),
          failureEvents("pa_" + actionId + "_afe_") {}
};

Vosk::Core::IPersistentData& PromoStore() {
    return Vosk::Core::PersistentData::Implementation();
}

std::string JoinedWithCommas(const std::vector<std::string>& entries) {
    std::string text;
    for (const std::string& entry : entries) text += entry + ",";
    return text.substr(0, text.find_last_not_of(',') + 1);
}

std::vector<std::string> StoredPromoList(const std::string& key) {
    const std::string text = PromoStore().GetString(key);
    return text.empty() ? std::vector<std::string>() : engine::Split(text, ',');
}

void StorePromoList(const std::string& key, const std::vector<std::string>& entries) {
    entries.empty() ? PromoStore().DeleteKey(key) : PromoStore().SetString(key, JoinedWithCommas(entries));
}

}  // namespace

void VazizoPromoPersistenceDelegate::PersistState(const std::string& stateStr) {
    stateStr.empty() ? PromoStore().DeleteKey(stateKey_) : PromoStore().SetString(stateKey_, stateStr);
    PromoStore().Save();
}

std::string VazizoPromoPersistenceDelegate::RetrieveSavedState() {
    return PromoStore().GetString(stateKey_);
}

void VazizoPromoPersistenceDelegate::PersistKilledPromos(const std::vector<std::string>& promoIds) {
    StorePromoList(killedKey_, promoIds);
    PromoStore().Save();
}

std::vector<std::string> VazizoPromoPersistenceDelegate::RetrieveKilledPromos() {
    return StoredPromoList(killedKey_);
}

void VazizoPromoPersistenceDelegate::PersistAction(const PopupAction& promoAction) {
    std::vector<std::string> ids = StoredPromoList(kPendingActionsKey);
    if (std::ranges::count(ids, promoAction.Id()) == 0) ids.push_back(promoAction.Id());
    StorePromoList(kPendingActionsKey, ids);

    Vosk::Core::IPersistentData& store = PromoStore();
    const PendingActionKeys keys(promoAction.Id());
    store.SetString(keys.promoId, promoAction.PromoId());
    store.SetString(keys.type, promoAction.Type());
    store.SetString(keys.parameter, promoAction.Parameter());
    store.SetString(keys.successEvents, JoinedWithCommas(promoAction.SuccessEvents()));
    store.SetString(keys.failureEvents, JoinedWithCommas(promoAction.FailureEvents()));
    store.Save();
}

auto VazizoPromoPersistenceDelegate::RetrieveActions() -> std::vector<PopupAction> {
    const Vosk::Core::IPersistentData& store = PromoStore();
    std::vector<PopupAction> actions;
    for (const std::string& id : StoredPromoList(kPendingActionsKey)) {
        const PendingActionKeys keys(id);
        actions.push_back(PopupAction::Fixed(store.GetString(keys.promoId), id, store.GetString(keys.type),
                                             store.GetString(keys.parameter), StoredPromoList(keys.successEvents),
                                             StoredPromoList(keys.failureEvents)));
    }
    return actions;
}

void VazizoPromoPersistenceDelegate::EraseAction(const PopupAction& action) {
    std::vector<std::string> ids = StoredPromoList(kPendingActionsKey);
    if (std::erase(ids, action.Id()) > 0) StorePromoList(kPendingActionsKey, ids);
    const PendingActionKeys keys(action.Id());
    for (const std::string& key : {keys.promoId, keys.type, keys.parameter, keys.successEvents, keys.failureEvents})
        PromoStore().DeleteKey(key);
    PromoStore().Save();
}

void VazizoPromoPersistenceDelegate::ClearAll() {
    for (const PopupAction& action : RetrieveActions())
        if (action.PromoId().empty() || IsOwnPromo(action.PromoId())) EraseAction(action);
    PersistKilledPromos({});
    PersistState({});
}

std::string VazizoPromoPersistenceDelegate::BuildActionIdsCSV(const std::vector<PopupAction>& actions) {
    std::vector<std::string> ids;
    for (const PopupAction& action : actions) ids.push_back(action.Id());
    return JoinedWithCommas(ids);
}
