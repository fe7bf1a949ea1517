#include "ui/scrollers/PoolingScroller.h"

#include "engine/scene/Type.h"

DESCRIBE(PoolingSliderEntry, OverlapEntry) {}

DESCRIBE(PoolingScroller, OverlapScroller) {
    FIELDS(entryPrefab, offset, canBeUpdated);
}

void PoolingScroller::Populate(std::vector<std::any> contentList, int count) {
    contentList_ = std::move(contentList);
    Restart(count);
}

void PoolingScroller::Show(OverlapEntry& entry, int index) {
    entry.Index = index;
    static_cast<PoolingSliderEntry&>(entry).SetValues(contentList_[static_cast<size_t>(index)], index);
}

void PoolingScroller::HasGoneOut(OverlapEntry& entry) {
    ElementIsOutListeners.Invoke(static_cast<PoolingSliderEntry*>(&entry));
}

void PoolingScroller::HasComeIn(OverlapEntry& entry) {
    ElementIsInListeners.Invoke(static_cast<PoolingSliderEntry*>(&entry));
}
