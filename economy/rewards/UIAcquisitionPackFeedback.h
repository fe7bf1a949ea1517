#pragma once
// Shows what was in a pack. Open it with UIRoot::ShowAcquisitionPackFeedback.
#include <functional>

#include "engine/scene/Component.h"

class UIAcquisitionPackFeedback : public engine::Component {
public:
    std::function<void()> extracallback;  // when it is closed
};
