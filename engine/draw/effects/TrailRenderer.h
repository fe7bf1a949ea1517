#pragma once
// A band that follows its object and vanishes after a while.
#include "engine/draw/effects/Curve.h"
#include "engine/draw/Geometry2D.h"
#include "engine/draw/Renderer.h"

namespace engine {

class TrailRenderer : public Renderer {
public:
    float time = 1;              // seconds until each place vanishes; 0: no trail
    float minDistance = 0.05f;   // between two places, in metres
    bool emitting = true;        // otherwise it only fades
    bool unscaledTime = false;   // also fades while the game is paused
    Curve width = {0.1f, 0.0f};  // from the object to the trail's end
    ColorCurve colors = {Color::White(), {1, 1, 1, 0}};

    void Clear() { places_.clear(); }
    int PlaceCount() const { return static_cast<int>(places_.size()); }

    void OnEnable() override { Clear(); }
    void OnLateFrame() override;

    Bounds WorldBounds() const override;
    int SlotCount() const override { return places_.empty() ? 0 : 1; }
    const Material* SlotMaterial(int) const override { return SharedMaterial().get(); }
    void Draw(RenderPass& pass, int slot) override;

private:
    struct Place {
        Vector3 position;
        double born;
    };
    std::vector<Place> places_;  // the oldest first
    double now_ = 0;             // its own clock, in seconds
    Geometry2D shape_;
};

}  // namespace engine
