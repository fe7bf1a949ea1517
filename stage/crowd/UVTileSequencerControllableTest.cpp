#include "stage/crowd/UVTileSequencerControllableTest.h"

#include <utility>

#include "engine/scene/Type.h"

DESCRIBE(UVTileSequencerControllableTest) {
    type.Needs<UVTileSequencerControllable>();
    FIELDS(play, pause, animationName, fillBehaviour);
}

void UVTileSequencerControllableTest::OnStart() {
    sequencer_ = Get<UVTileSequencerControllable>();
}

void UVTileSequencerControllableTest::OnFrame() {
    if (std::exchange(play, false)) {
        if (animationName.empty())
            sequencer_->Play();
        else
            sequencer_->Play(animationName, fillBehaviour);
    }
    if (std::exchange(pause, false)) sequencer_->Pause();
}
