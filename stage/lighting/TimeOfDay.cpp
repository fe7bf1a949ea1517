#include "stage/lighting/TimeOfDay.h"

#include "engine/draw/Shader.h"
#include "engine/scene/Type.h"

static const auto type = engine::Describe<TimeOfDay>("TimeOfDay")
                             .Method("SetNight", &TimeOfDay::SetNight)
                             .Method("IsNight", &TimeOfDay::IsNight);

void TimeOfDay::SetNight(bool night) {
    night_ = night;
    engine::Shader::Globals().Set("_Night", night ? 1.0f : 0.0f);
}
