#pragma once
// Tells that the career is open.
#include "engine/scene/Component.h"

class UICareerUnlockedPopup : public engine::Component {
public:
    void OnShowForCareer();
};
