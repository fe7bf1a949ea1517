#pragma once
// A long page of named sections of different kinds and heights, such as the shop. It slides in with the sections that
// fill the view, builds the others step by step, and switches off sections that are far out of view. Placeholders at
// both ends keep their room.
#include <any>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/RectTransform.h"

class ControllableScrollRect;
class UIScrollableArea;
namespace engine {
class CanvasGroup;
}

struct ScrollableAreaConfiguration {
    std::string name;
    engine::Ref<UIScrollableArea> prefab;
    std::any data;      // for the section
    float spacing = 0;  // below it

    std::string ToString() const;
};

class UIRoyaleScroller : public engine::Component, public engine::SizeListener {
public:
    enum class GenerationState { None, CreatingStart, Creating, Initializing, Idle };

    // Set by the scene
    engine::Ref<ControllableScrollRect> myScroller;
    engine::Ref<engine::RectTransform> myScrollerContentLayout;  // stacks its children downwards by their own heights
    engine::Ref<engine::RectTransform> upperPlaceholder, lowerPlaceholder;  // its first and its last child
    bool handleScrollableAreasDeactivation = true;

    // Rebuilds all sections, and starts at the one named `startAt`, or at the first.
    void Configure(std::vector<ScrollableAreaConfiguration> configurations, std::string_view startAt = {});
    void RefreshData(const std::vector<ScrollableAreaConfiguration>& configurations);
    void DeleteAll();

    // With a name it waits until the sections exist.
    void AnimateTo(std::string_view scrollableAreaName, float duration);
    void AnimateTo(int scrollableAreaIdx, float duration);
    void ResetScroll();  // ends a throw or drag
    void SetCanScroll(bool canScroll);

    std::vector<UIScrollableArea*> GetScrollableAreas() const;  // from top to bottom
    GenerationState State() const { return generationState_; }
    // Updates which sections are in view; without `force` only when the content has moved.
    void HandleScrollableAreasVisibility(bool force);

    void OnStart() override { Initialize(); }
    void OnFrame() override;
    void OnSizeChanged() override { rangesAreDue_ = true; }

private:
    enum class RelativePosition { UpperHidden, Visible, LowerHidden, Temp };  // Temp: not known yet
    struct Area {
        std::string name;
        engine::Ref<UIScrollableArea> section;
        engine::Ref<engine::RectTransform> rect, spacing;
        RelativePosition position = RelativePosition::Temp;
        bool instantiationDone = false;
        int instantiationStep = 0;
        bool isShowing = false;  // OnShow has steps left
        int showingStep = 0;
    };
    using Areas = std::vector<std::shared_ptr<Area>>;
    struct Animation {
        double startTime;
        float duration, from, to;
    };
    struct Pending {
        std::string name;
        float duration;
    };

    void Initialize();
    void OnUserDrag();
    int IndexOf(std::string_view name) const;  // -1: none; the last of several
    void SlideIn();
    void CreateAreas();
    void CreateArea(const ScrollableAreaConfiguration& configuration);
    void ShowFirstAreas();
    void GoToStart();
    void BuildStep();
    void BuildOnce(Area& area);
    void ShowStep();
    void MoveOn();
    void StartAnimation(float to, float duration);
    float TopOf(const Area& area) const;  // below the upper edge of the content
    float ScrollPositionOf(const Area& area) const;
    void PlaceArea(Area& area);
    void Hide(Area& area, RelativePosition where);
    void Reveal(Area& area);
    void FillPlaceholders();

    engine::Ref<engine::CanvasGroup> canvasGroup_;  // may be none
    GenerationState generationState_ = GenerationState::None;
    std::vector<ScrollableAreaConfiguration> configurations_;
    Areas areas_;  // walked as a copy: sections may call back
    std::string startAt_;
    std::optional<Animation> animation_;
    std::optional<Pending> pending_;
    float horizontalOffset_ = 0;               // 1: out at the right, 0: in place
    float seenPosition_ = 0, seenHeight_ = 0;  // of the content, at the last visibility check
    int framesToWait_ = 0;                     // until the next showing step
    bool rangesAreDue_ = false;                // the visibility check must run again
    bool scrollEnabled_ = true, initialized_ = false;
};
