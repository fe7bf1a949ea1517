#pragma once
// The dots below a pager: one for each page, that of the current page filled.
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class GridLayout;
}

class UINavBar : public engine::Component {
public:
    struct DotTransforms {
        engine::Ref<engine::SceneObject> dotParent, filledDot, emptyDot;
    };

    // Set by the scene
    engine::Ref<engine::GridLayout> dotsContainer;
    engine::Ref<engine::SceneObject> dotItemPrefab;  // with children "filled" and "empty"

    void CreateDots(int numDots);  // none for a single page
    void ClearInstantiatedDots();
    void ChangeIndex(int index) { currentDotIndex_ = index; }  // shown with the next refresh
    void UpdateDots(int current);
    void RefreshDots();
    void RefreshEnabledDot();
    const std::vector<DotTransforms>& InstantiatedDots() const { return instantiatedDots_; }

private:
    int currentDotIndex_ = -1;
    int numPresentableItems_ = -1;  // pages; -1: not known yet
    std::vector<DotTransforms> instantiatedDots_;
};
