#pragma once
// The goal net as cloth: it catches balls, bulges and comes to rest. Each vertex of its GoalNetMesh is a particle. An
// edge between two triangles is a spring, and particles on an open border are tied to the goal.
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "physics/types.h"

namespace engine {
class Mesh;
}
class BallPhysics;

class GoalNetPhysics : public engine::Component {
public:
    struct Hit : NetHit {
        int triangleIndex = 0;
    };

    std::vector<engine::Ref<BallPhysics>> balls;  // the balls that it can catch
    float gravity = -12;
    float strength = 100;                                       // of the springs
    float damping = 0.2f;                                       // at both ends of each spring
    float drag = 0.2f;                                          // share of its speed that a particle loses in a second
    std::vector<float> timesteps = {0.0333f, 0.02f, 0.01666f};  // seconds; for slow devices first

    bool IsInited() const { return !particles_.empty(); }  // only once it has been shown: before, it catches nothing

    // Whether a ball touches the net within its step. The net gives way at once.
    bool SphereCast(const engine::Vector3& prevPos, float radius, const engine::Vector3& velocity, float ballTimestep,
                    Hit& hit, bool worksInactive = false);
    bool IsOnPositiveSide(int triangleIndex, const engine::Vector3& position) const;  // outside the goal
    // The corrected position of a ball that has slipped through the net. `triangleIndex`: the one that last caught it.
    engine::Vector3 FixPenetrationError(int triangleIndex, bool firstCollWasPositiveSide,
                                        const engine::Vector3& position) const;
    void ResolveCollisionWithBalls();  // the net gives way to balls that lie in it
    void SetTimestep(float step) { timestep_ = step; }

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    struct Particle {
        engine::Vector3 now, before, rest, force;
        float slack = 10;  // how far it can get from where it hangs
        bool tied = false;
    };
    struct Spring {
        int a, b;
        float length;
    };
    struct Triangle {
        int a, b, c;
    };
    // The point of the net that is nearest to a ball.
    struct Contact {
        int triangle = -1;       // -1: none is near enough
        engine::Vector3 shares;  // barycentric coordinates in the triangle
        engine::Vector3 normal;  // towards the ball
        float distance = 0;
        float ratio = 0;  // share of the ball's way until there
    };

    // The cloth
    void ChooseTimestep();
    void Weave();
    void Hang();
    void Step(float keeps);
    static void Move(Particle& p, const engine::Vector3& way);
    void Calm();
    void ShowShape();

    // Balls
    Contact Nearest(int triangle, const engine::Vector3& point) const;
    Contact FindContact(const engine::Vector3& from, const engine::Vector3& to, float radius) const;
    engine::Vector3 PlaceOf(const Contact& contact) const;
    engine::Vector3 VelocityAt(const Contact& contact) const;
    void GiveWay(const Contact& contact, float radius, float approach);
    engine::Vector3 FrontOf(int triangle) const;
    bool IsBeforeGoal(const engine::Vector3& position) const;

    std::shared_ptr<engine::Mesh> mesh_;
    std::vector<Particle> particles_;  // by vertex of the mesh
    std::vector<Spring> springs_;
    std::vector<Triangle> triangles_;
    engine::Ref<engine::SceneObject> goalCenter_;
    float timestep_ = 0;
    float accumulator_ = 0;  // seconds that the cloth is behind the clock
    float calm_ = 0;         // seconds since the last touch
    bool moves_ = false;
};
