#pragma once
// The cups of one cup type. They come in the type's content package.
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Ref.h"
#include "events/types.h"

class Cup3D;
class CupSprite;

struct SpecialEventCupSO {
    std::string CupType;
    std::vector<engine::Ref<Cup3D>> cupTemplates;
    engine::Ref<CupSprite> cupSpriteTemplate;
    engine::Vector3 tokensStartPosition, tokensStartDirection;  // of the rewards that fly out of the cup

    Cup3D* GetCupTemplateByCupType(SpecialEventCup cupType) const;  // or nullptr
};
