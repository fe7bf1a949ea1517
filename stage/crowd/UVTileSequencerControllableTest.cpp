#include "stage/crowd/UVTileSequencerControllableTest.h"

#include <utility>

#include "engine/scene/Type.h"

static const auto type = engine::Describe<UVTileSequencerControllableTest>("UVTileSequencerControllableTest")
                             .Needs<UVTileSequencerControllable>()
                             .Field("play", &UVTileSequencerControllableTest::play)
                             .Field("pause", &UVTileSequencerControllableTest::pause)
                             .Field("animationName", &UVTileSequencerControllableTest::animationName)
                             .Field("fillBehaviour", &UVTileSequencerControllableTest::fillBehaviour);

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
