#include "career/map/QuantizedDragMovementHandler.h"

#include <algorithm>
#include <stdexcept>

#include "core/math/Bezier.h"
#include "core/math/VoskEasing.h"
#include "core/TimeManager.h"
#include "engine/input/Input.h"
#include "engine/scene/Type.h"

using namespace engine;
using Drag = QuantizedDragMovementHandler;

DESCRIBE(QuantizedDragMovementHandler) {
    FIELDS(startDragNormalizedOffset, scrollSpeed, samplings, centeringBaseDuration, flingSpeed);
    METHODS(GetDragPosition, GetCurrentKeyPositionGroup, GetUserInteractable);
}

const Drag::Filter Drag::kAny{Kind::Animation, true}, Drag::kEnabled{Kind::Animation, false},
    Drag::kStops{Kind::Primary, false};

// ---- Set-up

static Vector3 HandleTowards(const Drag::HandleDefinition& handle, const Vector3& way) {
    if (handle.type == Drag::HandleComputeType::Manual) return handle.manualHandle;
    return handle.type == Drag::HandleComputeType::AutoFromNearest ? way.Normalized() : Vector3::Zero();
}

void Drag::ConfigureViaPositionDefinitions(std::vector<KeyPositionDefinition> definitions) {
    std::ranges::stable_sort(definitions, {}, &KeyPositionDefinition::dragPosition);
    keys_.clear();
    changedTypes_.clear();
    nearest_ = toldNearest_ = nearestActive_ = toldNearestActive_ = -1;
    lastFling_.reset();

    std::vector<float> drags;
    for (size_t i = 0; i < definitions.size(); ++i) {
        const KeyPositionDefinition& key = definitions[i];
        const Vector3& here = key.worldPosition;
        const Vector3 in =
            i > 0 ? HandleTowards(key.previousHandle, definitions[i - 1].worldPosition - here) : Vector3::Zero();
        const Vector3 out =
            HandleTowards(key.nextHandle, definitions[std::min(i + 1, definitions.size() - 1)].worldPosition - here);
        keys_.push_back(
            {key.id, key.groupId, key.enabled, key.dragPosition, key.type, key.countsForAbsolute, in, here, out});
        drags.push_back(key.dragPosition);
    }
    SetRanges(drags);
    if (!drags.empty()) absolute_ = soft_;
}

void Drag::SetRanges(const std::vector<float>& drags) {
    if (drags.empty()) return;
    hard_ = {drags.front(), drags.back()};
    soft_ = drags.size() > 2 ? Range{drags[1], drags[drags.size() - 2]} : hard_;
}

void Drag::RecomputeMinAndMaxDrags(bool clampWhenNotEnabled) {
    std::vector<float> reachable, counting;
    for (const KeyPosition& key : keys_) {
        if (key.enabled || !clampWhenNotEnabled) reachable.push_back(key.dragPosition);
        if (key.countsForAbsolute) counting.push_back(key.dragPosition);
    }
    SetRanges(reachable);
    if (!counting.empty()) absolute_ = {counting.front(), counting.back()};
}

bool Drag::SetKeyPositionEnable(int id, bool enabled) {
    const int index = IndexOf(id);
    if (index < 0) return false;
    keys_[index].enabled = enabled;
    nearestActive_ = GetClosestPosition(drag_, kEnabled);
    return true;
}

bool Drag::SetKeyPositionType(int id, Kind type) {
    const int index = IndexOf(id);
    if (index < 0) return false;
    if (std::exchange(keys_[index].type, type) != type) changedTypes_.insert(id);
    return true;
}

void Drag::Initialize(bool canInteract, std::optional<int> initialPosition) {
    if (keys_.empty())
        throw std::logic_error("QuantizedDragMovementHandler must be configured before it can be initialized!");
    const int index = initialPosition ? IndexOf(*initialPosition) : -1;
    const auto start = index >= 0 ? keys_.begin() + index : std::ranges::find(keys_, Kind::Primary, &KeyPosition::type);
    drag_ = start != keys_.end() ? start->dragPosition : 0;
    toldNearest_ = toldNearestActive_ = -1;
    TellPosition();
    SetUserInteractable(canInteract);
}

void Drag::Free() {
    state_ = State::Still;
    lastFling_.reset();
    animationId_.reset();
    pressHeights_.clear();
    toldDrag_ = drag_;
}

void Drag::SetUserInteractable(bool canInteract) {
    userInteraction_ = canInteract;
    tempBypass_ = false;
}

// ---- Searches

int Drag::IndexOf(int id) const {
    const auto found = std::ranges::find(keys_, id, &KeyPosition::id);
    return found == keys_.end() ? -1 : static_cast<int>(found - keys_.begin());
}

int Drag::GetClosestPosition(float drag, Filter filter) const {
    auto distance = [&](int i) { return std::abs(drag - keys_[i].dragPosition); };
    int closest = -1;
    for (int i = filter.exactly ? 1 : 0; i < std::ssize(keys_); ++i)  // a search by exact type never returns the first
        if (filter.Admits(keys_[i]) && (closest < 0 || distance(i) < distance(closest))) closest = i;
    return closest;
}

int Drag::GetNextPosition(float drag, Filter filter) const {
    for (int i = 0; i < std::ssize(keys_); ++i)
        if (filter.Admits(keys_[i]) && keys_[i].dragPosition > drag) return i;
    return -1;
}

int Drag::GetPreviousPosition(float drag, Filter filter) const {
    for (int i = static_cast<int>(keys_.size()) - 1; i >= 0; --i)
        if (filter.Admits(keys_[i]) && keys_[i].dragPosition < drag) return i;
    return -1;
}

int Drag::GetThresholdedPosition(float drag, Filter filter, float threshold) const {
    const int previous = GetPreviousPosition(drag, filter), next = GetNextPosition(drag, filter);
    if (previous < 0 || next < 0) return std::max(previous, next);
    return Range{keys_[previous].dragPosition, keys_[next].dragPosition}.Share(drag) >= threshold ? next : previous;
}

float Drag::GetAbsoluteNormalizedDragPosition(int keyPositionId) const {
    const int index = IndexOf(keyPositionId);
    return index < 0 ? 0 : absolute_.Share(keys_[index].dragPosition);
}

int Drag::GetKeyPositionId(Kind worstType, bool includeNotEnabled) const {
    return IdAt(GetClosestPosition(drag_, {worstType, includeNotEnabled}));
}

int Drag::GetKeyPositionGroup(Kind worstType, bool includeNotEnabled) const {
    return GroupAt(GetClosestPosition(drag_, {worstType, includeNotEnabled}));
}

Vector3 Drag::ComputeAbsolutePositionBasedOnDragPosition() const {
    const KeyPosition& nearest = keys_[nearest_];
    const int first = drag_ < nearest.dragPosition ? nearest_ - 1 : nearest_;
    if (drag_ == nearest.dragPosition || first < 0 || first + 1 >= std::ssize(keys_)) return nearest.worldPosition;

    const KeyPosition &start = keys_[first], &end = keys_[first + 1];
    const float t = Range{start.dragPosition, end.dragPosition}.Share(drag_);
    if (AlmostSame(start.nextHandle, {}) && AlmostSame(end.previousHandle, {}))
        return Lerp(start.worldPosition, end.worldPosition, t);
    return Bezier(start.worldPosition, start.nextHandle, end.previousHandle, end.worldPosition).GetPointAtTime(t);
}

// ---- Jumps

static bool IsShare(float value) {
    return value >= 0 && value <= 1;
}

bool Drag::SetDragPosition(float dragPosition, bool forceIfDragging) {
    if (state_ == State::Dragging && !forceIfDragging) return false;
    StartIdleState(dragPosition);
    return true;
}

bool Drag::JumpTo(int index, bool forceIfDragging) {
    return index >= 0 && SetDragPosition(keys_[index].dragPosition, forceIfDragging);
}

bool Drag::SetKeyPosition(int keyPositionId, bool forceIfDragging) {
    return JumpTo(IndexOf(keyPositionId), forceIfDragging);
}

bool Drag::SetNormalizedPosition(float normalizedPosition, bool forceIfDragging) {
    return IsShare(normalizedPosition) && SetDragPosition(hard_.At(normalizedPosition), forceIfDragging);
}

bool Drag::SetAbsoluteNormalizedPosition(float position, bool forceIfDragging, bool blockIfOutsideEnabledKeyPositions) {
    float target = absolute_.min == absolute_.max ? 0.5f : absolute_.At(position);
    if (blockIfOutsideEnabledKeyPositions) target = Clamp(target, soft_.min, soft_.max);
    return IsShare(position) && SetDragPosition(target, forceIfDragging);
}

bool Drag::SetToClosestKeyPositionOfType(Kind type, bool includeNotEnabled, bool forceIfDragging) {
    return JumpTo(GetClosestPosition(drag_, {type, includeNotEnabled, true}), forceIfDragging);
}

bool Drag::SetToNextKeyPositionOfType(Kind type, bool includeNotEnabled, bool forceIfDragging) {
    return JumpTo(GetNextPosition(drag_, {type, includeNotEnabled, true}), forceIfDragging);
}

bool Drag::SetToPreviousKeyPositionOfType(Kind type, bool includeNotEnabled, bool forceIfDragging) {
    return JumpTo(GetPreviousPosition(drag_, {type, includeNotEnabled, true}), forceIfDragging);
}

void Drag::StartIdleState(float drag) {
    const State before = std::exchange(state_, State::Still);
    drag_ = drag;
    lastFling_.reset();
    if (before == State::Dragging) OnDragEnded.Invoke();
    EndAnimation(false);
    if (before != State::Still) OnMovementEnded.Invoke();
}

// ---- Animations

bool Drag::AnimateToDragPosition(int animationId, float dragPosition, bool forceIfDragging, Duration duration,
                                 Ease ease) {
    if (state_ == State::Dragging && !forceIfDragging) return false;
    StartCentering(dragPosition, duration.value_or(centeringBaseDuration), ease, animationId);
    return true;
}

bool Drag::AnimateTo(int animationId, int index, bool forceIfDragging, Duration duration, Ease ease) {
    return index >= 0 && AnimateToDragPosition(animationId, keys_[index].dragPosition, forceIfDragging, duration, ease);
}

bool Drag::AnimateToKeyPosition(int animationId, int keyPositionId, bool forceIfDragging, Duration duration,
                                Ease ease) {
    return AnimateTo(animationId, IndexOf(keyPositionId), forceIfDragging, duration, ease);
}

bool Drag::AnimateToNormalizedPosition(int animationId, float position, bool forceIfDragging, Duration duration,
                                       Ease ease) {
    return IsShare(position) && AnimateToDragPosition(animationId, hard_.At(position), forceIfDragging, duration, ease);
}

bool Drag::AnimateToClosestKeyPositionOfType(int animationId, Kind type, bool includeNotEnabled, bool forceIfDragging,
                                             Duration duration, Ease ease) {
    return AnimateTo(animationId, GetClosestPosition(drag_, {type, includeNotEnabled, true}), forceIfDragging, duration,
                     ease);
}

bool Drag::AnimateToNextKeyPositionOfType(int animationId, Kind type, bool includeNotEnabled, bool forceIfDragging,
                                          Duration duration, Ease ease) {
    return AnimateTo(animationId, GetNextPosition(drag_, {type, includeNotEnabled, true}), forceIfDragging, duration,
                     ease);
}

bool Drag::AnimateToPreviousKeyPositionOfType(int animationId, Kind type, bool includeNotEnabled, bool forceIfDragging,
                                              Duration duration, Ease ease) {
    return AnimateTo(animationId, GetPreviousPosition(drag_, {type, includeNotEnabled, true}), forceIfDragging,
                     duration, ease);
}

void Drag::StartCentering(float target, float duration, Ease ease, std::optional<int> animationId) {
    const State before = std::exchange(state_, State::Centering);
    centering_ = {drag_, target, TimeManager::time(), duration, ease};
    if (before == State::Dragging) OnDragEnded.Invoke();
    EndAnimation(false);
    if (animationId) animationId_ = animationId;
    if (before == State::Still) OnMovementBegin.Invoke();
}

void Drag::EndAnimation(bool hasFinished) {
    if (const auto id = std::exchange(animationId_, {})) OnAnimationEnded.Invoke(*id, hasFinished);
}

static float EasedDrag(Drag::Ease ease, float t, float from, float change, float duration) {
    using Vosk::Math::VoskEasing;
    switch (ease) {
        case Drag::Ease::OutSin:
            return VoskEasing::EaseOutSine(t, from, change, duration);
        case Drag::Ease::InSin:
            return VoskEasing::EaseInSine(t, from, change, duration);
        case Drag::Ease::InOutSin:
            return VoskEasing::EaseInOutSine(t, from, change, duration);
        case Drag::Ease::Bounce:
            return VoskEasing::EaseOutBack(t, from, change, duration);
        default:
            return from + Clamp01(t / duration) * change;
    }
}

bool Drag::StepCentering() {
    const auto& [from, to, startTime, duration, ease] = centering_;
    const float t = TimeManager::time() - startTime;
    const bool hasArrived = t >= duration;
    drag_ = hasArrived ? to : EasedDrag(ease, t, from, to - from, duration);
    if (hasArrived) state_ = State::Still;
    return hasArrived;
}

// ---- The frame

void Drag::OnFrame() {
    if (keys_.empty()) return;
    if (Input::PointerWentDown()) speed_ = 0;
    if (state_ != State::Dragging) CheckDragStart();
    if (state_ == State::Dragging) CheckDragEnd();

    if (state_ == State::Dragging)
        StepDrag();
    else
        TurnWheel();
    const bool hasArrived = state_ == State::Centering && StepCentering();

    const int nearest = toldNearest_, nearestActive = toldNearestActive_;
    if (drag_ != toldDrag_) TellPosition();
    const std::set<int> changed = std::exchange(changedTypes_, {});
    if (toldNearest_ == nearest && changed.contains(IdAt(nearest_))) OnKeyPositionChangedType.Invoke(keys_[nearest_]);
    if (toldNearestActive_ == nearestActive && changed.contains(IdAt(nearestActive_)))
        OnActiveKeyPositionChangedType.Invoke(keys_[nearestActive_]);

    if (!hasArrived) return;
    EndAnimation(true);
    OnMovementEnded.Invoke();
}

void Drag::TellPosition() {
    toldDrag_ = drag_;
    nearest_ = GetClosestPosition(drag_, kAny);
    nearestActive_ = GetClosestPosition(drag_, kEnabled);
    position_ = ComputeAbsolutePositionBasedOnDragPosition();
    OnPositionChanged.Invoke(position_);
    TellKey(nearest_, toldNearest_, OnKeyPositionChanged);
    TellKey(nearestActive_, toldNearestActive_, OnActiveKeyPositionChanged);
}

void Drag::TellKey(int index, int& told, const Event<const KeyPosition&>& changed) const {
    if (std::exchange(told, index) != index && index >= 0) changed.Invoke(keys_[index]);
}
