// Touch widgets: which button a finger presses, which scroller it drags, and where they lie on this screen.
#include <algorithm>
#include <cmath>
#include <utility>

#include "core/TimeSource.h"
#include "engine/device/DeviceProfile.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/physics/BoxCollider2D.h"
#include "ui/core/UIBitmapTextField.h"
#include "ui/core/UIButton.h"
#include "ui/core/UIFlyer.h"
#include "ui/core/UILayoutAndScaling.h"
#include "ui/core/UINineSlice.h"
#include "ui/core/UIScroller.h"
#include "ui/core/UITextField.h"
#include "ui/UIManager.h"

using engine::Input;
using engine::Touch;
using engine::TouchPhase;
using engine::Vector2;
using engine::Vector3;
using State = UIButton::StateType;

static constexpr float kDragStart = 10;  // a finger drags once it has moved farther; pixels of the designed screen

void UIManager::AddScroller(UIScroller* scroller) {
    scrollers_.emplace_back(scroller);
}
void UIManager::RemoveScroller(UIScroller* scroller) {
    std::erase(scrollers_, scroller);
}
void UIManager::AddLayout(UILayoutAndScaling* layout) {
    layouts_.emplace_back(layout);
    if (uiCamera_) layout->UpdateLayoutAndScaling(Ratios());
}
void UIManager::RemoveLayout(UILayoutAndScaling* layout) {
    std::erase(layouts_, layout);
}
void UIManager::AddNineSlice(UINineSlice* nineSlice) {
    nineSlices_.emplace_back(nineSlice);
}
void UIManager::RemoveNineSlice(UINineSlice* nineSlice) {
    std::erase(nineSlices_, nineSlice);
}
void UIManager::AddTextField(UITextField* textField) {
    textFields_.emplace_back(textField);
}
void UIManager::RemoveTextField(UITextField* textField) {
    std::erase(textFields_, textField);
}
void UIManager::AddBitmapTextField(UIBitmapTextField* textField) {
    bmpTextFields_.emplace_back(textField);
}
void UIManager::RemoveBitmapTextField(UIBitmapTextField* textField) {
    std::erase(bmpTextFields_, textField);
}

// Walks a copy of the list: an update may add and remove widgets.
template <class T>
static void UpdateEach(std::vector<engine::Ref<T>> widgets, void (T::*update)()) {
    for (const auto& widget : widgets)
        if (widget) (widget.Get()->*update)();
}

Vector3 UIManager::ScreenToWorld(Vector2 screenPoint) const {
    return uiCamera_->ScreenToWorld(Vector3(screenPoint));
}

void UIManager::OnFrame() {
    if (!uiCamera_) return;
    uiCamera_->farPlane = maxDepth;
    UpdateScrollers();
    UpdateEach(nineSlices_, &UINineSlice::UpdateSlices);
}

void UIManager::OnLateFrame() {
    if (!uiCamera_) return;
    const Vector2 size(static_cast<float>(uiCamera_->PixelWidth()), static_cast<float>(uiCamera_->PixelHeight()));
    if (size != screenSize_) {
        screenSize_ = size;
        for (const auto& layout : layouts_) layout->UpdateLayoutAndScaling(Ratios());
    }
    UpdateButtons();
    UpdateEach(textFields_, &UITextField::UpdateText);
    UpdateEach(bmpTextFields_, &UIBitmapTextField::UpdateBitmapText);
    UpdateFlyers();
}

// --- Layout

ScreenRatios UIManager::Ratios() const {
    const float height = static_cast<float>(baseScreenHeight);
    return {height / static_cast<float>(uiCamera_->PixelHeight()),
            uiCamera_->Aspect() * height / static_cast<float>(baseScreenWidth)};
}

Vector3 UIManager::GetScaling(ScalingType type, const Vector3& scale) const {
    return UILayoutAndScaling::GetScaling(type, scale, Ratios());
}

float UIManager::screenDpi() {
    if (const float dpi = engine::DeviceProfile::Current().Dpi(); dpi > 0 && std::isfinite(dpi)) return dpi;
    const float side = std::max(engine::Screen::Size().x, engine::Screen::Size().y);
    return side < 800 ? 163 : side < 1280 ? 233 : 320;
}

// --- Scrollers

UIScroller* UIManager::GetScroller(Vector2 screenPoint) const {
    const Vector2 point(ScreenToWorld(screenPoint));
    const UIButton* button = GetButton(screenPoint);
    const UIScroller* around = button ? button->Owner().GetAbove<UIScroller>() : nullptr;
    UIScroller* found = nullptr;
    for (UIScroller* scroller : scrollers_) {
        const bool scrolls = scroller->ScrollX() || scroller->ScrollY();
        if (!scrolls || !scroller->Contains(point)) continue;
        if (button && scroller != around && scroller->inputLayer <= button->inputLayer) continue;
        if (!found || scroller->inputLayer > found->inputLayer) found = scroller;
    }
    return found;
}

void UIManager::UpdateScrollers() {
    const float deltaTime = uiTimeSource_ ? uiTimeSource_->DeltaTime() : 0;
    const auto scrollers = scrollers_;  // listeners may add and remove some
    for (const auto& scroller : scrollers) {
        bool held = false;
        for (const Finger& finger : fingers_) held |= scroller && finger.scroller == scroller && scroller->IsDragging();
        if (scroller) scroller->UpdateScroller(deltaTime, held);
    }
    if (disableInputs) return;
    for (const Touch& touch : Input::Touches())
        if (touch.finger >= 0 && touch.finger < static_cast<int>(fingers_.size()))
            UpdateScroller(fingers_[touch.finger], touch, deltaTime);
}

void UIManager::UpdateScroller(Finger& finger, const Touch& touch, float deltaTime) {
    if (finger.scroller && !finger.scroller->Owner().IsActive()) finger.scroller = nullptr;
    if (touch.phase == TouchPhase::Began) {
        finger.scroller = GetScroller(touch.position);
        finger.position = touch.position;
        finger.lastStep = finger.wholeWay = {};
        if (finger.scroller) finger.scroller->SetOffsetVelocity({});
    }
    if (!finger.scroller) return;
    UIScroller& scroller = *finger.scroller;
    if (touch.phase == TouchPhase::Moved) {
        auto local = [&](Vector2 point) { return Vector2(scroller.Owner().ToLocal(ScreenToWorld(point))); };
        finger.lastStep = local(touch.position) - local(finger.position);
        finger.wholeWay += finger.lastStep;
        finger.position = touch.position;
        const bool isFar = finger.wholeWay.Length() > kDragStart / pixelsPerUnit;
        if (!scroller.IsDragging()) return scroller.SetIsDragging(isFar);
        scroller.SetOffset(scroller.Offset() + finger.lastStep);
        if (!isFar || !finger.button) return;
        finger.button->SetState(State::Normal);  // it was a drag, not a press
        finger.button = nullptr;
    } else if (touch.phase == TouchPhase::Stationary) {
        scroller.SetOffsetVelocity({});
        finger.lastStep = {};
    } else if (touch.phase != TouchPhase::Began) {
        finger.scroller = nullptr;
        if (deltaTime > 0) scroller.SetOffsetVelocity(scroller.OffsetVelocity() + finger.lastStep / deltaTime);
        if (!scroller.IsDragging()) scroller.onClickEvent.Invoke(touch.position);
        scroller.SetIsDragging(false);
    }
}

// --- Buttons

UIButton* UIManager::GetButton(Vector2 screenPoint) const {
    const Vector2 point(ScreenToWorld(screenPoint));
    UIButton* found = nullptr;
    for (engine::BoxCollider2D* box : engine::BoxCollider2D::AllAt(point, uiLayers)) {
        auto* button = box->Get<UIButton>();
        if (!button || (found && button->inputLayer <= found->inputLayer)) continue;
        const auto* scroller = button->Owner().GetAbove<UIScroller>();
        if (!scroller || scroller->Contains(point)) found = button;  // else it has been scrolled out of view
    }
    return found;
}

void UIManager::UpdateButtons() {
    if (disableInputs) return;
    for (const Touch& touch : Input::Touches())
        if (touch.finger >= 0 && touch.finger < static_cast<int>(fingers_.size()))
            UpdateButton(fingers_[touch.finger], touch);
    *UIButton::enablePressSignals = *UIButton::enableReleaseSignals = true;
}

void UIManager::Press(Finger& finger, UIButton& button, const Touch& touch) const {
    finger.button = &button;
    button.touchFingerId = touch.finger;
    button.mouseOrTouchPosition = touch.position;
    button.SetState(State::Pressed);
}

void UIManager::Release(UIButton& button, Vector2 screenPoint) const {
    button.mouseOrTouchPosition = screenPoint;
    button.SetState(button.Contains(Vector2(ScreenToWorld(screenPoint))) ? State::MouseOver : State::Normal);
    if (!button.IsDisabled()) button.SetState(State::Normal);
}

void UIManager::UpdateButton(Finger& finger, const Touch& touch) {
    if (finger.button && (!finger.button->Owner().IsActive() || finger.button->IsDisabled())) finger.button = nullptr;
    if (touch.phase == TouchPhase::Began) {
        UIButton* hit = GetButton(touch.position);
        const UIScroller* scroller = finger.scroller;
        if (hit && !(scroller && scroller->IsDragging() && scroller->inputLayer > hit->inputLayer))
            Press(finger, *hit, touch);
    } else if (touch.phase == TouchPhase::Moved || touch.phase == TouchPhase::Stationary) {
        // A button that has appeared in front of the pressed one takes over the press.
        UIButton* hit = finger.button ? GetButton(touch.position) : nullptr;
        if (!hit || hit->inputLayer <= finger.button->inputLayer ||
            !hit->Contains(Vector2(ScreenToWorld(finger.button->mouseOrTouchPosition))))
            return;
        Release(*finger.button, touch.position);
        Press(finger, *hit, touch);
    } else if (UIButton* button = std::exchange(finger.button, nullptr)) {
        button->mouseOrTouchPosition = touch.position;
        if (touch.phase == TouchPhase::Ended)
            Release(*button, touch.position);
        else
            button->SetState(State::Normal);
    }
    *UIButton::enablePressSignals = *UIButton::enableReleaseSignals = false;
}

// --- Flyers

uint32_t UIManager::RegisterFlyerPrefab(UIFlyer& flyer, int poolSize) {
    return flyers_.RegisterPrefab(flyer, poolSize);
}

uint32_t UIManager::RegisterFlyer(UIFlyer& flyer, int poolSize) {
    return flyers_.RegisterInstance(flyer, poolSize);
}

uint32_t UIManager::GetFlyerID(std::string_view name) const {
    return flyers_.GetOriginalID(name);
}

uint32_t UIManager::GetFlyerID(const UIFlyer& flyer) const {
    return flyers_.GetOriginalID(flyer);
}

std::vector<UIFlyer*> UIManager::GetActiveFlyers(uint32_t id) const {
    std::vector<UIFlyer*> playing;
    if (auto* list = flyers_.GetActiveList(id)) list->ForEach([&](UIFlyer* flyer) { playing.push_back(flyer); });
    return playing;
}

void UIManager::UpdateFlyers() {
    flyers_.ForEach([](UIFlyer* flyer) { flyer->UpdateFlyer(); });
}

UIFlyer* UIManager::PlayFlyer(std::string_view name, const Vector3& position, const engine::Quaternion& rotation) {
    return PlayFlyer(GetFlyerID(name), position, rotation);
}

UIFlyer* UIManager::PlayFlyer(const UIFlyer& flyer, const Vector3& position, const engine::Quaternion& rotation) {
    return PlayFlyer(GetFlyerID(flyer), position, rotation);
}

UIFlyer* UIManager::PlayFlyer(uint32_t id, const Vector3& position, const engine::Quaternion& rotation) {
    UIFlyer* flyer = flyers_.Instantiate(id);
    if (!flyer) return nullptr;
    flyer->Owner().SetPosition(Owner().ToWorld(position));
    flyer->Owner().SetRotation(Owner().Rotation() * rotation);
    flyer->Play();
    return flyer;
}
