#pragma once
// Draws a swipe on the screen: as a line through its points, or as a trail behind the finger, whichever the scene has.
// On the object of the camera that draws it.
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace engine {
class LineRenderer;
class TrailRenderer;
}  // namespace engine
class GhostLineRenderer;

class SwipeTrail : public engine::Component {
public:
    engine::Ref<engine::LineRenderer> touchLine;
    engine::Ref<engine::TrailRenderer> touchTrail;
    engine::Ref<GhostLineRenderer> ghostLine;  // gets the last line after it has faded; or nullptr
    engine::Color lineColor = {1, 1, 1, 0.8f};
    bool showTrail = true;

    // Points are pixels; `corners` counts the line's points between its ends.
    void Begin(engine::Vector2 point);
    void Follow(engine::Vector2 point, int corners);
    void End(engine::Vector2 point, int corners);
    void Straighten(engine::Vector2 start, engine::Vector2 end);
    void FadeLine();
    void Clear();

    void OnCreate() override;

private:
    engine::Vector3 Place(engine::Vector2 point) const;
    void DrawLine();
    engine::Routine LineFade();
    engine::Routine TrailFade();

    std::vector<engine::Vector3> corners_;  // of the line, with both ends
    engine::RoutineHandle lineFade_;
};
