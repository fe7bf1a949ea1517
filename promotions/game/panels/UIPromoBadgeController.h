#pragma once
#include "engine/scene/Component.h"

// Says how many promotions there are.
class UIPromoBadgeController : public engine::Component {};
