#pragma once
// The fields and methods of component classes, by name. Each class has one table, written in its source file:
//
//     DESCRIBE(UIFlag, UIWidget) {  // the base may be left out where it is Component
//         FIELDS(wind, pole);
//         PROPERTIES(Color);        // the field "color", behind Color() and SetColor(…)
//         METHODS(Lower, Signal_OnRaiseRelease);
//         type.Needs<RectTransform>().FrameOrder(10);  // whatever else TypeBuilder offers; `Self` is the class
//     }
//
// Content sets the fields, animations drive them, clones copy them; buttons, signals, messages and animation events
// call the methods. Subclasses inherit both. A name may stand for two methods, with and without an argument.
#include <cstring>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <utility>
#include <vector>

#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Value.h"

namespace engine {

// What a field is set from: an attribute or an element of a content file.
class FieldSource {
public:
    std::string_view Text() const;
    std::vector<FieldSource> Items() const;                                 // child elements, or parts between ';'
    std::vector<std::pair<std::string_view, FieldSource>> Members() const;  // attributes and child elements by name
    SceneObject* Object(std::string_view path) const;  // nullptr, which is reported, if there is none
    bool Fail(std::string_view problem) const;         // reports it with file and line; returns false

private:
    friend class ContentReader;
    FieldSource Attribute(std::string_view value) const;
    FieldSource Element(void* element) const;

    std::string text_;
    void* element_ = nullptr;  // of the XML library, nullptr for an attribute
    SceneObject* owner_ = nullptr;
    const class ContentFile* file_ = nullptr;
    int line_ = 0;
};

// The copy of each object and component while a hierarchy is cloned.
class CloneMap {
public:
    virtual Entity* Find(Entity* original) const = 0;  // nullptr if it is outside the cloned hierarchy

protected:
    ~CloneMap() = default;
};

// How a type is read from content; specialise it for types that fields::Parse doesn't cover. Optional beside Parse:
// `static std::string Text(const T&)` and `static void Redirect(T&, const CloneMap&)`.
template <class T>
struct FieldTraits;

// For shared assets that content refers to by name: pictures, materials, models.
template <class T>
struct FieldTraits<std::shared_ptr<T>> {
    static bool Parse(const FieldSource& source, std::shared_ptr<T>& value) {
        value = source.Text().empty() ? nullptr : T::Find(source.Text());
        return source.Text().empty() || T::Exists(source.Text()) ||
               source.Fail(Str("there is no '", source.Text(), "'"));
    }
    static std::string Text(const std::shared_ptr<T>& value) { return value ? value->Name() : std::string(); }
};

class FieldInfo {
public:
    explicit FieldInfo(std::string_view name) : name(name) {}
    virtual ~FieldInfo() = default;
    const std::string name;

    // `owner` is the component, or the record that the field belongs to.
    virtual bool Parse(void* owner, const FieldSource& source) const = 0;
    virtual void Copy(const void* from, void* to, const CloneMap& map) const = 0;
    virtual Value Get(const void* owner) const = 0;                  // lists and records as text
    virtual int Numbers(const void* owner, float* upTo4) const = 0;  // returns how many; 0 if it isn't made of numbers
    virtual void SetNumbers(void* owner, const float* numbers) const = 0;
};

using Fields = std::vector<std::unique_ptr<FieldInfo>>;
const Fields* FieldsOfRecord(std::type_index type);  // nullptr when it was never described
void AddRecordField(std::type_index type, std::unique_ptr<FieldInfo> field);
bool ParseRecord(const Fields* fields, void* record, const FieldSource& source);
void RedirectRecord(const Fields* fields, void* record, const CloneMap& map);
std::string RecordText(const Fields* fields, const void* record);

bool ParseFloats(std::string_view text, float* numbers, int count);  // separated by spaces or commas
bool ParseColor(std::string_view text, Color& color);  // #RGB, #RGBA, #RRGGBB, #RRGGBBAA, or 3 or 4 numbers

namespace fields {

template <class T>
inline constexpr bool isVector = false;
template <class T>
inline constexpr bool isVector<std::vector<T>> = true;
template <class T>
concept Floats = std::is_same_v<T, Vector2> || std::is_same_v<T, Vector3> || std::is_same_v<T, Vector4> ||
                 std::is_same_v<T, Color> || std::is_same_v<T, Rect>;
template <class T>
concept HasTraits = requires(const FieldSource& s, T& t) { FieldTraits<T>::Parse(s, t); };

template <class T>
bool Parse(const FieldSource& source, T& value) {
    if constexpr (HasTraits<T>) {
        return FieldTraits<T>::Parse(source, value);
    } else if constexpr (std::is_same_v<T, std::string>) {
        value = source.Text();
        return true;
    } else if constexpr (NamedEnum<T>) {
        return ParseEnum(source.Text(), value) || source.Fail(Str("no value '", source.Text(), "'"));
    } else if constexpr (std::is_same_v<T, Color>) {
        return ParseColor(source.Text(), value) || source.Fail("not a colour");
    } else if constexpr (Floats<T>) {
        float numbers[sizeof(T) / sizeof(float)];
        if (!ParseFloats(source.Text(), numbers, sizeof(T) / sizeof(float))) return source.Fail("wrong numbers");
        std::memcpy(static_cast<void*>(&value), numbers, sizeof(T));
        return true;
    } else if constexpr (std::is_same_v<T, Quaternion>) {
        float angles[3];
        if (!ParseFloats(source.Text(), angles, 3)) return source.Fail("not three angles");
        value = Quaternion::Euler(angles[0], angles[1], angles[2]);
        return true;
    } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
        if constexpr (std::is_same_v<T, bool> || std::is_floating_point_v<T>) {
            return engine::Parse(source.Text(), value) || source.Fail(Str("'", source.Text(), "' is no such number"));
        } else {
            int64_t whole;
            if (!engine::Parse(source.Text(), whole))
                return source.Fail(Str("'", source.Text(), "' is no whole number"));
            value = static_cast<T>(whole);
            return true;
        }
    } else if constexpr (kIsRef<T>) {
        value = nullptr;
        if (source.Text().empty()) return true;
        SceneObject* object = source.Object(source.Text());
        if (!object) return false;
        if constexpr (std::is_same_v<T, Ref<SceneObject>>)
            value = object;
        else
            value = object->template Get<std::remove_reference_t<decltype(*value)>>();
        return value || source.Fail(Str("'", source.Text(), "' has no such component"));
    } else if constexpr (isVector<T>) {
        value.clear();
        bool good = true;
        for (const FieldSource& item : source.Items()) {
            typename T::value_type element{};
            good = Parse(item, element) && good;
            value.push_back(std::move(element));
        }
        return good;
    } else {
        return ParseRecord(FieldsOfRecord(typeid(T)), &value, source);
    }
}

template <class T>
void Redirect(T& value, const CloneMap& map) {
    if constexpr (requires { FieldTraits<T>::Redirect(value, map); }) {
        FieldTraits<T>::Redirect(value, map);
    } else if constexpr (kIsRef<T>) {
        if (Entity* copy = map.Find(dynamic_cast<Entity*>(value.Get())))
            value = dynamic_cast<decltype(value.Get())>(copy);
    } else if constexpr (isVector<T>) {
        if constexpr (!std::is_arithmetic_v<typename T::value_type>)
            for (auto& element : value) Redirect(element, map);
    } else if constexpr (std::is_class_v<T> && !HasTraits<T> && !Floats<T> && !std::is_same_v<T, std::string> &&
                         !std::is_same_v<T, Quaternion>) {
        RedirectRecord(FieldsOfRecord(typeid(T)), &value, map);
    }
}

template <class T>
Value Get(const T& value) {
    if constexpr (requires { FieldTraits<T>::Text(value); }) {
        return FieldTraits<T>::Text(value);
    } else if constexpr (NamedEnum<T>) {
        return NameOf(value);
    } else if constexpr (isVector<T>) {
        std::string text;
        for (size_t i = 0; i < value.size(); ++i) {
            const typename T::value_type element = value[i];
            text += (i ? "; " : "") + Get(element).Text();
        }
        return text;
    } else if constexpr (Floats<T> || std::is_same_v<T, Quaternion>) {
        const float* numbers = reinterpret_cast<const float*>(&value);
        std::string text = ToText(numbers[0]);
        for (size_t i = 1; i < sizeof(T) / sizeof(float); ++i) text += " " + ToText(numbers[i]);
        return text;
    } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T> || std::is_same_v<T, std::string> || kIsRef<T>) {
        return value;
    } else {
        return RecordText(FieldsOfRecord(typeid(T)), &value);
    }
}

template <class T>
int Numbers(const T& value, float* out) {
    if constexpr (std::is_arithmetic_v<T>) {
        *out = static_cast<float>(value);
        return 1;
    } else if constexpr (Floats<T>) {
        std::memcpy(out, &value, sizeof(T));
        return sizeof(T) / sizeof(float);
    } else {
        return 0;
    }
}

template <class T>
void SetNumbers(T& value, const float* in) {
    if constexpr (std::is_same_v<T, bool>)
        value = *in > 0.5f;
    else if constexpr (std::is_integral_v<T>)
        value = static_cast<T>(RoundToInt(*in));
    else if constexpr (std::is_floating_point_v<T>)
        value = *in;
    else if constexpr (Floats<T>)
        std::memcpy(static_cast<void*>(&value), in, sizeof(T));
}

template <class Owner, class T>
class Member final : public FieldInfo {
public:
    Member(std::string_view name, T Owner::* member) : FieldInfo(name), member_(member) {}
    bool Parse(void* owner, const FieldSource& source) const override { return fields::Parse(source, At(owner)); }
    void Copy(const void* from, void* to, const CloneMap& map) const override {
        if constexpr (std::is_copy_assignable_v<T>) {
            At(to) = At(from);
            Redirect(At(to), map);
        }
    }
    Value Get(const void* owner) const override { return fields::Get(At(owner)); }
    int Numbers(const void* owner, float* out) const override { return fields::Numbers(At(owner), out); }
    void SetNumbers(void* owner, const float* in) const override { fields::SetNumbers(At(owner), in); }

private:
    T& At(void* owner) const { return static_cast<Owner*>(owner)->*member_; }
    const T& At(const void* owner) const { return static_cast<const Owner*>(owner)->*member_; }
    T Owner::* member_;
};

// A field behind a getter and a setter.
template <class Owner, class T, class Getter, class Setter>
class Property final : public FieldInfo {
public:
    Property(std::string_view name, Getter getter, Setter setter) : FieldInfo(name), getter_(getter), setter_(setter) {}
    bool Parse(void* owner, const FieldSource& source) const override {
        T value = Read(owner);
        if (!fields::Parse(source, value)) return false;
        Write(owner, value);
        return true;
    }
    void Copy(const void* from, void* to, const CloneMap& map) const override {
        T value = Read(from);
        Redirect(value, map);
        Write(to, value);
    }
    Value Get(const void* owner) const override { return fields::Get(Read(owner)); }
    int Numbers(const void* owner, float* out) const override { return fields::Numbers(Read(owner), out); }
    void SetNumbers(void* owner, const float* in) const override {
        T value = Read(owner);
        fields::SetNumbers(value, in);
        Write(owner, value);
    }

private:
    static Owner& As(const void* owner) {
        return *static_cast<Owner*>(static_cast<Component*>(const_cast<void*>(owner)));
    }
    T Read(const void* owner) const { return (As(owner).*getter_)(); }
    void Write(void* owner, const T& value) const { (As(owner).*setter_)(value); }
    Getter getter_;
    Setter setter_;
};

}  // namespace fields

struct MethodInfo {
    std::string name;
    bool takesArgument = false;
    Value (*call)(const MethodInfo& method, Component& target, const Value& argument) = nullptr;
    alignas(void*) char member[2 * sizeof(void*)] = {};
};

class TypeInfo {
public:
    const std::string& Name() const { return name_; }
    const TypeInfo* Base() const;  // nullptr for Component itself
    bool IsA(const TypeInfo& other) const;
    bool IsAbstract() const { return !make_; }
    std::unique_ptr<Component> Make() const { return make_(); }

    const FieldInfo* FindField(std::string_view name) const;
    std::vector<const FieldInfo*> AllFields() const;  // inherited ones first
    int PlaceOfField(std::string_view name) const;    // its index in AllFields(), or their count if there is none
    // Prefers the form with or without an argument, as asked, but also returns the other. nullptr: no such method.
    const MethodInfo* FindMethod(std::string_view name, bool withArgument) const;

    std::vector<const TypeInfo*> Needs() const;  // types that are added to the object first, where it has none

    int CreateOrder() const { return createOrder_; }  // of components activated together, lower ones are created first
    int FrameOrder() const { return frameOrder_; }    // lower ones get their steps and frames first
    bool HasFixedStep() const { return hooks_ & 1; }
    bool HasFrame() const { return hooks_ & 2; }
    bool HasLateFrame() const { return hooks_ & 4; }

    static const TypeInfo* Find(std::string_view name);
    static constexpr int kOrdinary = 100;

private:
    template <class, class>
    friend class TypeBuilder;
    template <class T>
    friend const TypeInfo& TypeOf();
    struct Tables;

    using Maker = std::unique_ptr<Component> (*)();
    static TypeInfo& Register(std::type_index type, Maker make, int hooks);
    template <class T>
    static TypeInfo& Of() {
        static TypeInfo& info = Register(typeid(T), MakerOf<T>(), HooksOf<T>());
        return info;
    }
    template <class T>
    static Maker MakerOf() {
        if constexpr (std::is_abstract_v<T> || !std::is_default_constructible_v<T>)
            return nullptr;
        else
            return [] { return std::unique_ptr<Component>(new T); };
    }
    template <class T>
    static constexpr int HooksOf() {  // a hook that isn't overridden is still a member of Component
        using Plain = void (Component::*)();
        constexpr bool noStep = requires { requires std::is_same_v<decltype(&T::OnFixedStep), Plain>; };
        constexpr bool noFrame = requires { requires std::is_same_v<decltype(&T::OnFrame), Plain>; };
        constexpr bool noLate = requires { requires std::is_same_v<decltype(&T::OnLateFrame), Plain>; };
        return (noStep ? 0 : 1) | (noFrame ? 0 : 2) | (noLate ? 0 : 4);
    }
    const Tables& AllTables() const;

    std::string name_;
    std::type_index type_ = typeid(void);
    std::type_index base_ = typeid(Component);
    Maker make_ = nullptr;
    int hooks_ = 0;
    int createOrder_ = kOrdinary;
    int frameOrder_ = kOrdinary;
    std::vector<const TypeInfo*> needs_;
    Fields fields_;
    std::vector<MethodInfo> methods_;
    mutable std::shared_ptr<Tables> tables_;  // with the inherited ones, made at first use
};

template <class T>
const TypeInfo& TypeOf() {
    return TypeInfo::Of<T>();
}

template <class T, class Base = Component>
class TypeBuilder {
public:
    using Self = T;

    explicit TypeBuilder(std::string_view name) : info_(TypeInfo::Of<T>()) {
        static_assert(std::is_base_of_v<Component, T> && std::is_base_of_v<Base, T>);
        info_.name_ = name;
        info_.base_ = typeid(Base);
    }

    template <class F, class C>
    TypeBuilder& Field(std::string_view name, F C::* member) {
        F T::* own = member;
        info_.fields_.push_back(std::make_unique<fields::Member<Component, F>>(name, static_cast<F Component::*>(own)));
        return *this;
    }
    template <class G, class S>
    TypeBuilder& Field(std::string_view name, G getter, S setter) {
        using F = std::remove_cvref_t<decltype((std::declval<T&>().*getter)())>;
        info_.fields_.push_back(std::make_unique<fields::Property<T, F, G, S>>(name, getter, setter));
        return *this;
    }

    template <class R, class C>
    TypeBuilder& Method(std::string_view name, R (C::*method)()) {
        R (T::*own)() = method;
        return Add(name, false, static_cast<R (Component::*)()>(own),
                   [](const MethodInfo& m, Component& target, const Value&) {
                       return Answer<R>([&] { return (target.*Restored<R (Component::*)()>(m))(); });
                   });
    }
    template <class R, class C>
    TypeBuilder& Method(std::string_view name, R (C::*method)() const) {
        R (T::*own)() const = method;
        return Add(name, false, static_cast<R (Component::*)() const>(own),
                   [](const MethodInfo& m, Component& target, const Value&) {
                       return Answer<R>([&] { return (target.*Restored<R (Component::*)() const>(m))(); });
                   });
    }
    template <class R, class C, class A>
    TypeBuilder& Method(std::string_view name, R (C::*method)(A)) {
        R (T::*own)(A) = method;
        return Add(name, true, static_cast<R (Component::*)(A)>(own),
                   [](const MethodInfo& m, Component& target, const Value& argument) {
                       return Answer<R>([&] {
                           return (target.*Restored<R (Component::*)(A)>(m))(argument.As<std::remove_cvref_t<A>>());
                       });
                   });
    }
    // Several parameters come as a list: object->Send("OnShow", Values{title, 3}). Missing ones are 0, false or empty.
    template <class R, class C, class... A>
        requires(sizeof...(A) > 1)
    TypeBuilder& Method(std::string_view name, R (C::*method)(A...)) {
        R (T::*own)(A...) = method;
        return Add(
            name, true, static_cast<R (Component::*)(A...)>(own),
            [](const MethodInfo& m, Component& target, const Value& argument) {
                Values list = argument.List();
                list.resize(sizeof...(A));
                return [&]<size_t... I>(std::index_sequence<I...>) {
                    return Answer<R>([&] {
                        return (target.*Restored<R (Component::*)(A...)>(m))(list[I].As<std::remove_cvref_t<A>>()...);
                    });
                }(std::index_sequence_for<A...>());
            });
    }

    template <class Other>
    TypeBuilder& Needs() {
        return info_.needs_.push_back(&TypeInfo::Of<Other>()), *this;
    }
    TypeBuilder& CreateOrder(int order) { return info_.createOrder_ = order, *this; }
    TypeBuilder& FrameOrder(int order) { return info_.frameOrder_ = order, *this; }

private:
    template <class M>
    TypeBuilder& Add(std::string_view name, bool takesArgument, M method,
                     Value (*call)(const MethodInfo&, Component&, const Value&)) {
        MethodInfo& info = info_.methods_.emplace_back(MethodInfo{std::string(name), takesArgument, call});
        static_assert(sizeof method <= sizeof info.member);
        std::memcpy(info.member, &method, sizeof method);
        return *this;
    }
    template <class M>
    static M Restored(const MethodInfo& info) {
        M method;
        std::memcpy(&method, info.member, sizeof method);
        return method;
    }
    template <class R, class Call>
    static Value Answer(const Call& call) {
        if constexpr (std::is_void_v<R>)
            return call(), Value{};
        else
            return Value(call());
    }

    TypeInfo& info_;
};

// Describes a struct that is the type of a component's field:
//     DESCRIBE_RECORD(Prize) { FIELDS(amount); }
template <class T>
class RecordBuilder {
public:
    using Self = T;

    explicit RecordBuilder(std::string_view) {}

    template <class F, class C>
    RecordBuilder& Field(std::string_view name, F C::* member) {
        AddRecordField(typeid(T), std::make_unique<fields::Member<T, F>>(name, member));
        return *this;
    }
};

std::string_view WithoutNamespace(std::string_view className);
std::string FieldNameOf(std::string_view property);  // "Color" is "color"

}  // namespace engine

#define DESCRIBE(T, ...) DESCRIBE_AS(::engine::WithoutNamespace(#T), T __VA_OPT__(, ) __VA_ARGS__)
#define DESCRIBE_AS(name, ...) QUIB_TABLE(__COUNTER__, name, ::engine::TypeBuilder<__VA_ARGS__>)
#define DESCRIBE_RECORD(T) QUIB_TABLE(__COUNTER__, #T, ::engine::RecordBuilder<T>)
#define FIELDS(...) QUIB_EACH(QUIB_FIELD, __VA_ARGS__)
#define PROPERTIES(...) QUIB_EACH(QUIB_PROPERTY, __VA_ARGS__)
#define METHODS(...) QUIB_EACH(QUIB_METHOD, __VA_ARGS__)

// The block after the macro becomes a function that is run once, before main.
#define QUIB_TABLE(number, name, ...) QUIB_NUMBERED_TABLE(number, name, __VA_ARGS__)
#define QUIB_NUMBERED_TABLE(number, name, ...)                                                             \
    namespace {                                                                                            \
    struct Table##number {                                                                                 \
        using Builder = __VA_ARGS__;                                                                       \
        using Self = Builder::Self;                                                                        \
        static void Fill(Builder type);                                                                    \
    };                                                                                                     \
    [[maybe_unused]] const bool table##number = (Table##number::Fill(Table##number::Builder(name)), true); \
    }                                                                                                      \
    void Table##number::Fill([[maybe_unused]] Builder type)
#define QUIB_FIELD(member) type.Field(#member, &Self::member);
#define QUIB_PROPERTY(getter) type.Field(::engine::FieldNameOf(#getter), &Self::getter, &Self::Set##getter);
#define QUIB_METHOD(member) type.Method(#member, &Self::member);

// Applies a macro to each of up to 64 arguments.
#define QUIB_EACH(macro, ...) QUIB_RESCAN16(QUIB_RESCAN16(QUIB_RESCAN16(QUIB_RESCAN16(QUIB_FIRST(macro, __VA_ARGS__)))))
#define QUIB_FIRST(macro, first, ...) macro(first) __VA_OPT__(QUIB_REST QUIB_CALL(macro, __VA_ARGS__))
#define QUIB_REST() QUIB_FIRST
#define QUIB_CALL ()
#define QUIB_RESCAN16(...) QUIB_RESCAN4(QUIB_RESCAN4(QUIB_RESCAN4(QUIB_RESCAN4(__VA_ARGS__))))
#define QUIB_RESCAN4(...) QUIB_RESCAN(QUIB_RESCAN(QUIB_RESCAN(QUIB_RESCAN(__VA_ARGS__))))
#define QUIB_RESCAN(...) __VA_ARGS__
