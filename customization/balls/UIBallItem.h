#pragma once
// The card of a ball.
#include <memory>

#include "engine/scene/Component.h"

struct BallObj;

class UIBallItem : public engine::Component {
public:
    void Setup(const std::shared_ptr<BallObj>& ball, bool usePrevExp, bool forceUnlocked);
    void SetupStatus(bool usePrevExp, bool forceUnlocked, bool forceShowAnim);
    void ShowEquippedLabel(bool value);
    void AnimateExpFromPrevToCurrent();
    void Signal_OnEquipRelease();
};
