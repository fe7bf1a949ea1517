#include "ui/core/UILayoutAndScaling.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "ui/UIManager.h"

using engine::Vector3;

DESCRIBE(UILayoutAndScaling) {
    FIELDS(xLayout, yLayout, scalingType);
}

void UILayoutAndScaling::OnEnable() {
    ResetLayoutAndScaling();
    if (UIManager* manager = UIManager::Get()) manager->AddLayout(this);
}

void UILayoutAndScaling::OnDisable() {
    if (UIManager* manager = UIManager::Get()) manager->RemoveLayout(this);
}

Vector3 UILayoutAndScaling::GetScaling(ScalingType type, Vector3 scale, const ScreenRatios& ratios) {
    switch (type) {
        case ScalingType::None:
            break;
        case ScalingType::KeepPixelSize:
            return scale * ratios.pixels;
        case ScalingType::KeepScreenSize:
            return scale * std::min(ratios.form, 1 / ratios.form);
        case ScalingType::Scale:
            scale.x *= ratios.form;
            break;
        case ScalingType::KeepScreenSizeMin:
            return scale * std::min(ratios.form, 1.0f);
    }
    return scale;
}

void UILayoutAndScaling::ResetLayoutAndScaling() {
    if (!doReset_) return;
    doReset_ = false;
    if (xLayout != LayoutType::None || yLayout != LayoutType::None) Owner().SetLocalPosition(initialPivot_);
    Owner().SetLocalScale(initialScale_);
}

// `edge` is half of what the camera sees, `ratio` how much larger that is than as designed.
static float Placed(float at, LayoutType layout, float edge, float ratio) {
    if (layout == LayoutType::Inner) return at * ratio;
    if (layout == LayoutType::Outer) return at + engine::Sign(at) * (edge - edge / ratio);
    return at;
}

void UILayoutAndScaling::UpdateLayoutAndScaling(const ScreenRatios& ratios) {
    ResetLayoutAndScaling();
    doReset_ = true;
    initialScale_ = Owner().LocalScale();
    initialPivot_ = Owner().LocalPosition();
    Owner().SetLocalScale(GetScaling(scalingType, initialScale_, ratios));
    if (xLayout == LayoutType::None && yLayout == LayoutType::None) return;
    const UIManager& manager = *UIManager::Get();
    const engine::Camera* camera = manager.UICamera();
    const engine::Quaternion turn = camera->Owner().Rotation();
    const float up = camera->orthographicSize;
    const float designedUp = static_cast<float>(manager.baseScreenHeight) / manager.pixelsPerUnit / 2;
    Vector3 place = turn.Inverse() * Owner().Position();
    place.x = Placed(place.x, xLayout, up * camera->Aspect(), ratios.form);
    place.y = Placed(place.y, yLayout, up, up / designedUp);
    Owner().SetPosition(turn * place);
}
