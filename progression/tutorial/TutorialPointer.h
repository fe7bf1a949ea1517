#pragma once
// The overlay's spotlight. It finds its button wherever screen and language have put that, brings the hand there, and
// dims and blocks all around it. While the button is hidden or lies under a window, it neither shows nor blocks.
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
    std::vector<std::string> buttons;       // paths from the canvas; some of them are made late
    std::string detour;                     // the button of a window that may come in between; it goes first
    // Driven by the overlay's clips.
    int button = 0;
    float delay = 0;  // seconds that the button is left alone after it has come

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
    float waited_ = 0;  // real seconds since there is one
};
