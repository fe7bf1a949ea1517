#pragma once
// Another player's profile.
#include "engine/scene/Component.h"
#include "protocol/forward.h"

class UIUserDataPanel : public engine::Component {
public:
    void OnDataReceived(const vazizo::user_data& user);
};
