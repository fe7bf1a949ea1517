#include "stage/animation/FlagOffset.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"

using engine::Log;
using engine::Str;

DESCRIBE(FlagOffset) {
    FIELDS(animName);
}

// A generator for flags only, so that their number doesn't change the random numbers of a match.
static engine::PerRun<engine::Random> chance;

void FlagOffset::OnEnable() {
    auto* anim = Get<engine::ClipPlayer>();
    if (!anim) return Log::Error(Str("FlagOffset: missing Animation component on ", Owner().Name()));
    engine::ClipState* state = anim->Find(animName);
    if (!state) state = anim->Find();
    if (!state)
        return Log::Error(
            Str("FlagOffset: animation state not found. Requested '", animName, "' on object '", Owner().Name(), "'."));
    animName = state->Name();
    anim->Play(animName);
    state->SetTime(state->Length() * chance->Value());
}
