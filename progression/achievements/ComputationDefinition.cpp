#include "progression/achievements/ComputationDefinition.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/base/Text.h"

static std::string_view Stripped(std::string_view text, std::string_view letters = " \n\t\r") {
    const size_t first = text.find_first_not_of(letters);
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(letters) + 1 - first);
}

// The event's value of that name; nullopt if it doesn't have the type that the name's first letter says.
static std::optional<double> TypedValue(const std::string& name, const engine::JsonObject& data) {
    using engine::JsonKind;
    const engine::Json* value = data.Find(name);
    if (!value) return {};
    if (name.starts_with('b') && value->Kind() == JsonKind::Bool) return value->Bool();
    if (name.starts_with('i') && value->IsInteger()) return value->Number();
    if (name.starts_with('f') && value->Kind() == JsonKind::Double) return static_cast<float>(value->Number());
    return {};
}

bool ComputationDefinition::Configure(std::string_view text) {
    conditions_.clear();
    const size_t opening = text.find('['), closing = text.rfind(']');
    const bool hasConditions = closing != text.npos && opening < closing;
    std::string_view conditions = hasConditions ? Stripped(text.substr(opening, closing - opening), " []") : "";
    const std::string rest =
        hasConditions ? engine::Str(text.substr(0, opening), text.substr(closing)) : std::string(text);
    variable_ = Stripped(rest, " \n\t\r_-[]");
    configured_ = !text.empty() && (conditions.empty() || (Read(conditions, conditions_, 0) && conditions.empty()));
    return configured_;
}

// Reads conditions up to the end of the text or a closing parenthesis.
bool ComputationDefinition::Read(std::string_view& text, std::vector<Condition>& conditions, int depth) {
    constexpr int kDeepest = 50;
    for (bool isAnd = true;; text.remove_prefix(2)) {
        Condition& condition = conditions.emplace_back();
        condition.isAnd = isAnd;
        if (text = Stripped(text); text.starts_with('(')) {
            text.remove_prefix(1);
            if (depth > kDeepest || !Read(text, condition.members, depth + 1) || !text.starts_with(')')) return false;
            text = Stripped(text.substr(1));
        } else {
            const std::string_view own = text.substr(0, text.find_first_of("&|()"));
            const size_t at = std::min(own.find_first_of("<>=!"), own.size());
            condition.left = Stripped(own.substr(0, at));
            condition.comparison = own.substr(at, at + 1 < own.size() && own[at + 1] == '=' ? 2 : 1);
            condition.right = Stripped(own.substr(at + condition.comparison.size()));
            text.remove_prefix(own.size());
        }
        isAnd = text.starts_with("&&");
        if (!isAnd && !text.starts_with("||")) return true;
    }
}

bool ComputationDefinition::Holds(const std::vector<Condition>& conditions, const engine::JsonObject& data) {
    bool holds = true;
    for (const Condition& condition : conditions) {
        const bool own = condition.members.empty() ? Compares(condition, data) : Holds(condition.members, data);
        holds = condition.isAnd ? holds && own : holds || own;
    }
    return holds;
}

bool ComputationDefinition::Compares(const Condition& condition, const engine::JsonObject& data) {
    const std::optional<double> left = TypedValue(condition.left, data);
    if (!left) return false;
    const bool isBool = condition.left[0] == 'b';
    if (condition.right.empty()) return isBool && *left != 0;

    std::optional<double> right;
    const std::string literal = engine::Lower(condition.right);
    if (data.contains(condition.right))
        right = condition.right[0] == condition.left[0] ? TypedValue(condition.right, data) : std::nullopt;
    else if (isBool && (literal[0] == 't' || literal[0] == 'f'))
        right = literal[0] == 't';
    else if (float number = 0; !isBool && engine::Parse(literal, number))
        right = number;
    return right && VerifyVariables(
                        *left, isBool && !condition.comparison.starts_with('=') ? "!=" : condition.comparison, *right);
}

bool ComputationDefinition::VerifyVariables(double left, std::string_view comparison, double right) {
    if (comparison == "!=") return left != right;
    if (left == right) return comparison.ends_with('=');
    return comparison.starts_with(left < right ? '<' : '>');
}

int ComputationDefinition::Compute(const engine::JsonObject& data) const {
    if (!configured_ || !Holds(conditions_, data)) return 0;
    if (variable_.empty()) return 1;
    if (const auto value = TypedValue(variable_, data))
        return static_cast<int>(std::clamp(std::floor(*value), -2e9, 2e9));
    int literal = 0;
    return engine::Parse(variable_, literal) ? literal : 0;
}
