#pragma once
#include "engine/scene/Component.h"

class TimedBag;

// The place of a timed bag on the main page.
class UITimedBagItem : public engine::Component {
public:
    void Setup(const std::shared_ptr<TimedBag>& bag, bool changingLanguage);
};
