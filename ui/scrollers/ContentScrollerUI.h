#pragma once
// The player's balls, three cards to a row. The list handles touches itself: it can be pulled a little past its ends,
// runs on after a throw, and its cards take no taps once a drag has gone far. There are only as many row objects as
// fit, and one more. When one is reused for another row, the method "Setup" of its cards is called with the ball, false
// and false.
#include <memory>
#include <vector>

#include "engine/scene/Routine.h"
#include "engine/ui/PointerHandlers.h"
#include "engine/ui/RectTransform.h"

struct BallObj;
namespace engine {
class CanvasGroup;
class Scrollbar;
}  // namespace engine

class ContentScrollerUI : public engine::Component, public engine::TouchGate, public engine::DragHandler {
public:
    // Set by the scene. The prefab is a row: three cells with a canvas group each, whose first child is a card.
    engine::Ref<engine::SceneObject> prefab;
    engine::Ref<engine::SceneObject> loadingView;  // over the list until its rows are there
    engine::Ref<engine::Scrollbar> scrollBar;      // may be none

    using Balls = std::vector<std::shared_ptr<BallObj>>;
    void Setup(Balls balls, const std::shared_ptr<BallObj>& startBall, float waitAmount);
    void UpdateAllChildren();   // calls Setup again on all cards in view
    void DisableAllChildren();  // hides all rows and shows loadingView

    float ScrollDelta() const { return scrollDelta_; }  // units from the top

    void OnStart() override { Initialize(); }
    void OnFrame() override;
    void OnDisable() override { finger_.reset(); }
    bool TakesTouches() const override;
    void OnDragPrepared(engine::PointerEvent& event) override;

private:
    struct Row {
        engine::Ref<engine::SceneObject> object;
        int shown = -1;  // the row of the list that it shows; -1: none
    };
    struct Drag {
        engine::Vector2 from;  // pixels
        float scroll;
        double time;  // game time
    };

    void Initialize();
    void FitView();
    engine::Routine ShowRowsOneByOne(int startRow, float waitAmount);
    bool IsOver(engine::Vector2 point) const;
    void TurnWheel();
    void FollowFinger();
    void DragTo(engine::Vector2 point);
    bool IsFar(engine::Vector2 point) const;  // from the start of the touch
    void Release(engine::Vector2 point);
    void MoveByItself();
    void OnScrollBar(float value);
    void ShowOnBar();
    void PlaceRows();
    void FillRow(const engine::SceneObject& row, int index);
    float PixelsPerUnit() const;

    engine::Ref<engine::CanvasGroup> canvasGroup_;
    std::vector<Row> pool_;
    Balls balls_;
    float childHeight_ = 0;  // of a row
    float scrollDelta_ = 0, fullScroll_ = 0;
    std::optional<Drag> finger_;
    bool flying_ = false;
    float flyingStartDelta_ = 0, scrollInertia_ = 0;  // units a frame
    bool scrollBarSync_ = false;                      // the bar is being moved by the list
    bool inited_ = false;
};
