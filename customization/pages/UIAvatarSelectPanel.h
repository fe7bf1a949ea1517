#pragma once
// Where the player chooses his picture.
#include "engine/scene/Component.h"

class UIUserDataHeader;

class UIAvatarSelectPanel : public engine::Component {
public:
    static void Show(UIUserDataHeader* owner);
    static void Hide();
    static bool IsOpen();
};
