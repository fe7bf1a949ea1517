#pragma once
#include "engine/scene/Component.h"

// The place of a timed bag on the main page.
class UITimedBagItem : public engine::Component {};
