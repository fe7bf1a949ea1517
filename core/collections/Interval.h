#pragma once
// A range from Start up to, but without, End; either end may be open.
#include <stdexcept>

#include "core/collections/TextOf.h"

namespace Vosk::Core {

template <class T>
struct Interval {
    T Start{};
    T End{};
    bool HasStart = false;
    bool HasEnd = false;

    static Interval Create(T start, T end) { return {start, end, true, true}; }
    static Interval CreateLowerBound(T start) { return {start, T{}, true, false}; }
    static Interval CreateUpperBound(T end) { return {T{}, end, false, true}; }
    static Interval CreateNoBounds() { return {}; }

    bool IsInRange(const T& item) const { return (!HasStart || !(item < Start)) && (!HasEnd || item < End); }

    T Clamp(T value) const {  // End itself is allowed
        if (HasStart && value < Start) value = Start;
        if (HasEnd && End < value) value = End;
        return value;
    }

    // Ranges that only touch count as overlapping; two ranges without any bound don't.
    bool Overlaps(const Interval& other) const { return HoldsABoundOf(other) || other.HoldsABoundOf(*this); }

    static Interval Merge(const Interval& int1, const Interval& int2) {
        if (!int1.Overlaps(int2)) throw std::invalid_argument("Interval ranges do not overlap.");
        Interval merged;
        merged.HasStart = int1.HasStart && int2.HasStart;
        merged.HasEnd = int1.HasEnd && int2.HasEnd;
        if (merged.HasStart) merged.Start = int1.Start < int2.Start ? int1.Start : int2.Start;
        if (merged.HasEnd) merged.End = int2.End < int1.End ? int1.End : int2.End;
        return merged;
    }

    std::string ToString() const {
        return engine::Str("[", HasStart ? TextOf(Start) : "-Inf", ", ", HasEnd ? TextOf(End) : "+Inf", "]");
    }

private:
    bool HoldsABoundOf(const Interval& other) const {
        return (other.HasStart && IsInRange(other.Start)) || (other.HasEnd && IsInRange(other.End));
    }
};

}  // namespace Vosk::Core
