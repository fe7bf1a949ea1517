#pragma once
// The studio's own client for what VazizoAnalyticsEvents writes down.
#include "engine/scene/Component.h"

class VazizoPandrel : public engine::Component {
public:
    static VazizoPandrel* Instance();  // none where nothing is sent

    void PandrelStop();
};
