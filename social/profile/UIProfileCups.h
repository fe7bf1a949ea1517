#pragma once
// The cups in a profile, the best first. An event's content stays loaded only while its badge is in view.
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "events/ISpecialEventStateListener.h"
#include "protocol/forward.h"

class UISliderComponent;
class UISliderElement;
struct UISliderElementContent;

namespace engine {
class CanvasGroup;
class RectTransform;
class Text;
}  // namespace engine

class UIProfileCups : public engine::Component, public ISpecialEventStateListener {
public:
    struct SliderElementTuple {
        int eventId = 0;
        int grade = 0;  // 1 bronze, 2 silver, 3 gold
        std::shared_ptr<SpecialEventDataSO> eventDataSo;
        bool isOut = true, canBeDeallocated = false;
    };

    // Set by the scene
    engine::Ref<UISliderComponent> slider;
    engine::Ref<engine::SceneObject> noCupsRoot, loadingEventCups;
    engine::Ref<engine::Text> noCupsText, cupsCountText;  // the second: how many more there are than fit
    engine::Ref<engine::RectTransform> rightShadow;
    engine::Ref<engine::CanvasGroup> cupCanvasGroup;          // a cover that fades away
    std::vector<engine::Color> badgeColors;                   // by grade
    float timeToCupFadeIn = 1, cupsCountAnimDuration = 0.3f;  // seconds
    float cupCountDisappearThreshold = 10;                    // of scrolling

    // Leaves out cups of unknown events.
    static std::vector<SliderElementTuple> Ordered(const std::vector<vazizo::product_info>& cups);

    void ResetData();
    void FillData(const std::vector<vazizo::product_info>& cups, bool isPlayer);
    void OnHide();

    void OnEventRamDataLoaded(int eventId, std::shared_ptr<SpecialEventDataSO> data) override;
    void OnCupRamDataLoaded(std::shared_ptr<SpecialEventCupSO>) override {}

    void OnCreate() override;
    void OnFrame() override;
    void OnEnd() override { ReleaseAll(); }

private:
    bool Request(int eventId);  // false if it can't be loaded
    void ReleaseAll();
    engine::Routine AwaitFirstCup();
    void Populate();
    UISliderElementContent ContentOf(const SliderElementTuple& cup) const;
    engine::Routine FadeCover();
    void OnElementIsOut(UISliderElement* element);
    void OnElementIsIn(UISliderElement* element);
    void OnElementClicked(const UISliderElementContent& content);
    void OnSliderMoved(engine::Vector2 position);
    void PlaceCount(float out);  // 0: at its normal position, 1: beyond the edge
    engine::Routine SlideCount(bool out);

    std::vector<SliderElementTuple> cups_;
    engine::RoutineHandle fill_, slide_;
    float countHomeX_ = 0, shadowHomeX_ = 0, countOut_ = 0;
    bool isPlayer_ = false, isPopulated_ = false, cntTextIsOut_ = false, cupPresentationOpen_ = false;
};
