#pragma once
// Values for shaders, by name: "_MainTex", "_Color".
#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Texture;

// A property's name as a number. Looking the text up takes time: code that runs every frame keeps it in a static.
class PropertyName {
public:
    PropertyName(std::string_view text);
    PropertyName(const char* text) : PropertyName(std::string_view(text)) {}
    PropertyName(const std::string& text) : PropertyName(std::string_view(text)) {}
    int Id() const { return id_; }
    bool operator==(const PropertyName&) const = default;

private:
    int id_;
};

// One to four numbers, a colour or a texture.
struct PropertyValue {
    Vector4 numbers;  // of a texture: scale x and y, offset x and y
    std::shared_ptr<Texture> texture;
    bool isTexture = false;

    PropertyValue() = default;
    template <class N>
        requires std::is_arithmetic_v<N>
    PropertyValue(N n) : numbers{static_cast<float>(n), 0, 0, 0} {}
    PropertyValue(const Vector2& v) : numbers{v.x, v.y, 0, 0} {}
    PropertyValue(const Vector3& v) : numbers{v.x, v.y, v.z, 0} {}
    PropertyValue(const Vector4& v) : numbers(v) {}
    PropertyValue(const Color& c) : numbers{c.r, c.g, c.b, c.a} {}
    template <class T>
        requires std::derived_from<T, Texture>
    PropertyValue(std::shared_ptr<T> t) : numbers{1, 1, 0, 0}, texture(std::move(t)), isTexture(true) {}
};

// Values by name. Those given to a renderer override the values of its materials.
class PropertyTable {
public:
    struct Entry {
        PropertyName name;
        PropertyValue value;
    };

    void Set(PropertyName name, PropertyValue value);  // a texture's scale and offset stay as they were
    void SetTiling(PropertyName texture, Vector2 scale, Vector2 offset);
    const PropertyValue* Find(PropertyName name) const {
        for (const Entry& entry : entries_)
            if (entry.name == name) return &entry.value;
        return nullptr;
    }
    void Clear() { entries_.clear(); }
    bool IsEmpty() const { return entries_.empty(); }
    const std::vector<Entry>& Entries() const { return entries_; }

private:
    std::vector<Entry> entries_;
};

}  // namespace engine
