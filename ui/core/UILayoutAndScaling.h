#pragma once
// Adapts the position and size of a touch widget to screens with another aspect ratio than it was designed for.
#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

// Outer keeps the distance from the nearer edge. Inner scales the distance from the middle.
enum class LayoutType { None, Outer, Inner };
enum class ScalingType { None, KeepPixelSize, KeepScreenSize, Scale, KeepScreenSizeMin };

// Compares this screen with the one that the interface was designed for.
struct ScreenRatios {
    float pixels = 1;  // designed height divided by this height, in pixels
    float form = 1;    // this aspect ratio (width by height) divided by the designed one
};

class UILayoutAndScaling : public engine::Component {
public:
    LayoutType xLayout = LayoutType::None, yLayout = LayoutType::None;
    ScalingType scalingType = ScalingType::None;

    void UpdateLayoutAndScaling(const ScreenRatios& ratios);  // can be repeated without harm
    void ResetLayoutAndScaling();                             // to how it was designed
    static engine::Vector3 GetScaling(ScalingType type, engine::Vector3 scale, const ScreenRatios& ratios);
    static engine::Vector3 GetScaling(ScalingType type, const ScreenRatios& ratios) {
        return GetScaling(type, engine::Vector3::One(), ratios);
    }

    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Vector3 initialPivot_, initialScale_;
    bool doReset_ = false;
};

template <>
struct engine::EnumNames<LayoutType> {
    static constexpr EnumName<LayoutType> names[] = {
        {"None", LayoutType::None}, {"Outer", LayoutType::Outer}, {"Inner", LayoutType::Inner}};
};
template <>
struct engine::EnumNames<ScalingType> {
    static constexpr EnumName<ScalingType> names[] = {{"None", ScalingType::None},
                                                      {"KeepPixelSize", ScalingType::KeepPixelSize},
                                                      {"KeepScreenSize", ScalingType::KeepScreenSize},
                                                      {"Scale", ScalingType::Scale},
                                                      {"KeepScreenSizeMin", ScalingType::KeepScreenSizeMin}};
};
