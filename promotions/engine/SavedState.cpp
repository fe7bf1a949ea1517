#include "promotions/engine/SavedState.h"

#include "engine/base/Text.h"
#include "promotions/engine/PromoSystemMain.h"

namespace tessaron::promotionsystem::SavedState {

static PromoError WrongKind(std::string_view key) {
    return PromoError(engine::Str("Cannot continue with \"", key, "\" of the wrong kind"));
}

void Require(const Value& state) {
    if (!state.IsObject()) throw PromoError("Cannot continue without appropriate state defined");
}

bool Flag(const Value& state, std::string_view key) {
    const Value& value = state[key];
    if (!value.IsNull() && value.Kind() != engine::JsonKind::Bool) throw WrongKind(key);
    return value.Bool();
}

double Number(const Value& state, std::string_view key, double missing) {
    const Value& value = state[key];
    if (!value.IsNull() && !value.IsInteger() && value.Kind() != engine::JsonKind::Double) throw WrongKind(key);
    return value.Number(missing);
}

bool Guarded(const std::string& subject, const std::function<void()>& step) {
    try {
        step();
        return true;
    } catch (const std::exception& failure) {
        PromoSystemMain::warn(engine::Str("Failed to restore ", subject, ": ", failure.what()));
        return false;
    }
}

// From the brace at the start to the one that closes it; empty when none does.
static std::string_view Braced(std::string_view text) {
    int depth = 0;
    bool quoted = false;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '"') quoted = !quoted;
        if (quoted) {
            i += text[i] == '\\';
        } else if (text[i] == '{') {
            ++depth;
        } else if (text[i] == '}' && --depth == 0) {
            return text.substr(0, i + 1);
        }
    }
    return {};
}

Value Salvage(std::string_view text, const std::string& key) {
    std::string opening = Value(key).WriteCompact() + ":{";
    Value record;
    if (size_t at = text.find(opening); at != text.npos)
        engine::ParseJson(Braced(text.substr(at + opening.size() - 1)), record);
    return record;
}

}  // namespace tessaron::promotionsystem::SavedState
