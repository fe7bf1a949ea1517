#pragma once
// Keeps a figure's feet from sliding or leaving the ground while code moves the figure in addition to its clip. A
// standing foot stays where it is, the leg bends or stretches, and then the foot steps after the figure. On the object
// of the figure's animator.
#include <optional>
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Footwork : public engine::Component {
public:
    void OnEnable() override;
    void OnLateFrame() override;

private:
    struct Leg {
        engine::Ref<engine::SceneObject> thigh, shin, foot, toes;
        engine::Vector3 behind;  // from where the clip has the foot to where it was put down
        float step = 0;          // progress of the current step, 0 to 1; 0 while it stands
    };
    Leg LegOf(const std::string& side) const;
    void Move(Leg& leg, const engine::Vector3& moved, bool mayStep) const;
    static void Reach(const Leg& leg, const engine::Vector3& place);

    Leg left_, right_;
    std::optional<engine::Vector3> place_;  // of the figure a frame ago
};
