#pragma once
// Keeps a touch widget at its edge and in its size on screens of another form than the one it was designed for.
#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

enum class LayoutType { None, Outer, Inner };  // Outer: keeps its distance from the nearer edge. Inner: its share
enum class ScalingType { None, KeepPixelSize, KeepScreenSize, Scale, KeepScreenSizeMin };

// Of the screen, by the one that the interface was designed for.
struct ScreenRatios {
    float pixels = 1;  // pixels in height there, for one here
    float form = 1;    // of width by height
};

class UILayoutAndScaling : public engine::Component {
public:
    LayoutType xLayout = LayoutType::None, yLayout = LayoutType::None;
    ScalingType scalingType = ScalingType::None;

    void UpdateLayoutAndScaling(const ScreenRatios& ratios);  // twice is once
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
