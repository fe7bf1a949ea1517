#pragma once
// Tries out the sequencer on its object: set `play` or `pause`.
#include <string>

#include "stage/crowd/UVTileSequencerControllable.h"

class UVTileSequencerControllableTest : public engine::Component {
public:
    bool play = false, pause = false;
    std::string animationName;  // empty: it goes on where it was
    UVTileSequencerControllable::FillBehaviour fillBehaviour = UVTileSequencerControllable::FillBehaviour::HoldEnd;

    void OnStart() override;
    void OnFrame() override;

private:
    engine::Ref<UVTileSequencerControllable> sequencer_;
};
