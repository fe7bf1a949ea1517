#include "economy/wheel/UISpinAndWinWheel.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <utility>

#include "core/TimeManager.h"
#include "economy/wheel/SpinPrize.h"
#include "economy/wheel/UIWheelItem.h"
#include "economy/wheel/UIWheelPanel.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(UISpinAndWinWheel) {
    FIELDS(itemTemplate, wheelRoot, wheelItemsParent, wheelPanel, onActualItemIdxChanged);
    METHODS(IsRotating, CurrentIdx);
}

void UISpinAndWinWheel::Initialize(int count) {
    wheelItems_.clear();
    rotValue_ = 0;
    angleStep_ = 360.0f / static_cast<float>(count);
    for (int i = 0; i < count; ++i) {
        const std::string name = engine::Str("item_", i);
        engine::SceneObject* slot = wheelItemsParent->FindChild(name);
        if (!slot || !slot->Get<UIWheelItem>()) slot = engine::World::Clone(*itemTemplate, wheelItemsParent);
        slot->SetName(name);
        slot->SetLocalAngles({0, 0, -angleStep_ * static_cast<float>(i)});
        slot->Get<engine::RectTransform>()->SetAnchoredPosition({});
        wheelItems_.emplace_back(slot->Get<UIWheelItem>());
    }
    wheelItems_.front()->Owner().SetAsLastSibling();
}

void UISpinAndWinWheel::SetupWheelItem(int index, const SpinAndWinData::SpinPrize& prize) {
    wheelItems_[index]->Setup(prize, index);
}

void UISpinAndWinWheel::SetupWheelItemBgColor(int index, const engine::Color& color) {
    wheelItems_[index]->SetupBgColor(color);
}

void UISpinAndWinWheel::SetupWheelItemGlowColor(int index, const engine::Color& color) {
    wheelItems_[index]->SetupGlowColor(color);
}

void UISpinAndWinWheel::StartWheel() {
    haveToStop_ = braking_ = settling_ = false;
    rotating_ = true;
    rotVel_ = 0;
    startRotTime_ = TimeManager::time();
}

void UISpinAndWinWheel::StopOnItemType(int index) {
    rotValueStop_ = std::fmod(360 - angleStep_ * static_cast<float>(index), 360.0f);
    haveToStop_ = true;
}

void UISpinAndWinWheel::Reset() {
    rotating_ = settling_ = false;
    currentIdx_ = -1;  // so that slot 0 is reported in any case
    TurnTo(0);
}

// Long frames are divided, or the wheel would run on to the next prize and turn back.
void UISpinAndWinWheel::OnFrame() {
    const float seconds = engine::Time::Delta();
    const int steps = std::max(engine::RoundToInt(seconds * 60), 1);
    for (int i = 0; i < steps && rotating_; ++i) Turn(seconds / static_cast<float>(steps));
}

void UISpinAndWinWheel::Turn(float seconds) {
    rotVel_ =
        braking_ ? std::max(rotVel_ - rotDec_ * seconds, 0.0f) : std::min(rotVel_ + rotAcc_ * seconds, rotMaxVel_);
    BrakeWhenDue();
    if (braking_ && rotVel_ == 0)
        Settle(seconds);
    else
        TurnTo(rotValue_ + rotVel_ * seconds);
}

void UISpinAndWinWheel::BrakeWhenDue() {
    if (!haveToStop_ || braking_ || TimeManager::time() - startRotTime_ <= 4) return;
    const float distance = GetTargetDistance(rotValue_, rotValueStop_);
    if (distance <= 200) return;
    braking_ = true;
    rotDec_ = rotVel_ * rotVel_ / (2 * (distance + 360));
}

// Turns the shorter way, also across 0.
void UISpinAndWinWheel::Settle(float seconds) {
    if (!std::exchange(settling_, true)) wheelPanel->OnWheelLerpToResultStarted();
    const float left = std::remainder(rotValueStop_ - rotValue_, 360.0f), step = 25 * seconds;
    if (std::abs(left) > step) return TurnTo(rotValue_ + std::copysign(step, left));
    rotating_ = false;
    TurnTo(rotValueStop_);
    wheelPanel->OnWheelEnd();
}

void UISpinAndWinWheel::TurnTo(float angle) {
    rotValue_ = std::fmod(angle + 360, 360.0f);
    wheelRoot->SetLocalAngles({0, 0, -rotValue_});
    const int index = engine::ToInt((360 - rotValue_) / angleStep_) % Count();
    if (std::exchange(currentIdx_, index) == index) return;
    onActualItemIdxChanged.Invoke(index);
    wheelItems_[(index + 1) % Count()]->Owner().SetAsLastSibling();
}
