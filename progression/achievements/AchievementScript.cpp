#include "progression/achievements/AchievementScript.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/base/Xml.h"
#include "engine/storage/Settings.h"
#include "progression/achievements/Achievement.h"

using engine::Str;

namespace {

using Command = AchievementScript::CommandType;
constexpr size_t kNowhere = std::string::npos;
constexpr std::string_view kScriptSettings = "achievement_script_";  // scripts write no other settings

std::optional<Command> CommandNamed(std::string_view word) {
    constexpr std::string_view words[] = {"CHECK", "UPDATE", "SET", "VALUE", "gPREF", "sPREF", "lVAR", "rVAR"};
    const auto found = std::ranges::find(words, word);
    if (found == std::end(words)) return {};
    return static_cast<Command>(found - words);
}

bool IsWordLetter(char c) {
    return c == '_' || (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
}

// WORD(body); the word may be empty.
struct Call {
    std::string word, body;

    std::string Text() const { return Str(word, "(", body, ")"); }
    std::string Argument() const {
        constexpr std::string_view kAround = " \n\t\r_[]";
        const size_t first = body.find_first_not_of(kAround);
        return first == kNowhere ? "" : body.substr(first, body.find_last_not_of(kAround) + 1 - first);
    }
};

// Returns the index of the ")" that closes the call. With `innermost`, returns kNowhere if another parenthesis lies
// between them, unless it follows a space.
size_t ClosingOf(std::string_view text, size_t opening, bool innermost) {
    int depth = 0;
    for (size_t i = opening + 1; i < text.size(); ++i) {
        if (text[i] != '(' && text[i] != ')') continue;
        if (text[i] == ')' && depth == 0) return i;
        if (innermost && text[i - 1] != ' ') break;
        depth += text[i] == '(' ? 1 : -1;
    }
    return kNowhere;
}

// From left to right: the innermost ones, or the outermost ones that have a word.
std::vector<Call> CallsIn(std::string_view text, bool innermost) {
    std::vector<Call> calls;
    for (size_t opening = text.find('('); opening != kNowhere; opening = text.find('(', opening + 1)) {
        size_t start = opening;
        while (start > 0 && IsWordLetter(text[start - 1])) --start;
        const size_t closing = ClosingOf(text, opening, innermost);
        if (closing == kNowhere || (!innermost && start == opening)) continue;
        calls.push_back({std::string(text.substr(start, opening - start)),
                         std::string(text.substr(opening + 1, closing - opening - 1))});
        opening = closing;
    }
    return calls;
}

// XPath knows no exponents.
template <class Number>
std::string NumberText(Number value) {
    if (!std::isfinite(value)) return "NaN";
    char text[400];
    return {text, std::to_chars(text, std::end(text), value == 0 ? Number{} : value, std::chars_format::fixed).ptr};
}

std::optional<int> IntegerOf(const AchievementScript::Result& text) {
    int value = 0;
    return text && engine::Parse(*text, value) ? std::optional(value) : std::nullopt;
}

// Texts from outside become part of the script, and must not be taken for commands.
std::string Inert(std::string text) {
    std::ranges::replace_if(text, [](char c) { return !IsWordLetter(c) && c != '.' && c != '-'; }, '_');
    return text;
}

}  // namespace

void AchievementScript::ManageEventActionGroups() {
    for (const Call& group : CallsIn(achievement_.ActionData, false)) {
        const std::optional<Command> command = CommandNamed(group.word);
        const Result value = command ? ComputeActionGroup(group.Text()) : Result();
        const int answer = IntegerOf(value).value_or(0);
        if (!value || (command == Command::CHECK && (answer == 0 || answer == -1))) return;
    }
}

AchievementScript::Result AchievementScript::ComputeActionGroup(std::string text) {
    constexpr int kMostPasses = 10;
    for (int pass = 0; pass < kMostPasses; ++pass) {
        for (const Call& call : CallsIn(text, true)) {
            const Result result = ComputeSingleAction(call.word, call.Argument());
            if (!result) return {};
            text = engine::Replace(text, call.Text(), *result);
        }
    }
    return Evaluate(text);
}

AchievementScript::Result AchievementScript::ComputeSingleAction(std::string_view word, const std::string& argument) {
    if (word.empty()) {
        const Result value = Evaluate(argument);
        return value == "NaN" ? Result() : value;
    }
    switch (CommandNamed(word).value_or(Command::rVAR)) {
        case Command::CHECK:
            return Check(argument);
        case Command::lVAR:
            return EventValue(argument);
        case Command::gPREF:
            for (const std::string& key : {Str(kScriptSettings, argument), argument})
                if (const auto stored = engine::Settings::Shared().FindText(key)) return Inert(*stored);
            return {};
        case Command::sPREF:
            return StoreSetting(argument);
        case Command::UPDATE:
            return ChangeStep(argument, &Achievement::Update);
        case Command::SET:
            return ChangeStep(argument, &Achievement::Set);
        case Command::VALUE:
            return engine::ToText(achievement_.LocalStep());
        default:
            return {};
    }
}

AchievementScript::Result AchievementScript::Check(const std::string& argument) const {
    const std::vector<std::string> parts = engine::Split(argument, ',');
    if (parts.size() == 1) return Evaluate(argument);
    const std::optional<int> answer = parts.size() == 3 ? IntegerOf(Evaluate(parts[0])) : std::nullopt;
    return answer ? Result(parts[*answer == 1 ? 1 : 2]) : Result();
}

AchievementScript::Result AchievementScript::EventValue(const std::string& name) const {
    const engine::Json* value = data_.Find(name);
    if (!value) return {};
    if (value->IsText()) return Inert(value->Text());
    if (value->Kind() == engine::JsonKind::Bool) return value->Bool() ? "1" : "0";
    return value->IsInteger() ? NumberText(value->Number()) : NumberText(static_cast<float>(value->Number()));
}

AchievementScript::Result AchievementScript::StoreSetting(const std::string& argument) const {
    const std::vector<std::string> parts = engine::Split(argument, ',');
    const Result value = parts.size() == 2 ? Evaluate(parts[1]) : Result();
    if (!value) return {};
    engine::Settings::Shared().SetText(Str(kScriptSettings, parts[0]), *value);
    engine::Settings::Shared().Save();
    return value;
}

AchievementScript::Result AchievementScript::ChangeStep(const std::string& argument, void (Achievement::*change)(int)) {
    const std::optional<int> number = IntegerOf(Evaluate(argument));
    if (!number) return {};
    (achievement_.*change)(*number);
    return engine::ToText(*number);
}

AchievementScript::Result AchievementScript::Evaluate(std::string_view expression) const {
    std::string path, error;
    for (char c : expression)
        path += c == '/' ? " div " : c == '%' ? " mod " : c == '+' || c == '-' || c == '*' ? Str(" ", c, " ") : Str(c);
    double value = 0;
    if (engine::EvaluateXPath(Str("number(", path, ")"), value, &error)) return NumberText(value);
    engine::Log::Warning(
        Str("[Achievements] The script of ", achievement_.ID, " stops at '", expression, "': ", error));
    return {};
}
