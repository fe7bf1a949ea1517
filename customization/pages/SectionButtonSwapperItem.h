#pragma once
// A tab whose look is that of the ButtonStateSwapper beside it.
#include "customization/pages/SectionBarItem.h"

class ButtonStateSwapper;

class SectionButtonSwapperItem : public SectionBarItem {
public:
    engine::Ref<ButtonStateSwapper> buttonState;

    void Setup(int index) override;
    void SetSelected(bool selected) override;
    void SetTabEnabled(bool enabled) override;
};
