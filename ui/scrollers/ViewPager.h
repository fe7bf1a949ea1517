#pragma once
// Pages beside each other in a loop: after the last comes the first. They follow the finger and then glide to the next
// page, back or on, depending on how far and how fast they were moved. A touch that first moves up or down is left to
// the list around the pager. Arrows and dots are optional. In right-to-left languages the next page lies on the left.
#include <any>
#include <optional>
#include <vector>

#include "engine/scene/Event.h"
#include "engine/ui/RectTransform.h"
#include "ui/widgets/AverageBuffer.h"

class UINavBar;
class ViewPagerPage;
namespace engine {
class Button;
}

class ViewPager : public engine::Component {
public:
    engine::Event<ViewPager*> OnDragStarted, OnDragRejected, OnDragEnded, OnAnimationEnded;

    // Set by the scene
    engine::Ref<engine::RectTransform> Container;  // takes the touches and holds the pages
    engine::Ref<ViewPagerPage> PagePrefab;
    engine::Ref<engine::Button> rightButton, leftButton;
    engine::Ref<UINavBar> navBar;
    float animationSwipeDuration = 0.6f;  // seconds
    float animationFlingDuration = 0.2f;
    float flingSpeed = 2.8f;                   // widths of the screen per second
    float startingManipulationThreashold = 5;  // pixels

    // There is a page for each element of `pagesData`. Without `createPagesAtStartupIfPossible`, or while the container
    // has no width, they are made in a later frame.
    void Setup(std::vector<std::any> pagesData, int initialPage, bool createPagesAtStartupIfPossible = true,
               int averageSpeedBufferLenth = 5);
    void AnimateToNext() { AnimateBy(1); }
    void AnimateToPrevious() { AnimateBy(-1); }
    void Destroy();  // the pages

    int MainPageIdx() const { return mainPageIdx_; }
    float MovementStatus() const { return movementStatus_; }  // in widths of a page, above 0 towards the next

    void OnFrame() override;
    void OnDisable() override;  // ends a drag

private:
    struct Touch {
        engine::Vector2 origin, previous;
        bool moves = false;  // it drags the pages
    };
    struct Animation {
        float start, end;
        double startTime;
        float duration;
    };
    struct View {
        engine::Ref<ViewPagerPage> page;
        void MoveTo(float x) const;
        void Show(bool shown) const;
    };

    View MakeView();
    void CreatePages();
    void ShowPage(const View& view, int page);
    int Beside(int by) const;  // index of the next (1) or previous page (-1), wrapping round
    void AnimateBy(int by);
    void Animate(float end, float duration);

    void FollowTouch();
    void BeginDragOrGiveUp(engine::Vector2 pointer);
    void Drag(engine::Vector2 pointer, float seconds);
    void Release();
    void MoveOn();
    void Arrange();
    void ShowDot(int page);

    std::vector<std::any> pagesData_;
    View main_, secondary_;
    float side_ = 1;  // where the next page lies: 1 is right, -1 left
    bool canMove_ = true;
    bool pagesStillToCreate_ = false;
    int mainPageIdx_ = 0, navBarIdx_ = 0;
    float movementStatus_ = 0, previousMovementStatus_ = 0;  // now, and when last arranged
    std::optional<Touch> touch_;
    std::optional<Animation> animation_, pendingAnimation_;
    AverageBuffer speedBuffer_;
};
