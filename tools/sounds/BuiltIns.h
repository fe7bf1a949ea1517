#pragma once
// The functions of the sound language that are written in C++.
#include <map>
#include <string>
#include <vector>

#include "tools/sounds/Evaluator.h"

namespace sounds {

// The arguments of one call, one for each parameter.
struct Call {
    Evaluator& evaluator;
    Place place;
    std::vector<Value> values;
    std::vector<std::pair<double, double>> points;  // of an envelope: time and level

    double Number(size_t i) const;
    SignalPtr Signal(size_t i) const;
    std::vector<double> Numbers(size_t i) const;  // a list, or one number as a list
    const std::string& Text(size_t i) const;
    engine::Random NewRandom() const { return engine::Random(evaluator.random.Next()); }
    [[noreturn]] void Fail(const std::string& what) const { throw SourceError(place, what); }
};

struct BuiltIn {
    std::string parameters;  // "pitch, ring = 0.5"; "..." for an envelope's points
    std::function<Value(Call&)> run;
    std::vector<Parameter> parsed;
};

const std::map<std::string, BuiltIn>& BuiltIns();

using BuiltInList = std::vector<std::pair<std::string, BuiltIn>>;
BuiltInList Sources();  // oscillators, noise, struck and plucked bodies
BuiltInList Envelopes();
BuiltInList Filters();
BuiltInList Spaces();   // echo, room, chorus, panorama
BuiltInList Players();  // notes, many players at once, random choices

}  // namespace sounds
