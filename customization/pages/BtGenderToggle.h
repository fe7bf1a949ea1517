#pragma once
// The look of the switch between man and woman.
#include "engine/scene/Component.h"

class BtGenderToggle : public engine::Component {
public:
    void SetMale(bool animate) { Set(true, animate); }
    void SetFemale(bool animate) { Set(false, animate); }

    void OnCreate() override { Set(true, true); }

private:
    void Set(bool male, bool animate);
};
