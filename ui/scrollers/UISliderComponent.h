#pragma once
// The strip of the cups that a player has won: overlapping badges to the right, over which a light runs again and
// again.
#include "ui/scrollers/UISliderElement.h"

class UISliderComponent : public OverlapScroller {
public:
    engine::Event<const UISliderElementContent&> ElementClickedListeners;
    engine::Event<UISliderElement*> ElementIsOutListeners, ElementIsInListeners;

    // Set by the scene
    engine::Ref<engine::SceneObject> sliderElementObject;  // the badge's template
    float leftOffset = 100;     // how far a badge must be beyond the left edge to be put aside
    bool canBeUpdated = false;  // set by its owner; has no effect

    UISliderComponent() : OverlapScroller({engine::Axis::Horizontal, 6, 4}) {}
    // `cupsCount` may exceed the size of `contentList`: AddElements() adds the others.
    void Populate(std::vector<UISliderElementContent> contentList, int cupsCount);
    void AddElements(const std::vector<UISliderElementContent>& contentList);
    void DestroyElements() { DestroyEntries(); }
    void SetLogoForElement(int eventId, std::shared_ptr<const engine::Sprite> logo);
    void OnElementClicked(const UISliderElementContent& content) { ElementClickedListeners.Invoke(content); }

    void StartLightAnimation() { StartRoutine(LightOneByOne()); }
    void StopLightAnimation() { StopAllRoutines(); }

    static int GetMaxVisibleElements() { return 4; }
    void SetHorizontalScroll(bool scrolls);
    bool GetHorizontalScroll() const;

protected:
    engine::SceneObject* Template() const override { return sliderElementObject; }
    int DataCount() const override { return static_cast<int>(contentList_.size()); }
    void Prepare(OverlapEntry& entry) override;
    void Show(OverlapEntry& entry, int index) override;
    float StartMargin() const override { return leftOffset; }
    float ViewExtent(float size) const override { return engine::RectTransform::Of(Owner())->Width() + size; }
    void GoesOut(OverlapEntry& entry) override { static_cast<UISliderElement&>(entry).StopAnimateLight(); }
    void HasGoneOut(OverlapEntry& entry) override;
    void HasComeIn(OverlapEntry& entry) override;
    void HasMoved() override;

private:
    engine::Routine MakeSpareBadges();
    engine::Routine LightOneByOne();

    std::vector<UISliderElementContent> contentList_;
};
