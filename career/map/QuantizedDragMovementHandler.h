#pragma once
// Turns vertical drags anywhere on the screen into a position along a row of stops, the key positions, each of which
// has a position in the world. When the finger lifts, it comes to rest on a primary one. It polls touches and mouse
// itself. Touches and the drag are handled in QuantizedDragMovementHandler_Drag.cpp.
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class QuantizedDragMovementHandler : public engine::Component {
public:
    enum class KeyPositionType { Primary, Secondary, Animation };  // from best to worst
    enum class HandleComputeType { Manual, AutoFromNearest, None };
    enum class State { Still, Dragging, Centering };
    enum class Ease { Linear, OutSin, InSin, InOutSin, Bounce };
    using Kind = KeyPositionType;
    using Duration = std::optional<float>;  // seconds; none: centeringBaseDuration

    struct HandleDefinition {
        HandleComputeType type = HandleComputeType::None;
        engine::Vector3 manualHandle;  // relative to the key position
    };

    struct KeyPositionDefinition {
        int id = 0, groupId = 0;
        bool enabled = true;
        float dragPosition = 0;
        Kind type = Kind::Primary;
        bool countsForAbsolute = true;
        engine::Vector3 worldPosition;
        HandleDefinition previousHandle, nextHandle;  // Bézier handles towards the key positions before and after it
    };

    struct KeyPosition {
        int id, groupId;
        bool enabled;
        float dragPosition;
        Kind type;
        bool countsForAbsolute;
        engine::Vector3 previousHandle, worldPosition, nextHandle;

        bool HasWorstType(Kind worstType) const { return type <= worstType; }
    };

    static constexpr float doubleFlingMaxInterval = 0.3f;  // seconds
    static constexpr int MousePointerId = -1000;

    float startDragNormalizedOffset = 0.03f;  // screen heights that turn a press into a drag
    float scrollSpeed = 175;                  // drag units for each screen height
    int samplings = 4;                        // number of samples from which the speed is computed
    float centeringBaseDuration = 1;          // seconds
    float flingSpeed = 4.5f;                  // drag units a second

    engine::Event<> OnMovementBegin, OnDragBegin, OnDragEnded, OnMovementEnded;
    engine::Event<const engine::Vector3&> OnPositionChanged;
    // Of the nearest key position, and of the nearest enabled one.
    engine::Event<const KeyPosition&> OnKeyPositionChanged, OnKeyPositionChangedType;
    engine::Event<const KeyPosition&> OnActiveKeyPositionChanged, OnActiveKeyPositionChangedType;
    engine::Event<int, bool> OnAnimationEnded;  // its id, and whether it has reached its target

    // ==== Set-up, in this order
    void ConfigureViaPositionDefinitions(std::vector<KeyPositionDefinition> definitions);
    bool SetKeyPositionEnable(int id, bool enabled);
    bool SetKeyPositionType(int id, Kind type);
    void RecomputeMinAndMaxDrags(bool clampWhenNotEnabled);
    void Initialize(bool canInteract, std::optional<int> initialPosition = {});  // throws without key positions
    void Free();                                                                 // stops without invoking events

    // ==== Whether a drag may begin
    void SetUserInteractable(bool canInteract);  // also ends the bypass
    void TempBypassUserInteraction(bool doNotInteract) { tempBypass_ = doNotInteract; }
    void SetCustomInteractionEnabledEvaluation(std::function<bool()> test) { mayInteract_ = std::move(test); }
    bool GetUserInteractable() const { return userInteraction_ && (!mayInteract_ || mayInteract_()); }

    // ==== Jumps and animations. False where there is no such target, and during a drag unless forced.
    bool SetKeyPosition(int keyPositionId, bool forceIfDragging);
    bool SetDragPosition(float dragPosition, bool forceIfDragging);
    bool SetNormalizedPosition(float normalizedPosition, bool forceIfDragging);
    bool SetAbsoluteNormalizedPosition(float position, bool forceIfDragging, bool blockIfOutsideEnabledKeyPositions);
    bool SetToClosestKeyPositionOfType(Kind type, bool includeNotEnabled, bool forceIfDragging);
    bool SetToNextKeyPositionOfType(Kind type, bool includeNotEnabled, bool forceIfDragging);
    bool SetToPreviousKeyPositionOfType(Kind type, bool includeNotEnabled, bool forceIfDragging);

    bool AnimateToKeyPosition(int animationId, int keyPositionId, bool forceIfDragging, Duration duration, Ease ease);
    bool AnimateToDragPosition(int animationId, float dragPosition, bool forceIfDragging, Duration duration, Ease ease);
    bool AnimateToNormalizedPosition(int animationId, float position, bool forceIfDragging, Duration duration,
                                     Ease ease);
    bool AnimateToClosestKeyPositionOfType(int animationId, Kind type, bool includeNotEnabled, bool forceIfDragging,
                                           Duration duration, Ease ease);
    bool AnimateToNextKeyPositionOfType(int animationId, Kind type, bool includeNotEnabled, bool forceIfDragging,
                                        Duration duration, Ease ease);
    bool AnimateToPreviousKeyPositionOfType(int animationId, Kind type, bool includeNotEnabled, bool forceIfDragging,
                                            Duration duration, Ease ease);

    // ==== Queries. Normalized: a share of the range that can be dragged. Absolute: a share of the range of the key
    // positions with `countsForAbsolute`. Ids and groups are -1 where there is none.
    float GetDragPosition() const { return drag_; }
    const engine::Vector3& GetAbsolutePosition() const { return position_; }
    float GetNormalizedDragPosition() const { return hard_.Share(drag_); }
    float GetNormalizedPositionBasedOnDragAbsolutePosition(float drag) const { return hard_.Share(drag); }
    float GetAbsoluteNormalizedDragPosition() const { return absolute_.Share(drag_); }
    float GetAbsoluteNormalizedPositionBasedOnDragAbsolutePosition(float drag) const { return absolute_.Share(drag); }
    float GetAbsoluteNormalizedDragPosition(int keyPositionId) const;
    int GetCurrentKeyPosition() const { return IdAt(nearest_); }
    int GetCurrentKeyPositionGroup() const { return GroupAt(nearest_); }
    int GetCurrentActiveKeyPosition() const { return IdAt(nearestActive_); }
    int GetCurrentActiveKeyPositionGroup() const { return GroupAt(nearestActive_); }
    int GetKeyPositionId(Kind worstType, bool includeNotEnabled) const;
    int GetKeyPositionGroup(Kind worstType, bool includeNotEnabled) const;
    const std::vector<KeyPosition>& GetKeyPositions() const { return keys_; }
    State GetState() const { return state_; }
    bool GetIsAnimating() const { return animationId_.has_value(); }
    std::optional<int> GetAnimationId() const { return animationId_; }

    void OnFrame() override;

private:
    struct Range {
        float min = 0, max = 0;

        float Share(float drag) const { return max == min ? 0.5f : (drag - min) / (max - min); }
        float At(float share) const { return min + (max - min) * share; }
    };

    struct Filter {
        Kind type;
        bool includeNotEnabled;
        bool exactly = false;  // else also better types

        bool Admits(const KeyPosition& key) const {
            return (key.enabled || includeNotEnabled) && (exactly ? key.type == type : key.HasWorstType(type));
        }
    };
    static const Filter kAny, kEnabled, kStops;

    struct Centering {
        float from = 0, to = 0;
        double startTime = 0;
        float duration = 0;
        Ease ease = Ease::Linear;
    };

    struct Sample {
        float height;  // screen heights
        double time;   // seconds since the first of the drag
    };

    struct Fling {
        int target;
        bool forwards;
        double endTime = 0;  // when the next drag began
    };

    // These return an index in `keys_`, or -1.
    int IndexOf(int id) const;
    int GetClosestPosition(float drag, Filter filter) const;
    int GetNextPosition(float drag, Filter filter) const;
    int GetPreviousPosition(float drag, Filter filter) const;
    int GetThresholdedPosition(float drag, Filter filter, float threshold) const;
    int IdAt(int index) const { return index < 0 ? -1 : keys_[index].id; }
    int GroupAt(int index) const { return index < 0 ? -1 : keys_[index].groupId; }

    void SetRanges(const std::vector<float>& drags);
    engine::Vector3 ComputeAbsolutePositionBasedOnDragPosition() const;
    bool JumpTo(int index, bool forceIfDragging);
    bool AnimateTo(int animationId, int index, bool forceIfDragging, Duration duration, Ease ease);
    void StartCentering(float target, float duration, Ease ease, std::optional<int> animationId = {});
    void StartIdleState(float drag);
    void EndAnimation(bool hasFinished);
    bool StepCentering();  // returns whether it has arrived
    void TellPosition();
    void TellKey(int index, int& told, const engine::Event<const KeyPosition&>& changed) const;

    void CheckDragStart();
    void TurnWheel();  // a stop for each notch
    void CheckDragEnd();
    void DragBegin(int pointer);
    void StepDrag();
    float Resistance() const;
    void DragEnd();
    int FlingTarget() const;

    std::vector<KeyPosition> keys_;  // by drag position
    std::set<int> changedTypes_;     // ids, since the last frame
    Range hard_, soft_, absolute_;   // outside `soft_` a drag meets resistance
    float drag_ = 0, toldDrag_ = 0;
    int nearest_ = -1, toldNearest_ = -1, nearestActive_ = -1, toldNearestActive_ = -1;
    engine::Vector3 position_;
    State state_ = State::Still;
    Centering centering_;
    std::optional<int> animationId_;

    bool userInteraction_ = false, tempBypass_ = false;
    std::function<bool()> mayInteract_;
    std::map<int, float> pressHeights_;  // by finger, or MousePointerId
    int pointer_ = -1;                   // the finger that drags, or MousePointerId
    std::deque<Sample> samples_;
    float beginDrag_ = 0, speed_ = 0;
    std::optional<Fling> lastFling_;
};
