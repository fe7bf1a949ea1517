#include "engine/scene/Value.h"

#include "engine/base/Log.h"
#include "engine/base/Math.h"

namespace engine {

double Value::Number() const {
    if (auto* v = std::any_cast<int64_t>(&any_)) return static_cast<double>(*v);
    if (auto* v = std::any_cast<float>(&any_)) return *v;
    if (auto* v = std::any_cast<double>(&any_)) return *v;
    if (auto* v = std::any_cast<bool>(&any_)) return *v;
    double number = 0;
    if (auto* v = std::any_cast<std::string>(&any_)) Parse(*v, number);
    return number;
}

int64_t Value::Whole() const {
    if (auto* v = std::any_cast<int64_t>(&any_)) return *v;
    int64_t whole;
    if (auto* v = std::any_cast<std::string>(&any_); v && Parse(*v, whole)) return whole;
    return ToInt64(Number());
}

bool Value::IsTrue() const {
    if (auto* v = std::any_cast<std::string>(&any_)) {
        bool truth = false;
        Parse(*v, truth);
        return truth;
    }
    return Target() || Number() != 0;
}

Entity* Value::Target() const {
    auto* v = std::any_cast<Ref<Entity>>(&any_);
    return v ? v->Get() : nullptr;
}

std::string Value::Text() const {
    if (auto* v = std::any_cast<std::string>(&any_)) return *v;
    if (auto* v = std::any_cast<int64_t>(&any_)) return ToText(*v);
    if (auto* v = std::any_cast<float>(&any_)) return ToText(*v);
    if (auto* v = std::any_cast<double>(&any_)) return ToText(*v);
    if (auto* v = std::any_cast<bool>(&any_)) return ToText(*v);
    if (any_.type() == typeid(Ref<Entity>)) return Target() ? Target()->Description() : "none";
    return {};
}

std::string_view Value::View() const {
    auto* v = std::any_cast<std::string>(&any_);
    return v ? *v : std::string_view();
}

void Value::ReportOther(const std::type_info& wanted) const {
    if (!IsEmpty())
        Log::Error(Str("a value of the type ", any_.type().name(), " was given for one of ", wanted.name()));
}

std::vector<Value> Value::List() const {
    if (auto* v = std::any_cast<Values>(&any_)) return *v;
    return {*this};
}

}  // namespace engine
