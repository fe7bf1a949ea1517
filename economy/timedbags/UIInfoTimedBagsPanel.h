#pragma once
// What a timed bag may give, and the ways to open it.
#include "engine/scene/Component.h"

class UIInfoTimedBagsPanel : public engine::Component {
public:
    void OnClosePanel();
    void TimedBagAdSuccess();  // the video that opens it was watched
};
