#include "tests/match/MotionChecks.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <optional>

#include "engine/scene/Type.h"
#include "engine/scene/World.h"

using engine::SceneObject;
using engine::Vector3;

namespace {

constexpr float kFrame = 1 / 60.0f;

struct Joint {
    std::string name;
    Vector3 place;
    engine::Quaternion turn;
};

void Collect(const SceneObject& object, std::vector<Joint>& joints) {
    for (const SceneObject* child : object.Children()) {
        joints.push_back({child->Name(), child->Position(), child->LocalRotation()});
        Collect(*child, joints);
    }
}

std::vector<Joint> JointsOf(const Mover& mover) {
    std::vector<Joint> joints;
    Collect(*mover.object, joints);
    return joints;
}

// Heel and ball of the left foot, then of the right one.
std::vector<Vector3> SolesOf(const Mover& mover) {
    constexpr Vector3 heel = {0, -0.08f, -0.05f}, ball = {0, -0.025f, 0};
    return {mover.PlaceOf("LeftFoot", heel), mover.PlaceOf("LeftToes", ball), mover.PlaceOf("RightFoot", heel),
            mover.PlaceOf("RightToes", ball)};
}

// From the middle of the nearer thigh to the knuckles of a hand.
float FromThigh(const Mover& mover, const char* knuckles) {
    auto from = [&](const char* leg, const char* shin) {
        Vector3 hip = mover.PlaceOf(leg), thigh = mover.PlaceOf(shin) - hip, hand = mover.PlaceOf(knuckles) - hip;
        return Distance(hand, thigh * engine::Clamp01(Dot(hand, thigh) / thigh.SqrLength()));
    };
    return std::min(from("LeftLeg", "LeftShin"), from("RightLeg", "RightShin"));
}

// The largest of many measures, and where it was taken.
struct Worst {
    float value = 0;
    std::string where;

    void Take(float measure, const std::string& part, float time) {
        if (measure > value) *this = {measure, part + " at " + std::to_string(time)};
    }
};

}  // namespace

Mover::Mover(const char* machine) : object(engine::World::Clone("match/Skeleton")) {
    animator = object->AddComponent<engine::Animator>();
    animator->SetMachine(engine::StateMachine::Find(machine));
}

void Mover::Play(std::string_view state, float seconds) {
    EXPECT_TRUE(animator->HasState(engine::Animator::Hash(state))) << state;
    animator->Play(state, 0, 0);
    animator->Advance(seconds);
}

Vector3 Mover::PlaceOf(const char* joint, const Vector3& offset) const {
    return object->FindBelow(joint)->ToWorld(offset);
}

void ExpectSoundMotion(Mover& mover, float seconds, const std::string& what, bool feetMaySlide) {
    Worst slide, depth, turn, jerk, inThigh;
    std::vector<Joint> before = JointsOf(mover), earlier;
    std::vector<Vector3> soles = SolesOf(mover);
    Vector3 slid[2];  // since each foot came down
    for (float time = kFrame; time < seconds; time += kFrame) {
        mover.animator->Advance(kFrame);
        std::vector<Joint> now = JointsOf(mover);
        for (size_t i = 0; i < now.size(); ++i) {
            depth.Take(-now[i].place.y, now[i].name, time);
            turn.Take(Angle(before[i].turn, now[i].turn), now[i].name, time);
            if (!earlier.empty())
                jerk.Take(Distance(now[i].place - before[i].place, before[i].place - earlier[i].place), now[i].name,
                          time);
        }
        for (const char* knuckles : {"LeftFingers", "RightFingers"})
            inThigh.Take(0.07f - FromThigh(mover, knuckles), knuckles, time);
        std::vector<Vector3> moved = SolesOf(mover);
        for (size_t foot = 0; foot < 2; ++foot) {
            const char* name = foot == 0 ? "left sole" : "right sole";
            std::optional<Vector3> least;  // a foot may roll and spin, as long as one point of it rests
            for (size_t i : {2 * foot, 2 * foot + 1}) {
                depth.Take(-moved[i].y, name, time);
                Vector3 way(moved[i].x - soles[i].x, 0, moved[i].z - soles[i].z);
                if (std::max(moved[i].y, soles[i].y) < 0.006f && (!least || way.Length() < least->Length()))
                    least = way;
            }
            slid[foot] = least ? slid[foot] + *least : Vector3();
            slide.Take(slid[foot].Length(), name, time);
        }
        earlier = std::exchange(before, now);
        soles = moved;
    }
    EXPECT_LT(feetMaySlide ? 0 : slide.value, 0.03f) << what << " slides: " << slide.where;
    EXPECT_LT(depth.value, 0.015f) << what << " goes through the ground: " << depth.where;
    EXPECT_EQ(inThigh.value, 0) << what << " has a hand in a thigh: " << inThigh.where;
    EXPECT_LT(turn.value, 40) << what << " turns over in one frame: " << turn.where;
    EXPECT_LT(jerk.value, 0.1f) << what << " jumps: " << jerk.where;
}

void ExpectSoundStates(const char* machine, std::initializer_list<std::string_view> sliding) {
    for (const auto& state : engine::StateMachine::Find(machine)->Layers()[0].states) {
        Mover mover(machine);
        mover.Play(state.name, 0);
        bool slides =
            std::any_of(sliding.begin(), sliding.end(), [&](auto start) { return state.name.starts_with(start); });
        ExpectSoundMotion(mover, state.Length() + 0.4f, state.name, slides);
        if (state.loops) ExpectSamePose(machine, state.name, state.Length() - 0.001f, state.name);
    }
}

void ExpectSamePose(const char* machine, const std::string& state, float seconds, const std::string& other,
                    float otherSeconds) {
    Mover mover(machine);
    auto pose = [&](const std::string& name, float time) {
        mover.Play(name, 0);
        mover.animator->Play(name, 0, time / mover.animator->Current().length);
        mover.animator->Advance(0);
        return JointsOf(mover);
    };
    std::vector<Joint> first = pose(state, seconds), second = pose(other, otherSeconds);
    Worst gap;
    for (size_t i = 0; i < first.size(); ++i)
        gap.Take(Distance(first[i].place, second[i].place), first[i].name, seconds);
    EXPECT_LT(gap.value, 0.025f) << state << " and " << other << " differ: " << gap.where;
}
