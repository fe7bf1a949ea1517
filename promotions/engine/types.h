#pragma once
// Types for all of the promotion engine. The host gives it the time: milliseconds since 1970 on the host's wall clock,
// without a time zone.
#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/Json.h"

namespace tessaron::promotionsystem {

// Configured values and saved states. They are never changed in place: change a copy.
using Value = engine::Json;
using ValueList = engine::JsonList;
using ValueMap = engine::JsonObject;

using TextList = std::vector<std::string>;
using OptionalText = std::optional<std::string>;  // where an empty text is not the same as none
template <class T>
using ByName = engine::OrderedMap<std::string, T>;
template <class T>
using Objects = std::vector<std::shared_ptr<T>>;

constexpr double kNoTime = -1;

// Thrown for misuse, or for a state that is impossible.
class PromoError : public std::runtime_error {
public:
    using runtime_error::runtime_error;
    static PromoError NotImplemented() { return PromoError("not implemented!"); }
};

struct PromoEvent {
    std::string name;
    Value data;
};

// A member function that receives events, with its object. Two with the same function and object are equal.
struct EventCallback {
    template <auto Operation, class T>
    static EventCallback Of(T* target) {
        return {target, [](void* self, const PromoEvent& event) { (static_cast<T*>(self)->*Operation)(event); }};
    }
    bool operator==(const EventCallback&) const = default;

    void* object;
    void (*operation)(void*, const PromoEvent&);
};

// Calls its listeners in the order in which they were connected. Connect them only while the owner is being built.
template <class... Arguments>
class Signal {
public:
    void connect(std::function<void(Arguments...)> listener) { listeners_.push_back(std::move(listener)); }
    void emit(Arguments... arguments) const {
        for (const auto& listener : listeners_) listener(arguments...);
    }

private:
    std::vector<std::function<void(Arguments...)>> listeners_;
};

enum PromotionActionDelegateReturnType {
    PROMOTION_ACTION_RETURN_TYPE_SUCCESS,
    PROMOTION_ACTION_RETURN_TYPE_FAILURE,
    PROMOTION_ACTION_RETURN_TYPE_DELAYED_RESPONSE,  // the outcome will be posted as an event
    PROMOTION_ACTION_RETURN_TYPE_NUM
};

inline const char* getTag(PromotionActionDelegateReturnType type) {
    static constexpr const char* kTags[] = {
        "PROMOTION_ACTION_RETURN_TYPE_SUCCESS", "PROMOTION_ACTION_RETURN_TYPE_FAILURE",
        "PROMOTION_ACTION_RETURN_TYPE_DELAYED_RESPONSE", "PROMOTION_ACTION_RETURN_TYPE_NUM"};
    return kTags[type];
}

struct PromotionClientActionType {
    static constexpr const char* TYPE_DISMISS = "dismiss";
    static constexpr const char* TYPE_REDIRECT = "redirect";
    static constexpr const char* TYPE_PURCHASE = "transaction";
    static constexpr const char* TYPE_STORE = "store";
    static constexpr const char* TYPE_URL = "url";
};

struct PromotionClientActionParams {
    static constexpr const char* PARAM_TARGET = "target";
    static constexpr const char* PARAM_ITEM_ID = "itemId";
    static constexpr const char* PARAM_TRANSACTION_ID = "transactionId";
    static constexpr const char* PARAM_APPID = "appId";
    static constexpr const char* PARAM_URL = "url";
};

}  // namespace tessaron::promotionsystem
