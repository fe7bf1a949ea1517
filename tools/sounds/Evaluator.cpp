#include "tools/sounds/Evaluator.h"

#include <algorithm>
#include <cmath>

#include "tools/sounds/BuiltIns.h"
#include "tools/sounds/Loudness.h"

namespace sounds {

namespace {

// A named value is often used several times, so its samples are cached.
Value Remembered(Value value) {
    const SignalPtr* signal = std::get_if<SignalPtr>(&value);
    if (!signal) return value;
    auto kept = std::make_shared<Wave>();
    return MakeSignal((*signal)->length, [inner = *signal, kept](size_t size) {
        if (kept->Size() < size) *kept = inner->Render(size);
        Wave wave = *kept;
        wave.Resize(size);
        return wave;
    });
}

double Compute(char sign, double a, double b) {
    if (sign == '+') return a + b;
    if (sign == '-') return a - b;
    if (sign == '*') return a * b;
    return a / b;
}

// Sums are as long as the longer side, products as long as the shorter one.
Value Combine(char sign, const SignalPtr& a, const SignalPtr& b) {
    const bool sum = sign == '+' || sign == '-';
    const double length = sum ? std::max(a->length, b->length) : std::min(a->length, b->length);
    return MakeSignal(length, [sign, a, b](size_t size) {
        Wave left = a->Render(size);
        Wave right = b->Render(size);
        if (right.IsStereo()) left.Widen();
        const auto mix = [sign, size](std::vector<float>& to, const std::vector<float>& from) {
            if (sign == '*')
                for (size_t i = 0; i < size; ++i) to[i] *= from[i];
            else
                for (size_t i = 0; i < size; ++i) to[i] = static_cast<float>(Compute(sign, to[i], from[i]));
        };
        mix(left.left, right.left);
        if (left.IsStereo()) mix(left.right, right.IsStereo() ? right.right : right.left);
        return left;
    });
}

}  // namespace

Value Evaluator::Evaluate(const ExpressionPtr& expression, const std::shared_ptr<Scope>& scope) {
    switch (expression->kind) {
        case Expression::Kind::Number:
            return expression->number;
        case Expression::Kind::Text:
            return expression->text;
        case Expression::Kind::Name:
            return Name(*expression, scope);
        case Expression::Kind::Call:
            return Call(*expression, scope);
        case Expression::Kind::List: {
            List list;
            for (const Argument& argument : expression->arguments) list.push_back(Evaluate(argument.value, scope));
            return list;
        }
        case Expression::Kind::Operation:
            break;
    }
    const Value a = Evaluate(expression->arguments[0].value, scope);
    const Value b = Evaluate(expression->arguments[1].value, scope);
    const char sign = expression->text[0];
    if (a.AsNumber() && b.AsNumber()) return Compute(sign, *a.AsNumber(), *b.AsNumber());
    const SignalPtr left = a.ToSignal(), right = b.ToSignal();
    if (!left || !right) throw SourceError(expression->place, "only numbers and signals can be added and multiplied");
    return Combine(sign, left, right);
}

Value Evaluator::Name(const Expression& expression, const std::shared_ptr<Scope>& scope) {
    for (auto at = scope; at; at = at->outer) {
        if (auto value = at->values.find(expression.text); value != at->values.end()) return value->second;
        auto found = at->definitions.find(expression.text);
        if (found == at->definitions.end()) continue;
        if (found->second->isFunction) return Function{found->second, at, ""};
        return Evaluate(found->second->body, at);
    }
    if (BuiltIns().count(expression.text)) return Function{nullptr, nullptr, expression.text};
    throw SourceError(expression.place, "nothing is called '" + expression.text + "'");
}

Value Evaluator::Call(const Expression& expression, const std::shared_ptr<Scope>& scope) {
    const Value called = Name(expression, scope);
    const Function* function = std::get_if<Function>(&called);
    if (!function) throw SourceError(expression.place, "'" + expression.text + "' is no function");
    if (function->definition) {
        std::vector<Value> values = Bind(expression, scope, function->definition->parameters, function->scope);
        return CallDefined(*function, std::move(values), expression.place);
    }
    const BuiltIn& builtIn = BuiltIns().at(function->builtIn);
    sounds::Call call{*this, expression.place, {}, {}};
    if (builtIn.parameters == "...")
        call.points = Points(expression, scope);
    else
        call.values = Bind(expression, scope, builtIn.parsed, globals_);
    return builtIn.run(call);
}

// One value for each parameter: by position, by name, or the default.
std::vector<Value> Evaluator::Bind(const Expression& call, const std::shared_ptr<Scope>& scope,
                                   const std::vector<Parameter>& parameters, const std::shared_ptr<Scope>& defaults) {
    std::vector<Value> values(parameters.size());
    std::vector<bool> given(parameters.size());
    size_t next = 0;
    for (const Argument& argument : call.arguments) {
        if (argument.key) {
            const auto named = std::find_if(parameters.begin(), parameters.end(),
                                            [&](const Parameter& p) { return p.name == argument.key->text; });
            next = static_cast<size_t>(named - parameters.begin());
        }
        if (next >= parameters.size()) throw SourceError(call.place, "'" + call.text + "' takes no such parameter");
        values[next] = Evaluate(argument.value, scope);
        given[next++] = true;
    }
    for (size_t i = 0; i < parameters.size(); ++i) {
        if (given[i]) continue;
        if (!parameters[i].byDefault)
            throw SourceError(call.place, "'" + call.text + "' needs '" + parameters[i].name + "'");
        values[i] = Evaluate(parameters[i].byDefault, defaults);
    }
    return values;
}

std::vector<std::pair<double, double>> Evaluator::Points(const Expression& call, const std::shared_ptr<Scope>& scope) {
    std::vector<std::pair<double, double>> points;
    for (const Argument& argument : call.arguments) {
        const Value time = argument.key ? Evaluate(argument.key, scope) : Value(0.0);
        const Value level = Evaluate(argument.value, scope);
        if (!time.AsNumber() || !level.AsNumber())
            throw SourceError(call.place, "a point of an envelope is 'time: level'");
        points.emplace_back(*time.AsNumber(), *level.AsNumber());
    }
    return points;
}

Value Evaluator::CallDefined(const Function& function, std::vector<Value> values, const Place& place) {
    if (depth_ > 100) throw SourceError(place, "'" + function.definition->name + "' calls itself for ever");
    auto inner = std::make_shared<Scope>();
    inner->outer = function.scope;
    for (size_t i = 0; i < values.size(); ++i)
        inner->values[function.definition->parameters[i].name] = Remembered(std::move(values[i]));
    ++depth_;
    Value result = Evaluate(function.definition->body, inner);
    --depth_;
    return result;
}

Value Evaluator::Apply(const Function& function, std::vector<Value> values, const Place& place) {
    const std::vector<Parameter>& parameters =
        function.definition ? function.definition->parameters : BuiltIns().at(function.builtIn).parsed;
    values.resize(std::min(values.size(), parameters.size()));
    for (size_t i = values.size(); i < parameters.size(); ++i) {
        if (!parameters[i].byDefault) throw SourceError(place, "the player needs '" + parameters[i].name + "'");
        values.push_back(Evaluate(parameters[i].byDefault, function.definition ? function.scope : globals_));
    }
    if (function.definition) return CallDefined(function, std::move(values), place);
    sounds::Call call{*this, place, std::move(values), {}};
    return BuiltIns().at(function.builtIn).run(call);
}

namespace {

uint64_t SeedOf(const std::string& name, int variant) {
    uint64_t seed = 1469598103934665603ull + static_cast<uint64_t>(variant);
    for (char c : name) seed = (seed ^ static_cast<unsigned char>(c)) * 1099511628211ull;
    return seed;
}

// Mixes what sounds after the loop's end into its beginning, as it is heard from the second round on.
void Fold(Wave& wave, size_t size) {
    wave.EachChannel([size](std::vector<float>& samples) {
        for (size_t i = size; i < samples.size(); ++i) samples[i % size] += samples[i];
    });
    wave.Resize(size);
}

// Removes frequencies below 25 Hz: they can't be heard, but make peaks higher. A loop is filtered twice, so that its
// beginning fits its end.
void Centre(Wave& wave, bool loops) {
    wave.EachChannel([loops](std::vector<float>& samples) {
        constexpr double kFollow = 6.2832 * 25 / kRate;
        double slow = 0;
        if (loops)
            for (float sample : samples) slow += (sample - slow) * kFollow;
        for (float& sample : samples) {
            slow += (sample - slow) * kFollow;
            sample -= static_cast<float>(slow);
        }
    });
}

void CutSilence(Wave& wave) {
    static constexpr size_t kFade = 200;
    const float silence = wave.Peak() * 0.0006f;
    size_t end = wave.Size();
    while (end > 0 && std::abs(wave.left[end - 1]) <= silence &&
           (!wave.IsStereo() || std::abs(wave.right[end - 1]) <= silence))
        --end;
    wave.Resize(std::min(wave.Size(), end + kFade));
    wave.EachChannel([](std::vector<float>& samples) {
        const size_t count = std::min(kFade, samples.size());
        for (size_t i = 0; i < count; ++i) samples[samples.size() - 1 - i] *= static_cast<float>(i) / kFade;
    });
}

}  // namespace

Wave Render(const SoundSource& sound, int variant, const std::shared_ptr<Scope>& globals) {
    struct Layer {
        double time;
        SignalPtr signal;
    };
    Evaluator evaluator(globals, SeedOf(sound.name, variant), sound.stereo);
    auto scope = std::make_shared<Scope>();
    scope->outer = globals;
    scope->values["variant"] = static_cast<double>(variant);
    std::vector<Layer> layers;
    double length = 0;
    for (const SoundLine& line : sound.lines) {
        if (line.kind == SoundLine::Kind::Define) {
            if (line.definition->isFunction)
                scope->definitions[line.definition->name] = line.definition;
            else
                scope->values[line.definition->name] = Remembered(evaluator.Evaluate(line.definition->body, scope));
        } else if (line.kind == SoundLine::Kind::Layer) {
            const Value time = evaluator.Evaluate(line.time, scope);
            const SignalPtr signal = evaluator.Evaluate(line.signal, scope).ToSignal();
            if (!time.AsNumber() || !signal) throw SourceError(line.time->place, "a layer is 'seconds: signal'");
            layers.push_back({*time.AsNumber(), signal});
            length = std::max(length, layers.back().time + signal->length);
        }
    }
    const auto setting = [&](const ExpressionPtr& expression, double byDefault) {
        if (!expression) return byDefault;
        const Value value = evaluator.Evaluate(expression, scope);
        if (!value.AsNumber()) throw SourceError(expression->place, "a number is needed here");
        return *value.AsNumber();
    };
    length = std::min(length, setting(sound.length, kEndless));
    if (length == kEndless) throw SourceError(sound.place, "'" + sound.name + "' never ends: give it a length");

    Wave mix(ToSamples(length));
    if (sound.stereo) mix.Widen();
    for (const Layer& layer : layers) {
        const size_t at = ToSamples(layer.time);
        const size_t own = ToSamples(std::min(layer.signal->length, length));
        if (at < mix.Size()) mix.Add(layer.signal->Render(std::min(mix.Size() - at, own)), at);
    }
    for (const SoundLine& line : sound.lines) {
        if (line.kind != SoundLine::Kind::Finish) continue;
        scope->values["all"] = MakeSignal(static_cast<double>(mix.Size()) / kRate, [mix](size_t size) {
            Wave wave = mix;
            wave.Resize(size);
            return wave;
        });
        const SignalPtr signal = evaluator.Evaluate(line.signal, scope).ToSignal();
        if (!signal || signal->length == kEndless) throw SourceError(line.time->place, "this never ends");
        mix = signal->Render(ToSamples(signal->length));
    }
    if (const size_t loop = ToSamples(setting(sound.loop, 0)); loop > 0) {
        mix.Resize(std::max(mix.Size(), loop));
        Fold(mix, loop);
        Centre(mix, true);
    } else {
        Centre(mix, false);
        CutSilence(mix);
    }
    const float peak = mix.Peak();
    if (!(peak > 1e-5f) || !(peak < 1e5f))
        throw SourceError(sound.place, "'" + sound.name + "' is silent or has no bounds");
    SetLoudness(mix, setting(sound.level, 0), sound.loop != nullptr);
    return mix;
}

}  // namespace sounds
