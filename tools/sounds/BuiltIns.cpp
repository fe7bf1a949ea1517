#include "tools/sounds/BuiltIns.h"

#include "tools/sounds/Parser.h"

namespace sounds {

double Call::Number(size_t i) const {
    if (const double* number = values[i].AsNumber()) return *number;
    Fail("a number is needed here, not something that changes");
}

SignalPtr Call::Signal(size_t i) const {
    if (SignalPtr signal = values[i].ToSignal()) return signal;
    Fail("a signal or a number is needed here");
}

std::vector<double> Call::Numbers(size_t i) const {
    const List* list = std::get_if<List>(&values[i]);
    if (!list) return {Number(i)};
    std::vector<double> result;
    for (const Value& value : *list) {
        if (!value.AsNumber()) Fail("a list of numbers is needed here");
        result.push_back(*value.AsNumber());
    }
    return result;
}

const std::string& Call::Text(size_t i) const {
    if (const std::string* text = std::get_if<std::string>(&values[i])) return *text;
    Fail("a text in quotes is needed here");
}

namespace {

// Parameters have the same form as in a definition, so the language's own parser reads them.
std::vector<Parameter> ParseParameters(const std::string& parameters) {
    static const std::string file = "built-in function";
    return ParseSounds(file, "f(" + parameters + ") = 0\n").definitions.front()->parameters;
}

}  // namespace

const std::map<std::string, BuiltIn>& BuiltIns() {
    static const std::map<std::string, BuiltIn> all = [] {
        std::map<std::string, BuiltIn> result;
        for (const BuiltInList& list : {Sources(), Envelopes(), Filters(), Spaces(), Players()}) {
            for (auto [name, builtIn] : list) {
                if (builtIn.parameters != "...") builtIn.parsed = ParseParameters(builtIn.parameters);
                result.emplace(name, std::move(builtIn));
            }
        }
        return result;
    }();
    return all;
}

}  // namespace sounds
