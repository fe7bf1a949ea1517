#pragma once
// Shows a model in a menu and turns it as the finger drags. Left alone for a while, it turns back.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class ObjPresenterManager : public engine::Component {
public:
    bool autoResetIfNotSwiping = true;
    bool swipeEnabled = true;

    static ObjPresenterManager* Instance();

    void InitObject(engine::SceneObject* object);
    void Reset();  // hides itself and forgets the object
    void ResetSwipe();
    void ResetRotInstant();
    void SetRotInstant();
    void StartTouch();
    void EndTouch();

    void OnCreate() override;
    void OnFrame() override;

private:
    void Drag();

    engine::Ref<engine::SceneObject> obj_;
    engine::Quaternion initialRot_, currentRot_;  // at the start, and the one that it turns to
    engine::Vector2 lastMovePos_;
    bool swiping_ = false;
    double fromLastSwipeTime_ = 0;  // game time of the last drag's end
    float rotSpeed_ = 4;
};
