#include "ui/scrollers/ViewPager.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/EventSystem.h"
#include "ui/scrollers/ViewPagerPage.h"
#include "ui/shell/UINavBar.h"
#include "ui/text/RtlTextEx.h"

using engine::Input;
using engine::Vector2;

DESCRIBE(ViewPagerPage) {}

DESCRIBE(ViewPager) {
    FIELDS(Container, PagePrefab, rightButton, leftButton, navBar, animationSwipeDuration, animationFlingDuration,
           flingSpeed, startingManipulationThreashold);
    METHODS(AnimateToNext, AnimateToPrevious);
}

void ViewPager::View::MoveTo(float x) const {
    page->Owner().SetLocalPosition({x, 0, 0});
}

void ViewPager::View::Show(bool shown) const {
    page->Owner().SetActive(shown);
}

// --- The pages

void ViewPager::Setup(std::vector<std::any> pagesData, int initialPage, bool createPagesAtStartupIfPossible,
                      int averageSpeedBufferLenth) {
    if (pagesData.empty()) return;
    Destroy();
    pagesData_ = std::move(pagesData);
    auto count = static_cast<int>(pagesData_.size());
    speedBuffer_.Init(averageSpeedBufferLenth, true);
    main_ = MakeView();
    secondary_ = MakeView();
    movementStatus_ = previousMovementStatus_ = 0;
    mainPageIdx_ = navBarIdx_ = engine::Clamp(initialPage, 0, count - 1);
    canMove_ = count > 1;
    side_ = RtlTextEx::IsCurrentLanguageRtl() ? -1.0f : 1.0f;
    engine::Button *next = rightButton, *previous = leftButton;
    if (side_ < 0) std::swap(next, previous);
    for (auto [button, handler] :
         {std::pair(next, &ViewPager::AnimateToNext), std::pair(previous, &ViewPager::AnimateToPrevious)}) {
        if (!button) continue;
        button->onClick.Remove(this);
        button->onClick.Add(this, handler);
        button->Owner().SetActive(canMove_);
    }
    pagesStillToCreate_ = true;
    if (createPagesAtStartupIfPossible) CreatePages();
    if (!navBar) return;
    navBar->ClearInstantiatedDots();
    navBar->CreateDots(count);
    navBar->UpdateDots(navBarIdx_);
}

ViewPager::View ViewPager::MakeView() {
    engine::SceneObject* object = engine::World::Clone(PagePrefab->Owner(), &Container->Owner());
    object->SetActive(false);
    object->SetLocalPosition({});
    return {object->Get<ViewPagerPage>()};
}

void ViewPager::CreatePages() {
    if (!pagesStillToCreate_ || Container->Width() <= 0) return;
    pagesStillToCreate_ = false;
    for (const View& view : {main_, secondary_}) view.page->OnCreate(Container->LocalRect());
    ShowPage(main_, mainPageIdx_);
    main_.Show(true);
}

void ViewPager::ShowPage(const View& view, int index) {
    view.page->OnShowPage(index, pagesData_[static_cast<size_t>(index)]);
}

int ViewPager::Beside(int by) const {
    auto count = static_cast<int>(pagesData_.size());
    return (mainPageIdx_ + by + count) % count;
}

void ViewPager::Destroy() {
    for (const View& view : {std::exchange(main_, {}), std::exchange(secondary_, {})}) {
        if (!view.page) continue;
        view.page->OnDestroy();
        view.page->Owner().DestroyNow();
    }
    touch_.reset();
    animation_.reset();
    pendingAnimation_.reset();
    pagesStillToCreate_ = false;
}

// --- Each frame

void ViewPager::OnFrame() {
    if (!main_.page) return;
    CreatePages();
    if (pagesStillToCreate_) return;
    if (canMove_) FollowTouch();
    MoveOn();
    Arrange();
}

void ViewPager::OnDisable() {
    if (touch_ && touch_->moves) Release();
    touch_.reset();
}

void ViewPager::FollowTouch() {
    Vector2 pointer = Input::PointerPosition();
    if (!touch_ && Input::PointerWentDown() && Container->ContainsScreenPoint(pointer) &&
        engine::EventSystem::Reaches(Owner(), pointer))
        touch_ = Touch{pointer, pointer};
    if (!touch_) return;
    const engine::Touch* finger = Input::FindTouch(0);
    for (const auto& move : finger ? finger->Moves(engine::Time::Delta()) : std::vector<engine::Touch::Step>{}) {
        if (!touch_) return;
        if (touch_->moves)
            Drag(move.position, move.seconds);
        else
            BeginDragOrGiveUp(move.position);
    }
    if (!touch_ || Input::PointerIsHeld()) return;
    if (touch_->moves) Release();
    touch_.reset();  // also after a tap
}

void ViewPager::BeginDragOrGiveUp(Vector2 pointer) {
    Vector2 way = pointer - touch_->origin;
    if (std::abs(way.x) > 2 * startingManipulationThreashold) {
        touch_->moves = true;
        touch_->previous = pointer;
        animation_.reset();
        pendingAnimation_.reset();
        speedBuffer_.Reset();
        OnDragStarted.Invoke(this);
    } else if (std::abs(way.y) > startingManipulationThreashold) {
        touch_.reset();
        OnDragRejected.Invoke(this);
    }
}

void ViewPager::Drag(Vector2 pointer, float seconds) {
    std::optional<Vector2> from = Container->FromScreen(touch_->previous), to = Container->FromScreen(pointer);
    if (from && to)
        movementStatus_ += side_ * (from->x - to->x) / Container->Width();  // the page stays under the finger
    float step = side_ * (touch_->previous.x - pointer.x) / engine::Screen::Size().x;
    if (seconds > 0) speedBuffer_.Add(step / seconds, 1);
    touch_->previous = pointer;
}

void ViewPager::Release() {
    Arrange();  // one long frame may contain both the drag and the release
    touch_.reset();
    float side = movementStatus_ > 0 ? 1.0f : -1.0f;
    if (std::abs(speedBuffer_.GetAverage()) > flingSpeed)
        Animate(side, animationFlingDuration);
    else
        Animate(std::abs(movementStatus_) <= 0.5f ? 0 : side, animationSwipeDuration);
    OnDragEnded.Invoke(this);
}

void ViewPager::AnimateBy(int by) {
    if (!canMove_ || !main_.page || (touch_ && touch_->moves)) return;
    auto end = static_cast<float>(by);
    if (animation_)
        pendingAnimation_ = {0, end, 0, animationSwipeDuration};
    else
        Animate(end, animationSwipeDuration);
}

void ViewPager::Animate(float end, float duration) {
    animation_ = {movementStatus_, end, engine::Time::Now(), duration};
}

void ViewPager::MoveOn() {
    if (!animation_) return;
    float elapsed = engine::Time::Now() - animation_->startTime;
    bool isOver = elapsed >= animation_->duration;
    float share = isOver ? 1 : elapsed / animation_->duration;
    movementStatus_ = engine::Lerp(animation_->start, animation_->end, share);
    if (!isOver) return;
    Arrange();
    animation_.reset();
    if (pendingAnimation_) {
        Animate(pendingAnimation_->end, pendingAnimation_->duration);
        pendingAnimation_.reset();
    } else {
        movementStatus_ = 0;
        OnAnimationEnded.Invoke(this);
    }
}

void ViewPager::ShowDot(int index) {
    navBarIdx_ = index;
    if (navBar) navBar->UpdateDots(index);
}

void ViewPager::Arrange() {
    if (movementStatus_ == previousMovementStatus_) return;
    while (std::abs(movementStatus_) >= 1) {  // the neighbouring page becomes the main one
        float by = movementStatus_ > 0 ? 1.0f : -1.0f;
        if (previousMovementStatus_ * by <= 0) ShowPage(secondary_, Beside(static_cast<int>(by)));
        mainPageIdx_ = Beside(static_cast<int>(by));
        std::swap(main_, secondary_);
        movementStatus_ -= by;
        previousMovementStatus_ -= by;
    }
    float side = movementStatus_ > 0 ? 1.0f : -1.0f, width = side_ * Container->Width();
    bool isMoving = movementStatus_ != 0;
    if (isMoving && previousMovementStatus_ * side <= 0) ShowPage(secondary_, Beside(static_cast<int>(side)));
    main_.MoveTo(-movementStatus_ * width);
    secondary_.MoveTo((side - movementStatus_) * width);
    main_.Show(true);
    secondary_.Show(isMoving);
    if (!isMoving)
        ShowDot(mainPageIdx_);
    else if (std::abs(movementStatus_) > 0.5f && navBarIdx_ == mainPageIdx_)
        ShowDot(Beside(static_cast<int>(side)));
    previousMovementStatus_ = movementStatus_;
}
