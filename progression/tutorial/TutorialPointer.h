#pragma once
// The overlay's spotlight on a button. It finds the button on the screen, moves the hand there, and darkens and blocks
// everything around it. While the button is hidden or covered by a window, there is no spotlight.
#include <optional>
#include <string>
#include <vector>

#include "engine/ui/Graphic.h"

namespace engine {
class CanvasGroup;
}

class TutorialPointer : public engine::Graphic {
public:
    engine::Ref<engine::CanvasGroup> hand;  // its pivot is the fingertip
    std::vector<std::string> buttons;       // paths from the canvas; some are created late
    std::string detour;  // path of a button in a window that may open meanwhile; while it shows, it gets the spotlight
    // Driven by the overlay's clips.
    int button = 0;
    float delay = 0;  // seconds between the button's appearance and the spotlight's

    std::optional<engine::Vector2> Fingertip() const;  // on the screen, once the hand is there
    bool Covers(engine::Vector2 localPoint) const override { return hole_ && !hole_->Contains(localPoint); }

    void OnEnable() override;
    void OnLateFrame() override;

private:
    void OnPopulateMesh(engine::Geometry2D& mesh) override;
    std::optional<engine::Rect> FindHole(const std::string& path) const;
    bool IsTouchable(const engine::SceneObject& target, const engine::Vector3& place) const;
    float Presence() const;  // 0 to 1

    std::optional<engine::Rect> hole_;
    bool isDetour_ = false;
    float waited_ = 0;  // real seconds since there is a hole
};
