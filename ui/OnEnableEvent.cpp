#include "ui/OnEnableEvent.h"

#include "engine/scene/Type.h"

DESCRIBE(OnEnableEvent) {}
