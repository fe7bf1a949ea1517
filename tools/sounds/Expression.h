#pragma once
// The syntax tree of a sound file. The language is described in tools/sounds/README.md.
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

namespace sounds {

struct Place {
    std::string file;
    int line = 0;
};

// An error in a source. The text begins with file and line, as a compiler's messages do.
struct SourceError : std::runtime_error {
    SourceError(const Place& place, const std::string& what)
        : std::runtime_error(place.file + ":" + std::to_string(place.line) + ": " + what) {}
};

struct Expression;
using ExpressionPtr = std::shared_ptr<const Expression>;

struct Argument {
    ExpressionPtr key;  // before a colon: a parameter's name, or the time of an envelope's point; may be nullptr
    ExpressionPtr value;
};

struct Expression {
    enum class Kind { Number, Text, Name, List, Call, Operation };
    Kind kind = Kind::Number;
    Place place;
    double number = 0;
    std::string text;                 // the text, the name, the called function, or the operator
    std::vector<Argument> arguments;  // of a call, a list or an operator
};

struct Parameter {
    std::string name;
    ExpressionPtr byDefault;  // may be nullptr
};

// `name = expression` or `name(parameters) = expression`
struct Definition {
    std::string name;
    bool isFunction = false;
    std::vector<Parameter> parameters;
    ExpressionPtr body;
    std::string source;  // as written in the file
};
using DefinitionPtr = std::shared_ptr<const Definition>;

}  // namespace sounds
