#pragma once
// Property lists for tests, written as JSON with single quotes. A text that begins with @ is a date.
#include <stdexcept>

#include "engine/base/Json.h"
#include "engine/base/Text.h"

namespace configurations {

inline std::string Element(const engine::Json& value) {
    using enum engine::JsonKind;
    auto tagged = [](const char* tag, const auto& inner) { return engine::Str("<", tag, ">", inner, "</", tag, ">"); };
    std::string inner;
    for (const engine::Json& item : value.List()) inner += Element(item);
    for (const auto& [key, item] : value.Object()) inner += tagged("key", key) + Element(item);
    switch (value.Kind()) {
        case Bool:
            return value.Bool() ? "<true/>" : "<false/>";
        case Integer:
            return tagged("integer", value.Integer());
        case Double:
            return tagged("real", value.Number());
        case Text:
            return value.Text().starts_with('@') ? tagged("date", value.Text().substr(1))
                                                 : tagged("string", value.Text());
        case Null:
            return "<nothing/>";
        default:
            return tagged(value.IsList() ? "array" : "dict", inner);
    }
}

inline std::string Plist(const std::string& json) {
    engine::Json value;
    std::string error;
    if (!engine::ParseJson(engine::Replace(json, "'", "\""), value, &error))
        throw std::logic_error(error + ": " + json);
    return "<plist version=\"1.0\">" + Element(value) + "</plist>";
}

inline std::string Offer(const std::string& name, const std::string& keys = "") {
    return engine::Str("{'offerName':'", name, "','uniqueId':'", name, "'", keys.empty() ? "" : ",", keys, "}");
}

inline std::string Offers(std::initializer_list<std::string> offers) {
    std::string list;
    for (const std::string& offer : offers) list += (list.empty() ? "" : ",") + offer;
    return Plist("[" + list + "]");
}

// A trigger whose type is "JUSKPromoWaitFor<kind>Trigger".
inline std::string Trigger(const std::string& kind, const std::string& parameters, const std::string& name = "") {
    return engine::Str("{'triggerType':'JUSKPromoWaitFor", kind, "Trigger','triggerName':'", name, "','parameters':{",
                       parameters, "}}");
}
inline std::string On(const std::string& event, const std::string& more = "") {
    return Trigger("Event", "'activationEvent':{'events':[['" + event + "']]}" + (more.empty() ? "" : "," + more),
                   event);
}
inline std::string After(const std::string& span) {
    return Trigger("DeltaTime", span);
}
inline std::string When(const std::string& pattern) {
    return Trigger("Time", pattern);
}

// The keys of an offer whose button buys the product, and reports by the events PAID and REFUSED.
inline std::string Sells(const std::string& offer, const std::string& parameters) {
    return engine::Str("'popUpActions':{'", offer, "_action':{'actionType':'transaction','parameters':{", parameters,
                       "},'successTrigger':", On("PAID"), ",'failureTrigger':", On("REFUSED"), "}}");
}

inline std::string Replaces(const std::string& product, const std::string& by) {
    return "'storeChanges':[{'replaceProduct':{'deactivate':'" + product + "','activate':'" + by + "'}}]";
}

}  // namespace configurations
