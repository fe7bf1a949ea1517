#pragma once
// One value of any type: the argument of a call by name, its answer, and what a test reads from a field.
#include <any>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/base/Text.h"
#include "engine/scene/Ref.h"

namespace engine {

class Value {
public:
    Value() = default;
    Value(const char* text) : any_(std::string(text)) {}
    Value(std::string_view text) : any_(std::string(text)) {}
    template <class T>
        requires(!std::is_same_v<std::remove_cvref_t<T>, Value>)
    Value(T&& v) {
        using V = std::remove_cvref_t<T>;
        if constexpr (std::is_same_v<V, bool> || std::is_floating_point_v<V>)
            any_ = v;
        else if constexpr (std::is_integral_v<V> || std::is_enum_v<V>)
            any_ = static_cast<int64_t>(v);
        else if constexpr (std::is_pointer_v<V>)
            any_ = Ref<Entity>(dynamic_cast<Entity*>(v));
        else if constexpr (kIsRef<V>)
            any_ = Ref<Entity>(dynamic_cast<Entity*>(v.Get()));
        else
            any_ = std::forward<T>(v);
    }

    bool IsEmpty() const { return !any_.has_value(); }
    // As that type, converted where it makes sense (numbers, texts, references to the right class), else T{}.
    template <class T>
    T As() const {
        if constexpr (std::is_same_v<T, std::string>)
            return Text();
        else if constexpr (std::is_same_v<T, std::string_view>)
            return View();
        else if constexpr (std::is_same_v<T, bool>)
            return IsTrue();
        else if constexpr (std::is_floating_point_v<T>)
            return static_cast<T>(Number());
        else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>)
            return static_cast<T>(Whole());
        else if constexpr (std::is_pointer_v<T>)
            return dynamic_cast<T>(Target());
        else if constexpr (kIsRef<T>)
            return T(dynamic_cast<decltype(std::declval<T>().Get())>(Target()));
        else if (auto* v = std::any_cast<T>(&any_))
            return *v;
        else
            return ReportOther(typeid(T)), T{};
    }
    bool IsTrue() const;
    double Number() const;  // a text is parsed; 0 if there is no number
    int64_t Whole() const;  // rounded towards zero
    Entity* Target() const;
    std::string Text() const;
    std::string_view View() const;    // of the text that it holds, valid as long as it is; empty for other types
    std::vector<Value> List() const;  // if it isn't a list, one that holds only this value

private:
    void ReportOther(const std::type_info& wanted) const;  // unless there is no value at all

    std::any any_;
};

using Values = std::vector<Value>;  // for methods with several parameters

}  // namespace engine
