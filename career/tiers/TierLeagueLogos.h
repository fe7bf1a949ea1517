#pragma once
#include <memory>

namespace engine {
class Sprite;
}

// The pictures of the six leagues that are built in; none for other numbers.
struct TierLeagueLogos {
    static std::shared_ptr<const engine::Sprite> Get(int tierNumber);
};

struct TierPlaygroundSnaps {
    static std::shared_ptr<const engine::Sprite> Get(int tierNumber);
};
