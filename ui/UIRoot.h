#pragma once
// The root of the user interface: what screens and the game reach each other through.
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "physics/types.h"

class UIIngamePage;

class UIRoot : public engine::Component {
public:
    engine::Ref<UIIngamePage> IngamePage;  // set by the scene

    static UIRoot* Instance();

    // Told by the balls of a match.
    engine::Event<const TargetHit&> PlayerScoreChanged;
    engine::Event<bool> GoalsChanged;  // whether it was the player's
    engine::Event<TargetBase*, TargetPart> OpponentScoreChanged;
    void SendPlayerScoreChangedEvent(const TargetHit& hit) { PlayerScoreChanged.Invoke(hit); }
    void SendGoalsChangedEvent(bool isPlayer) { GoalsChanged.Invoke(isPlayer); }
    void SendOpponentScoreChangedEvent(TargetBase* target, TargetPart part) {
        OpponentScoreChanged.Invoke(target, part);
    }

    void OnCreate() override;
};
