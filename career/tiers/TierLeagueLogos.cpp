#include "career/tiers/TierLeagueLogos.h"

#include "engine/base/Text.h"
#include "engine/draw/Sprite.h"

static std::shared_ptr<const engine::Sprite> PictureOfLeague(const char* kind, int tierNumber) {
    static constexpr int kLeagues = 6;
    std::string name = engine::Str("TierLogos/", kind, tierNumber);
    bool exists = tierNumber >= 1 && tierNumber <= kLeagues && engine::Sprite::Exists(name);
    return exists ? engine::Sprite::Find(name) : nullptr;
}

std::shared_ptr<const engine::Sprite> TierLeagueLogos::Get(int tierNumber) {
    return PictureOfLeague("League_", tierNumber);
}

std::shared_ptr<const engine::Sprite> TierPlaygroundSnaps::Get(int tierNumber) {
    return PictureOfLeague("playground_", tierNumber);
}
