#include "ui/scrollers/UIRoyaleScroller.h"

#include <algorithm>

#include "core/math/VoskEasing.h"
#include "core/TimeSource.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/scrollers/ControllableScrollRect.h"
#include "ui/scrollers/UIScrollableArea.h"
#include "ui/UIManager.h"

using engine::RectTransform;
using engine::SceneObject;
using Vosk::Math::VoskEasing;

DESCRIBE(UIRoyaleScroller) {
    FIELDS(myScroller, myScrollerContentLayout, upperPlaceholder, lowerPlaceholder, handleScrollableAreasDeactivation);
    METHODS(ResetScroll, SetCanScroll);
}

std::string ScrollableAreaConfiguration::ToString() const {
    return engine::Str(name, ": ", prefab ? prefab->Owner().Name() : "");
}

void UIRoyaleScroller::Initialize() {
    if (initialized_) return;
    initialized_ = true;
    canvasGroup_ = Get<engine::CanvasGroup>();
    myScroller->OnUserDrag.Add(this, &UIRoyaleScroller::OnUserDrag);
}

void UIRoyaleScroller::OnUserDrag() {
    if (!scrollEnabled_) return;
    myScroller->canContinueDrag = true;
    animation_.reset();
    pending_.reset();
}

// --- Calls from other code

void UIRoyaleScroller::Configure(std::vector<ScrollableAreaConfiguration> configurations, std::string_view startAt) {
    DeleteAll();
    myScrollerContentLayout->SetAnchoredY(0);
    configurations_ = std::move(configurations);
    startAt_ = startAt;
    generationState_ = GenerationState::CreatingStart;
    horizontalOffset_ = 1;
    myScroller->vertical = false;
}

void UIRoyaleScroller::RefreshData(const std::vector<ScrollableAreaConfiguration>& configurations) {
    for (const ScrollableAreaConfiguration& configuration : configurations)
        if (int index = IndexOf(configuration.name); index >= 0)
            areas_[static_cast<size_t>(index)]->section->OnRefreshData(configuration.data);
}

void UIRoyaleScroller::DeleteAll() {
    Initialize();
    if (canvasGroup_) canvasGroup_->SetAlpha(0);
    for (const auto& area : std::exchange(areas_, {})) {
        if (area->section && area->position == RelativePosition::Visible) area->section->OnHide();
        if (area->section) area->section->Owner().DestroyNow();
        if (area->spacing) area->spacing->Owner().DestroyNow();
    }
    animation_.reset();
    pending_.reset();
    framesToWait_ = 0;
    FillPlaceholders();
    generationState_ = GenerationState::None;
}

int UIRoyaleScroller::IndexOf(std::string_view name) const {
    for (size_t i = areas_.size(); i-- > 0;)
        if (areas_[i]->name == name) return static_cast<int>(i);
    return -1;
}

void UIRoyaleScroller::AnimateTo(std::string_view scrollableAreaName, float duration) {
    if (generationState_ < GenerationState::Initializing)
        pending_ = {std::string(scrollableAreaName), duration};
    else
        AnimateTo(IndexOf(scrollableAreaName), duration);
}

void UIRoyaleScroller::AnimateTo(int scrollableAreaIdx, float duration) {
    if (scrollableAreaIdx < 0 || scrollableAreaIdx >= static_cast<int>(areas_.size())) return;
    StartAnimation(ScrollPositionOf(*areas_[static_cast<size_t>(scrollableAreaIdx)]), duration);
}

void UIRoyaleScroller::ResetScroll() {
    StartAnimation(myScrollerContentLayout->AnchoredPosition().y + 1, 1);
}

void UIRoyaleScroller::StartAnimation(float to, float duration) {
    myScroller->LetGo();  // otherwise a finger that rests on the view would throw the content
    myScroller->canContinueDrag = false;
    animation_ = {engine::Time::Now(), duration, myScrollerContentLayout->AnchoredPosition().y, to};
    pending_.reset();
}

void UIRoyaleScroller::SetCanScroll(bool canScroll) {
    scrollEnabled_ = canScroll;
    if (canScroll) return;
    myScroller->StopMovement();
    myScroller->canContinueDrag = false;
}

std::vector<UIScrollableArea*> UIRoyaleScroller::GetScrollableAreas() const {
    std::vector<UIScrollableArea*> sections;
    for (const auto& area : areas_) sections.push_back(area->section);
    return sections;
}

// --- Each frame

void UIRoyaleScroller::OnFrame() {
    if (generationState_ == GenerationState::CreatingStart)
        CreateAreas();
    else if (generationState_ == GenerationState::Creating)
        GoToStart();
    else if (horizontalOffset_ > 0)
        SlideIn();
    if (generationState_ == GenerationState::Initializing) BuildStep();
    if (generationState_ >= GenerationState::Initializing) {
        MoveOn();
        HandleScrollableAreasVisibility(false);
        ShowStep();
    }
    FillPlaceholders();
}

void UIRoyaleScroller::SlideIn() {
    UIManager* manager = UIManager::Get();
    TimeSource* clock = manager ? manager->UITimeSource() : nullptr;
    float seconds = clock ? clock->DeltaTime() : engine::Time::UnscaledDelta();
    horizontalOffset_ = std::max(horizontalOffset_ - 4 * seconds, 0.0f);
    RectTransform& rect = *RectTransform::Of(Owner());
    if (rect.Width() > 0) rect.SetAnchoredX(VoskEasing::EaseInOutSine(horizontalOffset_, 0, rect.Width(), 1));
    if (canvasGroup_ && horizontalOffset_ < 0.99f) canvasGroup_->SetAlpha(1);
}

void UIRoyaleScroller::CreateAreas() {
    if (RectTransform::Of(Owner())->Height() <= 0) return;
    for (const ScrollableAreaConfiguration& configuration : configurations_) CreateArea(configuration);
    ShowFirstAreas();
    generationState_ = GenerationState::Creating;
}

void UIRoyaleScroller::CreateArea(const ScrollableAreaConfiguration& configuration) {
    SceneObject& content = myScrollerContentLayout->Owner();
    SceneObject* object = engine::World::Clone(configuration.prefab->Owner(), &content);
    object->SetActive(true);
    auto* section = object->Get<UIScrollableArea>();
    if (!section->ShouldExist()) return object->DestroyNow();
    object->SetSiblingIndex(lowerPlaceholder->Owner().SiblingIndex());
    auto area = std::make_shared<Area>(Area{configuration.name, section, RectTransform::Of(*object), nullptr});
    areas_.push_back(area);
    if (configuration.spacing > 0) {
        SceneObject* spacing = engine::World::Create("Spacing", &content);
        area->spacing = spacing->AddComponent<RectTransform>();
        area->spacing->SetSizeDelta({0, configuration.spacing});
        spacing->SetSiblingIndex(lowerPlaceholder->Owner().SiblingIndex());
    }
    section->OnCreate(configuration.data, *this);
}

// Builds and shows the sections that fill the view at once, without steps.
void UIRoyaleScroller::ShowFirstAreas() {
    float height = 0;
    for (size_t i = static_cast<size_t>(std::max(IndexOf(startAt_), 0)); i < areas_.size(); ++i) {
        const std::shared_ptr<Area> kept = areas_[i];
        Area& area = *kept;
        area.position = RelativePosition::Visible;
        while (!area.instantiationDone) BuildOnce(area);
        for (area.showingStep = 0; !area.section->OnShow(area.showingStep);) ++area.showingStep;
        height += area.rect->Height();
        if (height > RectTransform::Of(myScroller->Owner())->Height()) return;
    }
}

void UIRoyaleScroller::GoToStart() {
    int start = IndexOf(startAt_);
    myScrollerContentLayout->SetAnchoredY(start < 0 ? 0 : ScrollPositionOf(*areas_[static_cast<size_t>(start)]));
    generationState_ = GenerationState::Initializing;
    myScroller->vertical = true;
    if (std::optional<Pending> pending = std::exchange(pending_, {})) AnimateTo(pending->name, pending->duration);
    HandleScrollableAreasVisibility(true);
}

// The layout doesn't place sections that are switched off, so the heights above it are added up.
float UIRoyaleScroller::TopOf(const Area& area) const {
    float top =
        -upperPlaceholder->AnchoredPosition().y - upperPlaceholder->Height() * (1 - upperPlaceholder->Pivot().y);
    for (const auto& above : areas_) {
        if (above.get() == &area) break;
        top += above->rect->Height() + (above->spacing ? above->spacing->Height() : 0);
    }
    return top;
}

float UIRoyaleScroller::ScrollPositionOf(const Area& area) const {
    const float view = RectTransform::Of(Owner())->Height();
    const float middle = TopOf(area) + area.rect->Height() * area.section->scrollAnchor;
    float end = std::max(myScrollerContentLayout->Height() - view, 0.0f);
    return engine::Clamp(middle - view / 2, 0.0f, end);
}

void UIRoyaleScroller::MoveOn() {
    if (!animation_) return;
    const Animation animation = *animation_;
    float elapsed = engine::Time::Now() - animation.startTime;
    bool isOver = elapsed >= animation.duration;
    if (isOver) animation_.reset();
    myScrollerContentLayout->SetAnchoredY(
        isOver ? animation.to
               : VoskEasing::EaseOutQuad(elapsed, animation.from, animation.to - animation.from, animation.duration));
}

// --- Building and showing a step at a time

void UIRoyaleScroller::BuildOnce(Area& area) {
    area.instantiationDone = area.section->OnInstantiate(area.instantiationStep++);
}

void UIRoyaleScroller::BuildStep() {
    for (const auto& area : Areas(areas_))
        if (!area->instantiationDone) return BuildOnce(*area);
    HandleScrollableAreasVisibility(true);
    generationState_ = GenerationState::Idle;
}

void UIRoyaleScroller::ShowStep() {
    if (--framesToWait_ > 0) return;
    framesToWait_ = 0;
    auto shown = std::find_if(areas_.begin(), areas_.end(), [](const auto& area) { return area->isShowing; });
    if (shown == areas_.end()) return;
    const std::shared_ptr<Area> area = *shown;
    double start = engine::Time::SinceStartup();
    while (!area->instantiationDone && area->instantiationStep <= area->showingStep) BuildOnce(*area);
    area->isShowing = !area->section->OnShow(area->showingStep++);
    rangesAreDue_ |= !area->isShowing;
    double milliseconds = (engine::Time::SinceStartup() - start) * 1000;
    framesToWait_ = static_cast<int>(milliseconds / 6) + 1;  // a slow step is followed by quick frames
}

// --- Visible sections

void UIRoyaleScroller::HandleScrollableAreasVisibility(bool force) {
    float position = myScrollerContentLayout->AnchoredPosition().y, height = myScrollerContentLayout->Height();
    if (!force && !rangesAreDue_ && position == seenPosition_ && height == seenHeight_) return;
    rangesAreDue_ = false;
    seenPosition_ = position;
    seenHeight_ = height;
    for (const auto& area : Areas(areas_))
        if (area->section) PlaceArea(*area);
}

void UIRoyaleScroller::PlaceArea(Area& area) {
    const float view = RectTransform::Of(Owner())->Height();
    const float margin = view / 10;  // sections are shown a little before they come into view
    const float gone = myScrollerContentLayout->AnchoredPosition().y - TopOf(area);  // how far it begins above the view
    const bool isAbove = gone > area.rect->Height() + margin, isBelow = gone < -view - margin;
    if (isAbove || isBelow) {
        const auto where = isAbove ? RelativePosition::UpperHidden : RelativePosition::LowerHidden;
        if (area.position != where) Hide(area, where);
    } else if (area.position != RelativePosition::Visible) {
        Reveal(area);
    } else if (!area.isShowing) {
        const float from = std::max(gone, 0.0f);
        area.section->OnScroll(from, from + view);
    }
}

// Gives each placeholder the height of the sections that are switched off at its end.
void UIRoyaleScroller::FillPlaceholders() {
    float above = 0, below = 0;
    for (const auto& area : areas_) {
        if (!area->section || area->section->Owner().IsActiveSelf()) continue;
        (area->position == RelativePosition::UpperHidden ? above : below) += area->rect->Height();
    }
    upperPlaceholder->SetHeight(above);
    lowerPlaceholder->SetHeight(below);
}

void UIRoyaleScroller::Hide(Area& area, RelativePosition where) {
    if (std::exchange(area.position, where) == RelativePosition::Visible) {
        area.isShowing = false;
        area.section->OnHide();  // still active, so that it can finish what its routines have begun
    }
    if (!handleScrollableAreasDeactivation) return;
    area.section->Owner().SetActive(false);
    FillPlaceholders();
}

void UIRoyaleScroller::Reveal(Area& area) {
    RelativePosition before = std::exchange(area.position, RelativePosition::Visible);
    if (handleScrollableAreasDeactivation && before != RelativePosition::Temp) {
        area.section->Owner().SetActive(true);
        FillPlaceholders();
    }
    if (!area.instantiationDone && area.instantiationStep == 0) BuildOnce(area);
    area.isShowing = !area.section->OnShow(0);
    rangesAreDue_ |= !area.isShowing;
    area.showingStep = 1;
}
