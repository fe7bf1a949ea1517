#pragma once
// A tab that is drawn by the ButtonStateSwapper on the same object.
#include "customization/pages/SectionBarItem.h"

class ButtonStateSwapper;

class SectionButtonSwapperItem : public SectionBarItem {
public:
    engine::Ref<ButtonStateSwapper> buttonState;

    void Setup(int index) override;
    void SetSelected(bool selected) override;
    void SetTabEnabled(bool enabled) override;
};
