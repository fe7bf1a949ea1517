#pragma once
// Moves the rigid bodies on in every fixed step. Nothing of it exists while there are none.

namespace engine {

class Rigidbody;

class Simulation {
public:
    static void Add(Rigidbody& body);
    static void Remove(Rigidbody& body);
    static void Step();
};

}  // namespace engine
