#include "physics/targets/TargetsUtils.h"

#include "core/math/VoskEasing.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Time.h"
#include "stage/effects/ShadersProperties.h"

engine::Routine TargetsUtils::FadeInTarget(engine::Ref<engine::Renderer> renderer) {
    constexpr float seconds = 0.15f;
    for (float left = seconds; left >= 0 && renderer; left -= engine::Time::Delta()) {
        renderer->properties.Set(ShadersProperties::Ids().alphaId,
                                 Vosk::Math::VoskEasing::EaseOutQuad(seconds - left, 0, 0.9f, seconds));
        co_await engine::NextFrame();
    }
    if (renderer) renderer->properties.Clear();
}
