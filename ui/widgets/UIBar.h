#pragma once
// A bar that fills: its inner part is scaled from its pivot, at once or gradually.
#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class UIBar : public engine::Component {
public:
    enum class UpdateTypes { DEFAULT, SMOOTH, LERP, SLERP };  // at once; evenly; slowing down; slowing down on an arc
    enum class BarTypes { HORIZONTAL, VERTICAL };

    engine::Ref<engine::SceneObject> Bar;
    UpdateTypes UpdateType = UpdateTypes::DEFAULT;
    BarTypes BarType = BarTypes::HORIZONTAL;
    float UpdateSpeed = 1;

    void Init(float fValue, float fMax);      // jumps there
    void SetValue(float fValue, float fMax);  // changes gradually, except for the first time
    void SetValue(float value);
    float GetValue() const { return value_; }
    int GetValuePercent() const;

    void OnStart() override;
    void OnFrame() override;

private:
    void AimAt(float fraction);

    float value_ = 0, max_ = -1;
    engine::Vector3 nextScale_;  // the scale that the inner part changes to
    bool initialized_ = false;   // it has been given a value
};

template <>
struct engine::EnumNames<UIBar::UpdateTypes> {
    using T = UIBar::UpdateTypes;
    static constexpr EnumName<T> names[] = {
        {"DEFAULT", T::DEFAULT}, {"SMOOTH", T::SMOOTH}, {"LERP", T::LERP}, {"SLERP", T::SLERP}};
};
template <>
struct engine::EnumNames<UIBar::BarTypes> {
    using T = UIBar::BarTypes;
    static constexpr EnumName<T> names[] = {{"HORIZONTAL", T::HORIZONTAL}, {"VERTICAL", T::VERTICAL}};
};
