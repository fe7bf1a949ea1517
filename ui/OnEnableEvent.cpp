#include "ui/OnEnableEvent.h"

#include "engine/scene/Type.h"

static const auto type = engine::Describe<OnEnableEvent>("OnEnableEvent");
