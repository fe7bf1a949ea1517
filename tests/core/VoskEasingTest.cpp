#include <gtest/gtest.h>

#include "core/math/VoskEasing.h"

namespace Vosk::Math {

// From 10 to 14 in 2 seconds.
static float At(EaseType type, float t) {
    return Easing::Ease(type, t * 2, 10, 4, 2);
}

TEST(VoskEasing, EveryCurveStartsAndEndsInPlace) {
    for (const auto& [name, type] : engine::EnumNames<EaseType>::names) {
        EXPECT_NEAR(At(type, 0), 10, 1e-5f) << name;
        float missing = type == EaseType::EaseInExpo ? 0.004f : type == EaseType::EaseOutInExpo ? 0.002f : 0;
        EXPECT_NEAR(At(type, 1), 14 - missing, 1e-5f) << name;
        bool turnsInTheMiddle = static_cast<int>(type) % 4 == 3 || static_cast<int>(type) % 4 == 0;
        if (turnsInTheMiddle) {
            EXPECT_NEAR(At(type, 0.5f), 12, 0.003f) << name;
        }
    }
    EXPECT_EQ(At(static_cast<EaseType>(41), 0.5f), 0);
}

TEST(VoskEasing, InAndOutAreMirrored) {
    for (int in = 1; in <= 37; in += 4)
        for (float t : {0.1f, 0.3f, 0.7f, 0.95f})
            EXPECT_NEAR(At(EaseType(in), t) - 10, 14 - At(EaseType(in + 1), 1 - t), in == 21 ? 0.005f : 1e-4f) << in;
}

TEST(VoskEasing, CurvesHaveTheirShape) {
    struct Case {
        EaseType type;
        float t, value;
    } cases[] = {{EaseType::EaseInQuad, 2, 26},
                 {EaseType::EaseInCubic, 0.5f, 10.5f},
                 {EaseType::EaseInOutQuart, 0.25f, 10.125f},
                 {EaseType::EaseInQuint, 0.5f, 10.125f},
                 {EaseType::EaseInSine, 0.5f, 11.1715729f},
                 {EaseType::EaseInCirc, 0.6f, 10.8f},
                 {EaseType::EaseInExpo, 0.9f, 11.996f},
                 {EaseType::EaseInBack, 0.5f, 9.6492f},
                 {EaseType::EaseInOutBack, 0.25f, 9.6013f},
                 {EaseType::EaseOutBounce, 1.5f / 2.75f, 13},
                 {EaseType::EaseOutElastic, 0.15f, 15.4142f},
                 {EaseType::EaseInOutElastic, 0.5f, 12}};
    for (const Case& c : cases) EXPECT_NEAR(At(c.type, c.t), c.value, 2e-4f) << static_cast<int>(c.type);
}

}  // namespace Vosk::Math
