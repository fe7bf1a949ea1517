#pragma once
// Checks how footballers move, for any state machine.
#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"

// A skeleton alone at the origin, whose animation the test controls. Needs a world.
struct Mover {
    explicit Mover(const char* machine);
    void Play(std::string_view state, float seconds);  // shows the pose at this time of the state
    engine::Vector3 PlaceOf(const char* joint, const engine::Vector3& offset = {}) const;

    engine::SceneObject* object;
    engine::Animator* animator;
};

// Expects that in the next seconds feet on the ground don't slide, nothing goes through the ground, no hand is in a
// thigh, and no joint jumps. `feetMaySlide` is for figures that skid, or are moved by something else.
void ExpectSoundMotion(Mover& mover, float seconds, const std::string& what, bool feetMaySlide = false);

// The same for each state of a machine, and on into the state that follows automatically, or around its loop. Feet may
// slide in states whose names begin with one of `sliding`.
void ExpectSoundStates(const char* machine, std::initializer_list<std::string_view> sliding = {});

// Expects the same pose at these times of two states, because the game may switch between them without a blend.
void ExpectSamePose(const char* machine, const std::string& state, float seconds, const std::string& other,
                    float otherSeconds = 0);
