#pragma once
// The value of an expression: a number, a text, a list, a function, or a signal.
#include <functional>
#include <limits>
#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "tools/sounds/Expression.h"
#include "tools/sounds/Wave.h"

namespace sounds {

inline constexpr double kEndless = std::numeric_limits<double>::infinity();

// Computes samples on demand. `length` (seconds) is known in advance, so that no more is computed than is heard.
struct Signal {
    double length = kEndless;
    std::function<Wave(size_t)> render;  // returns the given number of samples, which never exceeds the length

    Wave Render(size_t size) const;  // any size: adds silence after the end
};
using SignalPtr = std::shared_ptr<const Signal>;

struct Scope;
struct Function {
    DefinitionPtr definition;
    std::shared_ptr<Scope> scope;  // where the function was defined
    std::string builtIn;           // name of a built-in function; then there is no definition
};

struct Value;
using List = std::vector<Value>;

struct Value : std::variant<double, std::string, List, Function, SignalPtr> {
    using variant::variant;

    const double* AsNumber() const { return std::get_if<double>(this); }
    SignalPtr ToSignal() const;  // a number becomes a constant signal; nullptr for other types
};

SignalPtr MakeSignal(double length, std::function<Wave(size_t)> render);

// A parameter that may change during a sound: one number, or one for each sample.
class Control {
public:
    Control(const Value& value, size_t size);
    float operator[](size_t i) const { return data_[i * stride_]; }
    bool IsConstant() const { return stride_ == 0; }

private:
    std::vector<float> samples_;
    const float* data_ = nullptr;
    size_t stride_ = 0;
};

}  // namespace sounds
