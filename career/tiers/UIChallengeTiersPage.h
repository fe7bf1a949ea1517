#pragma once
// Where the player chooses the league in which he challenges a friend.
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class UIChallengeTiersPage : public engine::Component {
public:
    static inline engine::PerRun<std::string> backTo;  // the page or popup that has opened it
};
