#pragma once
// Moves the rigid bodies in every fixed step. Bullet's world exists only while there are any.

namespace engine {

class Rigidbody;

class Simulation {
public:
    static void Add(Rigidbody& body);
    static void Remove(Rigidbody& body);
    static void Step();
};

}  // namespace engine
