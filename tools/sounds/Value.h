#pragma once
// What an expression stands for: a number, a text, a list, a function, or a signal.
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

// A recipe for samples. `length` is known before anything is computed, so that no more is computed than is heard.
struct Signal {
    double length = kEndless;
    std::function<Wave(size_t)> render;  // so many samples, never more than the length

    Wave Render(size_t size) const;  // any size: behind the length there is silence
};
using SignalPtr = std::shared_ptr<const Signal>;

struct Scope;
struct Function {
    DefinitionPtr definition;
    std::shared_ptr<Scope> scope;  // where it was defined
    std::string builtIn;           // instead of a definition
};

struct Value;
using List = std::vector<Value>;

struct Value : std::variant<double, std::string, List, Function, SignalPtr> {
    using variant::variant;

    const double* AsNumber() const { return std::get_if<double>(this); }
    SignalPtr ToSignal() const;  // a number is a signal that never changes; null for anything else
};

SignalPtr MakeSignal(double length, std::function<Wave(size_t)> render);

// A parameter that may change while a sound runs: one number or one for each sample.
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
