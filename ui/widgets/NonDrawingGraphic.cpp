#include "ui/widgets/NonDrawingGraphic.h"

#include "engine/scene/Type.h"

static const auto type = engine::Describe<NonDrawingGraphic, engine::Graphic>("NonDrawingGraphic");
