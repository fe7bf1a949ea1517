#pragma once
// Measures how footballers move, whatever their state machine.
#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"

// A bare skeleton at the origin, moved by hand. Needs a world.
struct Mover {
    explicit Mover(const char* machine);
    void Play(std::string_view state, float seconds);  // the pose so long after its start
    engine::Vector3 PlaceOf(const char* joint, const engine::Vector3& offset = {}) const;

    engine::SceneObject* object;
    engine::Animator* animator;
};

// Over the next seconds feet on the ground stay where they are, nothing goes through it, no hand is in a thigh, and no
// joint jumps. `feetMaySlide` is for those who skid, or who are carried along by somebody else.
void ExpectSoundMotion(Mover& mover, float seconds, const std::string& what, bool feetMaySlide = false);

// The same for each state of a machine, on into the one that follows it by itself, or around its loop. Feet may slide
// in those whose names begin with one of `sliding`.
void ExpectSoundStates(const char* machine, std::initializer_list<std::string_view> sliding = {});

// The pose so long into one state is the pose so long into the other: the game may cut from one to the other.
void ExpectSamePose(const char* machine, const std::string& state, float seconds, const std::string& other,
                    float otherSeconds = 0);
