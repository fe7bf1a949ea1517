#include "engine/ui/Placing.h"

#include <algorithm>

#include "engine/scene/Type.h"

namespace engine {

bool FieldTraits<Span>::Parse(const FieldSource& source, Span& span) {
    constexpr struct {
        std::string_view word;
        int axis;
        float place;
    } known[] = {{"left", 0, 0}, {"right", 0, 1},     {"bottom", 1, 0},
                 {"top", 1, 1},  {"center", 0, 0.5f}, {"middle", 1, 0.5f}};
    float corners[4];
    if (ParseFloats(source.Text(), corners, 4)) {
        span = {{corners[0], corners[1]}, {corners[2], corners[3]}};
        return true;
    }
    float places[2] = {-1, -1};
    bool stretch = false;
    for (const std::string& word : Split(source.Text(), ' ')) {
        auto found = std::find_if(std::begin(known), std::end(known), [&](const auto& k) { return k.word == word; });
        if (found != std::end(known))
            places[found->axis] = found->place;
        else if (word == "stretch")
            stretch = true;
        else if (!word.empty())
            return source.Fail(Str("'", word, "' is no place in a rectangle"));
    }
    auto place = [&](int axis, float end) { return places[axis] >= 0 ? places[axis] : stretch ? end : 0.5f; };
    span = {{place(0, 0), place(1, 0)}, {place(0, 1), place(1, 1)}};
    return true;
}
std::string FieldTraits<Span>::Text(const Span& s) {
    return Str(s.from.x, " ", s.from.y, " ", s.to.x, " ", s.to.y);
}

bool FieldTraits<Spot>::Parse(const FieldSource& source, Spot& spot) {
    float numbers[2];
    if (ParseFloats(source.Text(), numbers, 2)) {
        spot.share = {numbers[0], numbers[1]};
        return true;
    }
    Span span;
    if (!FieldTraits<Span>::Parse(source, span)) return false;
    spot.share = span.from;
    return span.from == span.to || source.Fail("only a rectangle can stretch");
}
std::string FieldTraits<Spot>::Text(const Spot& spot) {
    return Str(spot.share.x, " ", spot.share.y);
}

bool FieldTraits<Insets>::Parse(const FieldSource& source, Insets& insets) {
    float n[4];
    if (ParseFloats(source.Text(), n, 1))
        insets = {n[0], n[0], n[0], n[0]};
    else if (ParseFloats(source.Text(), n, 2))
        insets = {n[0], n[1], n[0], n[1]};
    else if (ParseFloats(source.Text(), n, 4))
        insets = {n[0], n[1], n[2], n[3]};
    else
        return source.Fail("expected 1, 2 or 4 numbers: left, bottom, right, top");
    return true;
}
std::string FieldTraits<Insets>::Text(const Insets& i) {
    return Str(i.left, " ", i.bottom, " ", i.right, " ", i.top);
}

}  // namespace engine
