#pragma once
// The VIP pass of a cup event.
#include <string>

#include "engine/scene/PerRun.h"

class VipTournamentHandler {
public:
    static inline engine::PerRun<std::string> dHandle;  // the server's handle of the running event
};
