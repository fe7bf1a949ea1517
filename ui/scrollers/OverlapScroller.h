#pragma once
// Base class of PoolingScroller and UISliderComponent: a list of entries that overlap, the first one in front. Entry
// objects that leave the view are put aside and reused for entries that come into view. Belongs on the object of the
// ScrollView, whose value-changed event is bound to Signal_OnValueChanged. Content and entries begin at the same edge.
#include <algorithm>
#include <vector>

#include "engine/scene/Event.h"
#include "engine/ui/RectTransform.h"

class OverlapEntry : public engine::Component {
public:
    int Index = 0;  // of the data that it shows

protected:
    OverlapEntry() = default;
};

class OverlapScroller : public engine::Component {
public:
    engine::Event<engine::Vector2> SliderMovedListeners;  // where the content is now

    // Set by the scene
    engine::Ref<engine::SceneObject> scrollerContent;
    engine::Ref<engine::SceneObject> waitingElementsContainer;  // parent of the entries that are put aside
    engine::Vector2 overlapAmount{80, 0};                       // by how much two entries overlap, along the list

    void Signal_OnValueChanged(engine::Vector2 position);
    // Entries in view, and those put aside.
    const std::vector<engine::Ref<OverlapEntry>>& Active() const { return active_; }
    const std::vector<engine::Ref<OverlapEntry>>& Waiting() const { return waiting_; }
    engine::Vector2 GetMaxPosition() const { return maxPosition_; }  // how far the content can move

protected:
    struct Plan {
        engine::Axis axis;
        int firstEntries;     // made by Restart()
        int trailingEntries;  // this many last entries stay when they scroll out at the beginning
    };
    explicit OverlapScroller(const Plan& plan) : plan_(plan) {}

    void Restart(int count);
    void DestroyEntries();
    void MakeWaiting();

    virtual engine::SceneObject* Template() const = 0;
    virtual int DataCount() const = 0;      // how many have arrived; may grow up to the number of entries
    virtual void Prepare(OverlapEntry&) {}  // called once for each new entry object
    virtual void Show(OverlapEntry& entry, int index) = 0;
    virtual float StartMargin() const = 0;  // how far an entry must have scrolled out to be put aside
    virtual float ViewExtent(float entrySize) const = 0;
    virtual bool TakesMoves() { return true; }
    virtual void GoesOut(OverlapEntry& entry) = 0;
    virtual void HasGoneOut(OverlapEntry& entry) = 0;
    virtual void HasComeIn(OverlapEntry& entry) = 0;
    virtual void HasMoved() {}

private:
    engine::RectTransform& Content() const { return *engine::RectTransform::Of(*scrollerContent); }
    float Step() const { return size_ - engine::Along(overlapAmount, plan_.axis); }
    int AvailableCount() const { return std::min(elementCount_, DataCount()); }
    bool IsOut(int index, float scrolled) const;
    bool IsShown(int index) const;
    void Park(float scrolled);
    void Fill(float scrolled);
    void Place(OverlapEntry& entry) const;
    OverlapEntry* Make(engine::SceneObject& parent);

    const Plan plan_;
    std::vector<engine::Ref<OverlapEntry>> active_, waiting_;
    engine::Vector2 maxPosition_;
    int elementCount_ = 0;
    float size_ = 0;  // of an entry, along the list
    float viewExtent_ = 0;
};
