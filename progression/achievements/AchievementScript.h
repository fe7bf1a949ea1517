#pragma once
// One run of an achievement's script on an event (README.md has the language). Commands are evaluated from the
// innermost one outwards, and each is replaced by its result in the text. Expressions are evaluated as XPath.
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Json.h"

struct Achievement;

class AchievementScript {
public:
    enum class CommandType { CHECK, UPDATE, SET, VALUE, gPREF, sPREF, lVAR, rVAR };
    using Result = std::optional<std::string>;  // none: it has failed, and the script stops

    AchievementScript(Achievement& achievement, const engine::JsonObject& data)
        : achievement_(achievement), data_(data) {}

    void ManageEventActionGroups();  // what it has done before it stops isn't undone
    Result ComputeActionGroup(std::string text);
    Result ComputeSingleAction(std::string_view word, const std::string& argument);
    Result Evaluate(std::string_view expression) const;

private:
    Result Check(const std::string& argument) const;
    Result EventValue(const std::string& name) const;
    Result StoreSetting(const std::string& argument) const;
    Result ChangeStep(const std::string& argument, void (Achievement::*change)(int));

    Achievement& achievement_;
    const engine::JsonObject& data_;
};
