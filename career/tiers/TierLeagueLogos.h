#pragma once
#include <memory>

namespace engine {
class Sprite;
}

// The built-in pictures of the six leagues, by TierData::TierId; nullptr for other numbers.
struct TierLeagueLogos {
    static std::shared_ptr<const engine::Sprite> Get(int tierNumber);
};

struct TierPlaygroundSnaps {
    static std::shared_ptr<const engine::Sprite> Get(int tierNumber);
};
