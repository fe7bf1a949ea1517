#pragma once
// Plus and minus beside a field for a number.
#include <cstdint>

#include "engine/scene/Component.h"

namespace engine {
class InputField;
}

class NumberInputFieldButtonModifier : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::InputField> refInputField;
    int maxValue = 0, minValue = 0;

    void Signal_OnIncrementNumber() { Change(1); }
    void Signal_OnDecrementNumber() { Change(-1); }

private:
    void Change(int64_t by);
};
