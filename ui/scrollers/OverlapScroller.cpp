#include "ui/scrollers/OverlapScroller.h"

#include <cmath>

#include "engine/scene/Type.h"
#include "engine/scene/World.h"

using engine::Along;
using engine::RectTransform;
using engine::SceneObject;
using engine::Vector2;

DESCRIBE(OverlapEntry) {}

DESCRIBE(OverlapScroller) {
    FIELDS(scrollerContent, waitingElementsContainer, overlapAmount);
    METHODS(Signal_OnValueChanged);
}

void OverlapScroller::DestroyEntries() {
    for (auto* entries : {&active_, &waiting_}) {
        for (const auto& entry : *entries)
            if (entry) entry->Owner().Destroy();
        entries->clear();
    }
}

OverlapEntry* OverlapScroller::Make(SceneObject& parent) {
    auto* entry = engine::World::Clone(*Template(), &parent)->Get<OverlapEntry>();
    Prepare(*entry);
    return entry;
}

void OverlapScroller::MakeWaiting() {
    OverlapEntry* entry = Make(*waitingElementsContainer);
    entry->Owner().SetActive(false);
    waiting_.push_back(entry);
}

void OverlapScroller::Restart(int count) {
    StopAllRoutines();
    DestroyEntries();
    elementCount_ = std::max(count, 0);
    Content().SetAnchoredPosition({});
    size_ = Along(RectTransform::Of(*Template())->SizeDelta(), plan_.axis);
    viewExtent_ = ViewExtent(size_);
    float length = elementCount_ > 0 ? size_ + Step() * static_cast<float>(elementCount_ - 1) : 0;
    maxPosition_ = {};
    Along(maxPosition_, plan_.axis) = std::abs(viewExtent_ - length);
    if (plan_.axis == engine::Axis::Horizontal)
        Content().SetWidth(length);
    else
        Content().SetHeight(length);
    for (int index = 0; index < std::min(AvailableCount(), plan_.firstEntries); ++index) {
        OverlapEntry* entry = Make(*scrollerContent);
        Show(*entry, index);
        active_.push_back(entry);
        Place(*entry);
        entry->Owner().SetActive(true);
        entry->Owner().SetAsFirstSibling();
    }
}

void OverlapScroller::Place(OverlapEntry& entry) const {
    float along = Step() * static_cast<float>(entry.Index);
    bool across = plan_.axis == engine::Axis::Horizontal;
    RectTransform::Of(entry.Owner())->SetAnchoredPosition(across ? Vector2{along, 0} : Vector2{0, -along});
}

// --- Scrolling

void OverlapScroller::Signal_OnValueChanged(Vector2) {
    if (!TakesMoves()) return;
    Vector2 position = Content().AnchoredPosition();
    SliderMovedListeners.Invoke(position);
    float scrolled = std::abs(Along(position, plan_.axis));
    Park(scrolled);
    Fill(scrolled);
    std::sort(active_.begin(), active_.end(), [](const auto& a, const auto& b) { return a->Index < b->Index; });
    for (const auto& entry : active_) entry->Owner().SetAsFirstSibling();
    HasMoved();
}

bool OverlapScroller::IsOut(int index, float scrolled) const {
    float begin = Step() * static_cast<float>(index);
    bool isTrailing = index >= elementCount_ - plan_.trailingEntries;
    return begin > scrolled + viewExtent_ || (!isTrailing && scrolled >= begin + StartMargin());
}

bool OverlapScroller::IsShown(int index) const {
    return std::any_of(active_.begin(), active_.end(), [&](const auto& entry) { return entry->Index == index; });
}

void OverlapScroller::Park(float scrolled) {
    const auto entries = active_;
    for (const auto& entry : entries) {
        if (!entry || !IsOut(entry->Index, scrolled)) continue;
        GoesOut(*entry);
        entry->Owner().SetParent(waitingElementsContainer);
        entry->Owner().SetActive(false);
        HasGoneOut(*entry);
        waiting_.push_back(entry);
    }
    std::erase_if(active_, [&](const auto& entry) {
        return !entry || std::find(waiting_.begin(), waiting_.end(), entry) != waiting_.end();
    });
}

void OverlapScroller::Fill(float scrolled) {
    int first = Step() > 0 ? std::max(static_cast<int>(scrolled / Step()) - plan_.trailingEntries, 0) : 0;
    for (int index = first; index < AvailableCount(); ++index) {
        if (Step() * static_cast<float>(index) + size_ - Step() >= scrolled + viewExtent_) break;
        if (IsOut(index, scrolled) || IsShown(index)) continue;
        if (waiting_.empty()) MakeWaiting();
        const engine::Ref<OverlapEntry> entry = waiting_.front();
        waiting_.erase(waiting_.begin());
        if (!entry) continue;
        Show(*entry, index);
        entry->Owner().SetParent(scrollerContent);
        Place(*entry);
        entry->Owner().SetActive(true);
        active_.push_back(entry);
        HasComeIn(*entry);
    }
}
