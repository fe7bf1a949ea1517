#pragma once
// The first page of the menus.
#include "engine/scene/Component.h"

class UIMainPage : public engine::Component {
public:
    bool exiting = false;  // on the way to another screen: its buttons rest
};
