#pragma once
// A slot machine with reels and a lever. Pulling the lever all the way starts the reels; they stop one after the other.
#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class UISlotColumn;
class UISlotLever;
namespace engine {
class Sprite;
}

class GallerySlotMachine : public engine::Component {
public:
    // Set by the scene
    std::vector<engine::Ref<UISlotColumn>> reels;
    engine::Ref<UISlotLever> lever;
    std::vector<std::shared_ptr<const engine::Sprite>> pictures;  // one for each cell of a reel

    void OnStart() override;

private:
    void Fill(UISlotColumn& reel) const;
    engine::Routine Play();
};
