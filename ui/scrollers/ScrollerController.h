#pragma once
// A list or carousel that always comes to rest on an item. The ScrollView on the same object handles the dragging; this
// class lays out items of equal size in the view's content. When a throw has slowed down, it glides to the nearest
// item, or one further in the direction of the throw.
//
// A long list needs only a few item objects: `scrollTotItems` may exceed their number if a listener of
// onActualItemIdxChanged moves them to where they are seen (WindowedList does that).
//
// The content's pivot is its middle. `horizontal` lists run to the right, or to the left when mirrored; others down.
#include <vector>

#include "core/Signal.h"
#include "engine/ui/PointerHandlers.h"
#include "engine/ui/RectTransform.h"

namespace engine {
class ScrollView;
}

class ScrollerController : public engine::Component, public engine::DragHandler, public engine::WheelHandler {
public:
    // Set by the scene
    engine::Ref<engine::SceneObject> scrollerContent;
    bool horizontal = true;
    int scrollTotItems = 1;
    bool initOnStart = true;        // lays out what is there at its first frame
    float itemsMargin = 0;          // before the first item and after the last one
    float itemsSpace = 0;           // between two
    float slideVelThreshold = 500;  // units per second; a slower throw glides to an item
    float lerpCoeff = 7.5f;         // speed of the glide: share of the way left, per second
    float itemSize = 0;
    float offset = 0;                       // from the view's middle to where the current item rests
    bool snappingOn = true;                 // false: leaves all movement to the ScrollView
    float itemsScaleOut = 1;                // scale of the items next to the current one
    bool autoResizeOnAwake = false;         // scales the sizes, which are for a screen of 640 by 960 pixels
    bool changeLastSiblingEnabled = false;  // the current item lies over the others
    bool disactivateItemsOutOfScroll = true;
    bool mirrorHorizontal = false;
    // Sent with the new current index; also whenever code sets the index, changed or not.
    Vosk::Core::Signal onActualItemIdxChanged = Vosk::Core::Signal::Create<int>();

    int scrollActualItemIdx = 0;
    std::vector<engine::Ref<engine::SceneObject>> items;      // those laid out, by index
    std::vector<engine::Ref<engine::SceneObject>> itemsPool;  // item objects of its owner; some may be none

    // Takes the content's children into the pool and lays out the active ones. `preSize` is the number of items; below
    // 0: as many as are active.
    void Init(int preSize, int scrollId);
    void SetScrollActualItemIdx(int value);  // jumps there
    int GetActualItemIdx() const { return scrollActualItemIdx; }
    void GoToNext() { Step(mirrorHorizontal ? -1 : 1); }
    void GoToPrevious() { Step(mirrorHorizontal ? 1 : -1); }
    // How far it can be pulled; fractions let the ends be pulled a little past the first and the last item.
    void SetupMinMaxDragIdx(float minDragIdx, float maxDragIdx);

    float GetNormalizedScrollPos() const;  // 0: the first item is the current one, 1: the last
    void SetNormalizedScrollPos(float position);
    engine::Vector2 IdxToPosition(float idx) const;       // of the content, so that this item is the current one
    engine::Vector2 IdxToLocalPosition(float idx) const;  // of the item within the content

    const std::vector<engine::Ref<engine::SceneObject>>& Items() const { return items; }
    const std::vector<engine::Ref<engine::SceneObject>>& ItemsPool() const { return itemsPool; }
    int ItemsPoolSize() const { return static_cast<int>(itemsPool.size()); }
    // Moves that item back into the content, as its child number `idx`. nullptr: the pool has none.
    engine::SceneObject* GetItemFromPool(int idx, bool activating);
    void SetPoolItemAt(int idx, engine::SceneObject* item);
    void ClearPoolItemAt(int idx, bool destroy);
    void DeattachChild(int idx);  // moves that child out of the content and hides it

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnBeginDrag(engine::PointerEvent&) override { FollowFinger(); }  // one long frame may contain the whole drag
    void OnEndDrag(engine::PointerEvent&) override { FollowFinger(); }
    void OnWheel(engine::PointerEvent& event) override;

private:
    engine::Axis Axis() const { return horizontal ? engine::Axis::Horizontal : engine::Axis::Vertical; }
    engine::RectTransform& Content() const { return *engine::RectTransform::Of(*scrollerContent); }
    float Distance(float idx) const;       // of an item's middle from the content's beginning
    float Length() const;                  // of the content
    float ToLayout(float distance) const;  // to a position from the content's middle; FromLayout converts back
    float FromLayout(float place) const;
    float NormalizedStep() const { return scrollTotItems > 1 ? 1.0f / static_cast<float>(scrollTotItems - 1) : 1; }
    int NearestIdx(float normalized) const;  // -1 without items
    float ContentPosition() const;
    void MoveContent(float position);
    engine::SceneObject* ItemAt(int idx) const;

    int WithinDragLimit(int idx) const;
    void Step(int by);
    void GlideTo(int idx);
    void EndGlide();
    void SteerView();
    void SettleSoon();
    void BringToFront(int idx);
    void FollowFinger();
    void StopAtEnds();
    void DecideSnap();
    void Glide();
    void KeepWithinDragLimit();
    void FollowCurrentItem();
    void ShowItemsInView();
    void ScaleItems();
    void Place(engine::SceneObject& item, float along);

    engine::Ref<engine::ScrollView> scrollRect_;
    bool haveToSnap_ = false;  // glide to an item as soon as the throw is slow enough
    bool checkVel_ = false;    // measures the speed; from the frame after the release
    bool dragging_ = false;
    bool lerping_ = false;  // it glides, and the ScrollView doesn't move the content
    int snapIdx_ = 0;       // the item to which it glides
    float maxVel_ = 0;      // highest speed since the release; above 0 towards lower indices
    bool withDragLimit_ = false;
    float dragMinIdx_ = 0, dragMaxIdx_ = 1;
    float minPos_ = 0, maxPos_ = 0;  // positions of the content for these limits
};
