#pragma once
// Tells that the server can't be reached, and what the player can do. Open it with UIRoot::ShowNetworkError.
#include "engine/base/EnumNames.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class UINetworkError : public engine::Component {
public:
    enum NetworkErrorTypes { NONE, NO_NETWORK, SERVER_PROBLEMS, NETWORK_NOT_REACHABLE, MANUAL_DISCONNECT };
    static inline engine::PerRun<int> NetworkErrorType;  // the one that shows
};

template <>
struct engine::EnumNames<UINetworkError::NetworkErrorTypes> {
    using E = UINetworkError;
    static constexpr EnumName<E::NetworkErrorTypes> names[] = {{"NONE", E::NONE},
                                                               {"NO_NETWORK", E::NO_NETWORK},
                                                               {"SERVER_PROBLEMS", E::SERVER_PROBLEMS},
                                                               {"NETWORK_NOT_REACHABLE", E::NETWORK_NOT_REACHABLE},
                                                               {"MANUAL_DISCONNECT", E::MANUAL_DISCONNECT}};
};
