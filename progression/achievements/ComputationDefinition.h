#pragma once
// A second language, beside AchievementScript's, for what an event counts: "[iScore >= 3 && bWon] iGoals". The first
// letter of a name is its type: integer, float or bool. "&&" and "||" have equal precedence. No configuration uses it.
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Json.h"

class ComputationDefinition {
public:
    bool Configure(std::string_view text);  // returns whether the text could be read
    bool IsConfigured() const { return configured_; }
    int Compute(const engine::JsonObject& data) const;  // the variable's value while the conditions hold, else 0

    static bool VerifyVariables(double left, std::string_view comparison, double right);

private:
    // A comparison, or the members of a parenthesis.
    struct Condition {
        bool isAnd = true;  // joined to those before it by "&&", else by "||"
        std::string left, comparison, right;
        std::vector<Condition> members;
    };
    static bool Read(std::string_view& text, std::vector<Condition>& conditions, int depth);
    static bool Holds(const std::vector<Condition>& conditions, const engine::JsonObject& data);
    static bool Compares(const Condition& condition, const engine::JsonObject& data);

    std::vector<Condition> conditions_;
    std::string variable_;
    bool configured_ = false;
};
