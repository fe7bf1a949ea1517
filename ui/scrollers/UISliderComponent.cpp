#include "ui/scrollers/UISliderComponent.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/ScrollView.h"

DESCRIBE(UISliderComponent, OverlapScroller) {
    FIELDS(sliderElementObject, leftOffset);
    METHODS(StartLightAnimation, StopLightAnimation);
}

constexpr int kMaxActiveElements = 6, kMaxWaitingElements = 5;

void UISliderComponent::Populate(std::vector<UISliderElementContent> contentList, int cupsCount) {
    contentList_ = std::move(contentList);
    Restart(cupsCount);
    if (cupsCount > kMaxActiveElements) StartRoutine(MakeSpareBadges());
}

void UISliderComponent::AddElements(const std::vector<UISliderElementContent>& contentList) {
    contentList_.insert(contentList_.end(), contentList.begin(), contentList.end());
    Signal_OnValueChanged({});
}

void UISliderComponent::Prepare(OverlapEntry& entry) {
    static_cast<UISliderElement&>(entry).ElementClickedListeners.Add(this, &UISliderComponent::OnElementClicked);
}

void UISliderComponent::Show(OverlapEntry& entry, int index) {
    auto& badge = static_cast<UISliderElement&>(entry);
    badge.SetNewContent(contentList_[static_cast<size_t>(index)], index);
    badge.SetLogoCentered(index == 0);
}

void UISliderComponent::SetLogoForElement(int eventId, std::shared_ptr<const engine::Sprite> logo) {
    for (UISliderElementContent& content : contentList_)
        if (content.eventId == eventId) content.eventSprite = logo;
    for (const auto& entry : Active())
        if (auto& badge = static_cast<UISliderElement&>(*entry); badge.Content().eventId == eventId)
            badge.SetNewContent(contentList_[static_cast<size_t>(badge.Index)], badge.Index);
}

void UISliderComponent::HasGoneOut(OverlapEntry& entry) {
    ElementIsOutListeners.Invoke(static_cast<UISliderElement*>(&entry));
}

void UISliderComponent::HasComeIn(OverlapEntry& entry) {
    ElementIsInListeners.Invoke(static_cast<UISliderElement*>(&entry));
}

void UISliderComponent::HasMoved() {
    StopAllRoutines();
    StartLightAnimation();
}

engine::Routine UISliderComponent::MakeSpareBadges() {
    co_await engine::NextFrame();
    for (int i = 0; i < kMaxWaitingElements; ++i) MakeWaiting();
}

engine::Routine UISliderComponent::LightOneByOne() {
    while (true) {
        for (size_t i = 0; i < Active().size(); ++i) {
            co_await engine::Seconds(0.1);
            if (i < Active().size()) static_cast<UISliderElement&>(*Active()[i]).AnimateLight();
        }
        co_await engine::Seconds(3);
    }
}

void UISliderComponent::SetHorizontalScroll(bool scrolls) {
    if (auto* view = Get<engine::ScrollView>()) view->horizontal = scrolls;
}

bool UISliderComponent::GetHorizontalScroll() const {
    auto* view = Get<engine::ScrollView>();
    return view && view->horizontal;
}
