#pragma once
// The friends who stand on one stage of the map: one label, which a tap fans out into up to five. One group is open at
// a time, and the others fade meanwhile.
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"
#include "protocol/friend_progress.h"

class UIFriendLabel;
namespace engine {
class Camera;
}

class UIFriendsGroup : public engine::Component {
public:
    using Combination = std::vector<engine::Vector3>;  // a position for each label, the main label first

    static inline engine::PerRun<int> currentOpened{-1};  // the stage whose group is open
    static inline engine::PerRun<int> nextToOpen{-1};     // the stage whose group opens when that one has closed
    static inline engine::PerRun<bool> willClose;         // when the finger lifts

    // Set by the template
    engine::Ref<UIFriendLabel> mainLabel;
    engine::Ref<engine::SceneObject> poolPrefab;
    Combination uiCombination2, uiCombination3, uiCombination4, uiCombination5;  // by the number of friends
    Combination uiCombinationLeft, uiCombinationRight;  // open to that side, away from the screen's edge
    Combination uiCombinationCurrentStage, uiCombinationCurrentStageRight;  // beside the player's own label

    engine::Ref<engine::Camera> cam;  // the map's

    // `outsideLeft`: the side on which it makes room for the player: 1 left, -1 right, 0 by its position on the screen,
    // 2 as before.
    void Setup(const std::vector<vazizo::friend_progress>& friends, int id, int outsideLeft);
    void MoveOutside(bool value);
    void ForceCollapse();
    void CollapseImediate();
    bool OnFirendLabelClick();  // true: the friend's profile is to open, and not the group
    bool CanShow();
    const Combination& GetOutsideComination() const;

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override { CollapseImediate(); }

private:
    float ScreenX() const;
    engine::Vector3 CollapsedPlace() const;
    const Combination& OpenPlaces() const;
    void ReturnLabels();
    engine::Routine Open();
    engine::Routine Collapse();
    engine::Routine StepAside(bool outside);
    engine::Routine MoveLabels(Combination places, float seconds);

    static inline engine::PerRun<std::vector<engine::Ref<UIFriendLabel>>> labelPool;

    std::vector<vazizo::friend_progress> friends_;
    std::vector<engine::Ref<UIFriendLabel>> extraLabels_;  // from the pool, while it is open
    int currentID_ = 0;
    engine::Vector3 initialPos_;  // of the main label
    float screenX_ = 0;           // share of the screen's width, at the set-up or the tap
    bool collapsed_ = true, collapsing_ = false, wasClicked_ = false;
    bool outside_ = false, outsideLeft_ = false;
};
