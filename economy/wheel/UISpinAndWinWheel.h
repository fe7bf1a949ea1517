#pragma once
// The wheel's motion. It gathers speed, and once it knows its slot and has run for four seconds, it brakes over more
// than a full turn, and creeps the last few degrees. Angles are degrees, clockwise; slot 0 is under the pointer at 0.
#include <vector>

#include "core/Signal.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class UIWheelItem;
class UIWheelPanel;

namespace SpinAndWinData {
struct SpinPrize;
}

class UISpinAndWinWheel : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::SceneObject> itemTemplate, wheelRoot, wheelItemsParent;
    engine::Ref<UIWheelPanel> wheelPanel;  // notified of the end
    Vosk::Core::Signal onActualItemIdxChanged = Vosk::Core::Signal::Create<int>();

    void Initialize(int count);
    void SetupWheelItem(int index, const SpinAndWinData::SpinPrize& prize);
    void SetupWheelItemBgColor(int index, const engine::Color& color);
    void SetupWheelItemGlowColor(int index, const engine::Color& color);
    const std::vector<engine::Ref<UIWheelItem>>& GetWheelItems() const { return wheelItems_; }

    void SetRotAcc(float value) { rotAcc_ = value; }
    void SetRotMaxVel(float value) { rotMaxVel_ = value; }
    void StartWheel();
    void StopOnItemType(int index);
    void Reset();

    int CurrentIdx() const { return currentIdx_; }  // of the slot under the pointer
    float WheelRotation() const { return rotValue_; }
    bool IsRotating() const { return rotating_; }
    float RotVel() const { return rotVel_; }
    float RotMaxVel() const { return rotMaxVel_; }
    static float GetTargetDistance(float rot, float target) {
        return rot <= target ? target - rot : target - rot + 360;
    }

    void OnFrame() override;

private:
    void Turn(float seconds);
    void BrakeWhenDue();
    void Settle(float seconds);
    void TurnTo(float angle);
    int Count() const { return static_cast<int>(wheelItems_.size()); }

    std::vector<engine::Ref<UIWheelItem>> wheelItems_;
    float angleStep_ = 0, rotValue_ = 0, rotValueStop_ = 0;
    float rotVel_ = 0, rotAcc_ = 460, rotMaxVel_ = 700, rotDec_ = 0;
    double startRotTime_ = -1;  // game time
    int currentIdx_ = 0;
    bool rotating_ = false, haveToStop_ = false, braking_ = false, settling_ = false;
};
