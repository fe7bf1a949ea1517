#include "promotions/engine/config/PropertyList.h"

#include <cmath>

#include "engine/base/Text.h"
#include "engine/base/Xml.h"

namespace tessaron::promotionsystem {

constexpr const char* kDateKey = "<date>";

static bool ReadThree(std::string_view text, char separator, int& first, int& second, int& third) {
    TextList parts = engine::Split(text, separator);
    return parts.size() == 3 && engine::Parse(parts[0], first) && engine::Parse(parts[1], second) &&
           engine::Parse(parts[2], third);
}

// "2030-01-15", "2030-01-15T09:00:00Z" (the zone is not read) or "09:00:00".
static Value ReadDate(std::string_view text) {
    Date::Parts parts;
    auto day = [&](std::string_view part) { return ReadThree(part, '-', parts.year, parts.month, parts.day); };
    auto time = [&](std::string_view part) { return ReadThree(part, ':', parts.hour, parts.minute, parts.second); };
    bool read = text.size() == 10   ? day(text)
                : text.size() == 20 ? day(text.substr(0, 10)) && time(text.substr(11, 8))
                                    : time(text);
    Date date;
    return read && Date::Make(parts, date) ? PropertyList::FromDate(date) : Value();
}

static Value ReadElement(const engine::XmlElement& element) {
    const std::string& kind = element.name;
    const auto& children = element.children;
    if (kind == "plist") return children.empty() ? Value() : ReadElement(children.front());
    if (kind == "string") return element.text;
    if (kind == "true" || kind == "false") return kind == "true";
    if (kind == "date") return ReadDate(engine::Trim(element.text));
    if (kind == "integer") {
        int64_t number;
        return engine::Parse(element.text, number) ? Value(number) : Value();
    }
    if (kind == "real") {
        double number = NAN;
        engine::Parse(element.text, number);
        return number;
    }
    if (kind == "array") {
        ValueList list;
        for (const engine::XmlElement& child : children) list.push_back(ReadElement(child));
        return list;
    }
    if (kind == "dict") {
        ValueMap record;
        for (size_t i = 0; i + 1 < children.size(); ++i)
            if (children[i].name == "key") record.Set(children[i].text, ReadElement(children[i + 1]));
        return record;
    }
    return {};
}

Value PropertyList::Read(std::string_view text) {
    engine::XmlElement root;
    std::string error;
    if (!engine::ParseXml(text, root, &error)) throw PromoError(error);
    return ReadElement(root);
}

Value PropertyList::FromDate(Date date) {
    return ValueMap{{kDateKey, date.ticks}};
}

std::optional<Date> PropertyList::ToDate(const Value& value) {
    const Value& ticks = value[kDateKey];
    if (!ticks.IsInteger() || ticks.Integer() < 0) return std::nullopt;
    return Date{ticks.Integer()};
}

const ValueMap& PropertyList::Record(const Value& value) {
    static const ValueMap none;
    return ToDate(value) ? none : value.Object();
}

}  // namespace tessaron::promotionsystem
