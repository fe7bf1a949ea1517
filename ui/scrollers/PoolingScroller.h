#pragma once
// A vertical list of overlapping entries with any kind of content, such as the prizes of a championship.
#include <any>

#include "ui/scrollers/OverlapScroller.h"

class PoolingSliderEntry : public OverlapEntry {
public:
    virtual void SetValues(const std::any& content, int index) = 0;  // fills it
};

class PoolingScroller : public OverlapScroller {
public:
    engine::Event<PoolingSliderEntry*> ElementIsOutListeners, ElementIsInListeners;

    // Set by the scene
    engine::Ref<PoolingSliderEntry> entryPrefab;
    float offset = 0;  // how far an entry must be above the view to be put aside
    bool canBeUpdated = true;

    PoolingScroller() : OverlapScroller({engine::Axis::Vertical, 8, 6}) {}
    void Populate(std::vector<std::any> contentList, int count);
    void Clear() { DestroyEntries(); }

protected:
    engine::SceneObject* Template() const override { return &entryPrefab->Owner(); }
    int DataCount() const override { return static_cast<int>(contentList_.size()); }
    void Show(OverlapEntry& entry, int index) override;
    float StartMargin() const override { return offset; }
    float ViewExtent(float) const override { return engine::RectTransform::Of(Owner())->Height(); }
    bool TakesMoves() override { return canBeUpdated; }
    void GoesOut(OverlapEntry&) override {}
    void HasGoneOut(OverlapEntry& entry) override;
    void HasComeIn(OverlapEntry& entry) override;

private:
    std::vector<std::any> contentList_;
};
