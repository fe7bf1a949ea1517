#include "stage/helpers/MeshColor.h"

#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Type.h"

DESCRIBE(MeshColor) {
    type.Needs<engine::MeshRenderer>();
    FIELDS(colorPropertyKeywordName, color);
}

void MeshColor::OnFrame() {
    Get<engine::MeshRenderer>()->properties.Set(colorPropertyKeywordName, color);
}
