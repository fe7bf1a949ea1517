#pragma once
// The shooting spots of one distance, for one type of game. Its object's tag is "ShotStartPositions" and the distance's
// name, in one word.
#include <vector>

#include "engine/scene/Component.h"
#include "match/types.h"

class ShootPosition;

class ShootPositionsGroup : public engine::Component {
public:
    ShotDistance distance = ShotDistance::Near;
    GameType gameType = GameType::Targets;
    engine::Ref<ShootPosition> head, tail;  // of the ring

    static std::vector<ShootPositionsGroup*> Of(ShotDistance distance);
    std::vector<ShootPosition*> Spots() const;
};
