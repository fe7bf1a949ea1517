#pragma once
// Lists the fields of a class that the configuration can set: a key has the field's name. In the class's source file:
//
//     VALUE_OBJECT(kModelPackage, ReplaceProductVO, PromoVO, activate, deactivate);
#include "engine/scene/Type.h"
#include "promotions/engine/config/PromoVO.h"
#include "promotions/engine/config/PropertyList.h"

#define VALUE_OBJECT(package, T, Base, ...)                                                       \
    static const ClassDescriptor describes##T(                                                    \
        typeid(T), std::string(package) + "." #T, typeid(Base),                                   \
        []() -> std::shared_ptr<PromoVO> { return std::make_shared<T>(); },                       \
        [] {                                                                                      \
            using Self [[maybe_unused]] = T;                                                      \
            return ClassDescriptor::Fields{__VA_OPT__(QUIB_EACH(VALUE_OBJECT_KEY, __VA_ARGS__))}; \
        })
#define VALUE_OBJECT_KEY(member) DescribeKey<Self, &Self::member>(#member),

namespace tessaron::promotionsystem {

constexpr const char* kModelPackage = "tessaron.promotionsystem.core.model.vo";
constexpr const char* kTriggersPackage = "tessaron.promotionsystem.core.model.vo.triggers";
constexpr const char* kDataAccessPackage = "tessaron.promotionsystem.core.model.vo.dataAccess";

void WritePlain(int& field, const Value& value);
void WritePlain(int64_t& field, const Value& value);
void WritePlain(double& field, const Value& value);
void WritePlain(bool& field, const Value& value);
void WritePlain(std::string& field, const Value& value);
void WritePlain(OptionalText& field, const Value& value);
void WritePlain(std::optional<Date>& field, const Value& value);

// For handleSpecialTypes(): if the key is the field's name, stores the value unconverted and returns true.
inline bool KeepAsItIs(const char* key, Value& field, const std::string& fieldName, const Value& fieldValue) {
    if (fieldName == key) field = fieldValue;
    return fieldName == key;
}

// For each type of field: how it is declared and written, and which value objects it holds.
template <class T>
struct KeyTraits {
    static DeclaredType Type() {
        return {std::is_same_v<T, bool>                  ? "Bool"
                : std::is_integral_v<T>                  ? "Int"
                : std::is_same_v<T, double>              ? "Float"
                : std::is_same_v<T, std::optional<Date>> ? "Date"
                                                         : "String"};
    }
    static void Write(T& field, const Converted& value) { WritePlain(field, value.plain); }
};

template <>
struct KeyTraits<ValueList> {  // its elements stay as they were configured
    static DeclaredType Type() { return {"Array", {{"String"}}}; }
    static void Write(ValueList& field, const Converted& value) {
        field.clear();
        for (const Converted& element : value.elements) field.push_back(element.plain);
    }
};

template <>
struct KeyTraits<ValueMap> {
    static DeclaredType Type() { return {"Map", {{"String"}, {}}}; }
    static void Write(ValueMap& field, const Converted& value) { field = value.plain.Object(); }
};

template <class T>
    requires std::is_same_v<T, ValueList> || std::is_same_v<T, ValueMap>
struct KeyTraits<std::optional<T>> : KeyTraits<T> {
    static void Write(std::optional<T>& field, const Converted& value) { KeyTraits<T>::Write(field.emplace(), value); }
};

template <class T>
struct KeyTraits<std::shared_ptr<T>> {
    static DeclaredType Type() { return {ClassDescriptor::Of(typeid(T)).Path()}; }
    static void Write(std::shared_ptr<T>& field, const Converted& value) {
        field = std::static_pointer_cast<T>(value.object);
    }
    static Objects<PromoVO> Held(const std::shared_ptr<T>& field) {
        return field ? Objects<PromoVO>{field} : Objects<PromoVO>{};
    }
};

template <class T>
struct KeyTraits<Objects<T>> {
    static DeclaredType Type() { return {"Array", {KeyTraits<std::shared_ptr<T>>::Type()}}; }
    static void Write(Objects<T>& field, const Converted& value) {
        field.clear();
        for (const Converted& element : value.elements)
            if (element.object) field.push_back(std::static_pointer_cast<T>(element.object));
    }
    static Objects<PromoVO> Held(const Objects<T>& field) { return {field.begin(), field.end()}; }
};

template <class Owner, auto Member>
FieldDescriptor DescribeKey(const char* name) {
    using Traits = KeyTraits<std::remove_reference_t<decltype(std::declval<Owner&>().*Member)>>;
    FieldDescriptor field{name, Traits::Type()};
    field.write = [](PromoVO& owner, const Converted& value) {
        Traits::Write(static_cast<Owner&>(owner).*Member, value);
    };
    if constexpr (requires { &Traits::Held; })
        field.objects = [](const PromoVO& owner) { return Traits::Held(static_cast<const Owner&>(owner).*Member); };
    return field;
}

}  // namespace tessaron::promotionsystem
