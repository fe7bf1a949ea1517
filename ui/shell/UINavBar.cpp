#include "ui/shell/UINavBar.h"

#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/layout/GridLayout.h"

DESCRIBE(UINavBar) {
    FIELDS(dotsContainer, dotItemPrefab);
    METHODS(UpdateDots);
}

void UINavBar::CreateDots(int numDots) {
    numPresentableItems_ = numDots;
    if (numDots < 2) return;
    dotsContainer->SetCellSize(engine::RectTransform::Of(*dotItemPrefab)->SizeDelta());
    for (int i = 0; i < numDots; ++i) {
        engine::SceneObject* dot = engine::World::Clone(*dotItemPrefab, &dotsContainer->Owner());
        dot->SetActive(true);
        instantiatedDots_.push_back({dot, dot->FindChild("filled"), dot->FindChild("empty")});
    }
}

void UINavBar::ClearInstantiatedDots() {
    for (const DotTransforms& dot : instantiatedDots_)
        if (dot.dotParent) dot.dotParent->DestroyNow();
    instantiatedDots_.clear();
}

void UINavBar::UpdateDots(int current) {
    ChangeIndex(current);
    RefreshDots();
}

void UINavBar::RefreshDots() {
    if (numPresentableItems_ < 0) return;
    if (static_cast<int>(instantiatedDots_.size()) != numPresentableItems_) {
        ClearInstantiatedDots();
        CreateDots(numPresentableItems_);
    }
    RefreshEnabledDot();
}

void UINavBar::RefreshEnabledDot() {
    if (numPresentableItems_ < 0 || currentDotIndex_ < 0) return;
    for (size_t i = 0; i < instantiatedDots_.size(); ++i) {
        bool isCurrent = static_cast<int>(i) == currentDotIndex_;
        instantiatedDots_[i].filledDot->SetActive(isCurrent);
        instantiatedDots_[i].emptyDot->SetActive(!isCurrent);
    }
}
