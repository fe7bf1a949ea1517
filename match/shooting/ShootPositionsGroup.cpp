#include "match/shooting/ShootPositionsGroup.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "match/SceneNames.h"
#include "match/shooting/ShootPosition.h"

DESCRIBE(ShootPositionsGroup) {
    FIELDS(distance, gameType, head, tail);
}

std::vector<ShootPositionsGroup*> ShootPositionsGroup::Of(ShotDistance distance) {
    std::vector<ShootPositionsGroup*> groups;
    std::string tag = engine::Str(tags::kShotStartPositions, engine::NameOf(distance));
    for (engine::SceneObject* object : engine::World::FindAllWithTag(tag))
        if (auto* group = object->Get<ShootPositionsGroup>()) groups.push_back(group);
    return groups;
}

std::vector<ShootPosition*> ShootPositionsGroup::Spots() const {
    std::vector<ShootPosition*> spots;
    for (ShootPosition* spot = head; spot && std::find(spots.begin(), spots.end(), spot) == spots.end();
         spot = spot->next)
        spots.push_back(spot);
    return spots;
}
