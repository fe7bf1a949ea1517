#pragma once
// How windows come and go, the same for all of them: see content/animations/Popup.xml. A popup has one as a member,
// enters with OnShow, leaves when the player closes it, and is removed once it has left:
//
//     void OnFrame() override {
//         if (motion_.HasLeft()) UIManager::Get()->PopPopup();
//     }
#include "engine/scene/Ref.h"

namespace engine {
class Animator;
class Component;
}  // namespace engine

class PopupMotion {
public:
    void Enter(const engine::Component& window);  // its object has the animator; without one it shows at once
    bool Leave();                                 // false when it is leaving already
    bool IsLeaving() const { return leaving_; }
    bool HasLeft();  // for each frame; true once

private:
    engine::Ref<engine::Animator> animator_;
    bool leaving_ = false;
};
