#pragma once
// References to objects that may be destroyed: they then read as nullptr.
#include <cstdint>
#include <string>
#include <type_traits>
#include <typeinfo>

namespace engine {

// A handle: a slot of one table, and how often that slot has been used.
struct Handle {
    uint32_t slot = 0;
    uint32_t generation = 0;  // 0 is no handle
    bool operator==(const Handle&) const = default;
};

// Base of everything that a Ref can refer to. Main thread only.
class Entity {
public:
    Entity();
    virtual ~Entity();
    Entity(const Entity&) = delete;
    Entity& operator=(const Entity&) = delete;

    Handle SelfHandle() const { return handle_; }
    bool IsAlive() const { return Alive(handle_); }
    virtual std::string Description() const;  // for logs

    static bool Alive(Handle h) { return h.generation != 0 && generations_[h.slot] == h.generation; }

protected:
    void Expire();  // from now on every reference reads as nullptr

private:
    static inline uint32_t* generations_ = nullptr;  // of all slots; never freed: entities in statics may end later
    Handle handle_;
};

[[noreturn]] void FailOnMissingReference(const char* type);  // throws; the failing hook ends, the frame goes on

// A reference to an Entity, or to an interface that an Entity has. Dereferencing it throws when it reads as nullptr.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(U* target) : target_(target) {
        if (target) handle_ = target->SelfHandle();
    }
    template <class U>
        requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>)
    Ref(const Ref<U>& other) : Ref(other.Get()) {}

    T* Get() const { return Entity::Alive(handle_) ? target_ : nullptr; }
    T& operator*() const { return *operator->(); }
    T* operator->() const {
        if (!Entity::Alive(handle_)) FailOnMissingReference(typeid(T*).name());
        return target_;
    }
    operator T*() const { return Get(); }  // references compare as pointers, too
    explicit operator bool() const { return Entity::Alive(handle_); }

    bool WasSet() const { return handle_.generation != 0; }  // also when the target has been destroyed since

private:
    T* target_ = nullptr;
    Handle handle_;
};

template <class T>
inline constexpr bool kIsRef = false;
template <class T>
inline constexpr bool kIsRef<Ref<T>> = true;

}  // namespace engine
