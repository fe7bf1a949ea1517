#include "career/map/Career3DLinkInstance.h"

#include "career/map/Career3DManager.h"
#include "career/map/LinkPrizeItem.h"
#include "career/map/MapEffects.h"
#include "core/TimeManager.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Type.h"

using namespace engine;

DESCRIBE(Career3DLinkInstance) {
    FIELDS(onLink, offLink, particlePlaceholder, otherItemsPlaceholder);
}

static void SetStripLength(SceneObject& strip, float length) {
    strip.SetLocalScale({strip.LocalScale().x, strip.LocalScale().y, length});
}

void Career3DLinkInstance::Setup(bool active, float scaleBase) {
    SetStripLength(Owner(), scaleBase);
    ShowFilled(active ? 1 : 0);
}

void Career3DLinkInstance::ShowFilled(float share) const {
    SetStripLength(*onLink, share);
    SetStripLength(*offLink, 1 - share);
}

void Career3DLinkInstance::AnimateTo(bool active, float duration, ParticleSystem* particleRef) {
    target_ = active;
    duration_ = duration;
    time_ = 0;
    if (particleRef) {
        particleRef->Owner().SetParent(particlePlaceholder, false);
        particleRef->Owner().SetLocalScale(Vector3::One());
        MapEffects::PlayAt(*particleRef, particlePlaceholder->Position());
    }
    if (!filling_.IsRunning()) filling_ = StartRoutine(Fill());
}

Routine Career3DLinkInstance::Fill() {
    for (bool prizeTaken = false;;) {
        co_await NextFrame();
        if (Career3DManager::Get()->CoroutinePaused()) continue;
        time_ += TimeManager::deltaTime();
        if (time_ >= duration_) break;

        const float share = time_ / duration_;
        ShowFilled(target_ ? share : 1 - share);
        if (linkPrizeItemIngame && share > 0.33f && !std::exchange(prizeTaken, true))
            linkPrizeItemIngame->AnimateTaking(0.5f);
    }
    ShowFilled(target_ ? 1 : 0);
}
