// A widget of the menus that stays unseen until the tutorial brings it in.
#pragma once
#include "engine/scene/Component.h"
#include "progression/tutorial/ITutorialAffectedItem.h"

class TutorialInvisibleItem : public engine::Component, public ITutorialAffectedItem {};
