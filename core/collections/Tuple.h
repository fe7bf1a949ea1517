#pragma once
// Two values side by side.

namespace Vosk::Core {

template <class A, class B>
struct Tuple {
    A First{};
    B Second{};
    bool operator==(const Tuple&) const = default;
};

}  // namespace Vosk::Core

template <class A, class B>
using VoskTuple = Vosk::Core::Tuple<A, B>;
