#pragma once
// How content says where things lie in a rectangle.
#include <string>

#include "engine/base/Math.h"

namespace engine {

class FieldSource;
template <class T>
struct FieldTraits;

// A place in a rectangle as shares of its size: "top left", "right", "center", or two numbers.
struct Spot {
    Vector2 share{0.5f, 0.5f};
    bool operator==(const Spot&) const = default;
};

// A part of the parent's rectangle: a Spot, such as "top"; with "stretch", such as "top stretch", all of the direction
// that isn't named; or numbers, such as "0 0 0.5 1" for the left half.
struct Span {
    Vector2 from{0.5f, 0.5f}, to{0.5f, 0.5f};
    bool operator==(const Span&) const = default;
};

// Distances from the edges: "20", "20 10" for the sides and above and below, or "left bottom right top".
struct Insets {
    float left = 0, bottom = 0, right = 0, top = 0;
    bool operator==(const Insets&) const = default;
    Vector2 Low() const { return {left, bottom}; }
    Vector2 High() const { return {right, top}; }
    Vector2 Total() const { return Low() + High(); }
};

template <>
struct FieldTraits<Spot> {
    static bool Parse(const FieldSource& source, Spot& spot);
    static std::string Text(const Spot& spot);
};
template <>
struct FieldTraits<Span> {
    static bool Parse(const FieldSource& source, Span& span);
    static std::string Text(const Span& span);
};
template <>
struct FieldTraits<Insets> {
    static bool Parse(const FieldSource& source, Insets& insets);
    static std::string Text(const Insets& insets);
};

}  // namespace engine
