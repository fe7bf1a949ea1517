#pragma once
// Waits for the server, over everything.
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "net/types.h"
#include "protocol/disconnect.h"

class UIWaitConnectionPanel : public engine::Component {
public:
    bool comingFromLogin = false;
    static inline engine::PerRun<ConnectionSituation> connectionSituation{ConnectionSituation::None};

    void OnConnectionToServerDone();
    void OnClientDisconnectReceived(vazizo::disconnect::reason_enum reason);
    void OnConnectionFailed();
    void SetExtraWaitTime(float seconds);
};
