#pragma once
#include <memory>

struct BallJsonData;
namespace engine {
class Sprite;
}

// What the player has of one ball of the catalogue.
struct BallObj {
    int ID = 0;
    std::shared_ptr<BallJsonData> BallData;
    int PrevQuantity = 0;
    int Quantity = 0;  // cards collected
    int Level = 0;     // 0: not owned

    bool IsOwned() const { return Level > 0; }
    std::shared_ptr<const engine::Sprite> GetBallIconForUi() const;  // or that of its category
};
