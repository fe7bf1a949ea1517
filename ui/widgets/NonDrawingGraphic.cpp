#include "ui/widgets/NonDrawingGraphic.h"

#include "engine/scene/Type.h"

DESCRIBE(NonDrawingGraphic, engine::Graphic) {}
