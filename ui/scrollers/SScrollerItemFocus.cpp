#include "ui/scrollers/SScrollerItemFocus.h"

#include "engine/base/Log.h"
#include "engine/scene/Type.h"

namespace UI::SmartScroller {

DESCRIBE(SScrollerItemFocus, SScrollerController) {
    FIELDS(mainScroller);
}

void SScrollerItemFocus::OnCreate() {
    mainScroller->OnSetup.Add(this, &SScrollerItemFocus::Follow);
    mainScroller->OnScrolling.Add(this, &SScrollerItemFocus::UpdateState);
    mainScroller->OnMoveItem.Add(this, &SScrollerItemFocus::OnMainMoveItem);
    mainScroller->OnAnimateToPosition.Add(this, &SScrollerItemFocus::OnMainAnimateToPosition);
    Follow();
}

void SScrollerItemFocus::FocusOn(int index, int visibleCount, float pivot) {
    visibleAmount_ = visibleCount;
    focusPivot_ = pivot;
    currentState_ = State::Disabled;
    focusIndex_ = engine::Clamp(index, 0, mainScroller->ItemsCount());
    Follow();
}

void SScrollerItemFocus::Follow() {
    if (!mainScroller->ItemPrefab()) return;
    parent->SetHeight(mainScroller->ChildSize().y * static_cast<float>(visibleAmount_));
    Setup(mainScroller->ItemPrefab(), mainScroller->ItemsCount(), focusIndex_, focusPivot_);
    UpdateState();
}

void SScrollerItemFocus::OnFrame() {
    if (shownPosition_ != Position() || RebindIsDue()) UpdateState();
    shownPosition_ = Position();
    SScrollerController::OnFrame();
}

SScrollerItemFocus::State SScrollerItemFocus::WantedState() const {
    if (focusIndex_ < 0 || mainScroller->VisibleCount() >= mainScroller->ItemsCount()) return State::Disabled;
    float own = Position(), main = mainScroller->content->AnchoredPosition().y;
    if (own - main > mainScroller->ParentSize().y - ParentSize().y && own > mainScroller->ChildSize().y)
        return State::Bottom;
    return main > own ? State::Top : State::Disabled;
}

void SScrollerItemFocus::UpdateState() {
    if (!mainScroller || !mainScroller->content || !content) return;  // the scene is being unloaded
    State state = WantedState();
    bool wasShown = content->Owner().IsActiveSelf();
    content->Owner().SetActive(state != State::Disabled);
    if (!wasShown && state != State::Disabled) RequestUpdate(-1);

    if (!Owner().IsActive()) state = State::Disabled;
    if (state == currentState_) return;
    State previous = std::exchange(currentState_, state);
    if (state != State::Disabled) PinTo(state == State::Top ? 1 : 0);
    OnStateChanged.Invoke(state, previous);
}

void SScrollerItemFocus::PinTo(float edge) {
    parent->SetPivot({parent->Pivot().x, edge});
    parent->SetAnchors({parent->AnchorMin().x, edge}, {parent->AnchorMax().x, edge});
    parent->SetAnchoredY(0);
}

void SScrollerItemFocus::OnMainMoveItem(int index, int toIndex, float duration, float delay, bool finished) {
    if (!finished) MoveItem(index, toIndex, duration, delay);
}

void SScrollerItemFocus::OnMainAnimateToPosition(int index, float, float, float, bool finished) {
    if (!finished) return;
    engine::Log::Warning(engine::Str("OnAnimateToPos ", index));
    FocusOn(index, visibleAmount_, focusPivot_);
}

}  // namespace UI::SmartScroller
