#pragma once
// Evaluates expressions, and computes the wave of a sound from its lines.
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Random.h"
#include "tools/sounds/Parser.h"
#include "tools/sounds/Value.h"

namespace sounds {

struct Scope {
    std::shared_ptr<Scope> outer;
    std::map<std::string, Value> values;
    std::map<std::string, DefinitionPtr> definitions;
};

class Evaluator {
public:
    Evaluator(std::shared_ptr<Scope> globals, uint64_t seed, bool stereo)
        : random(seed), stereo(stereo), globals_(std::move(globals)) {}

    Value Evaluate(const ExpressionPtr& expression, const std::shared_ptr<Scope>& scope);
    // Uses only as many of the values as the function has parameters.
    Value Apply(const Function& function, std::vector<Value> values, const Place& place);

    engine::Random random;
    const bool stereo;  // the sound being made has two channels

private:
    Value Name(const Expression& expression, const std::shared_ptr<Scope>& scope);
    Value Call(const Expression& expression, const std::shared_ptr<Scope>& scope);
    std::vector<Value> Bind(const Expression& call, const std::shared_ptr<Scope>& scope,
                            const std::vector<Parameter>& parameters, const std::shared_ptr<Scope>& defaults);
    std::vector<std::pair<double, double>> Points(const Expression& call, const std::shared_ptr<Scope>& scope);
    Value CallDefined(const Function& function, std::vector<Value> values, const Place& place);

    std::shared_ptr<Scope> globals_;
    int depth_ = 0;
};

// Computes a sound and sets its loudness. `variant` counts from 0.
Wave Render(const SoundSource& sound, int variant, const std::shared_ptr<Scope>& globals);

}  // namespace sounds
