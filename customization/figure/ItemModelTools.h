#pragma once
// Notes that authors leave on objects for their tools. The game does nothing with them.
#include <memory>
#include <string>
#include <vector>

#include "customization/figure/CharacterCustomizationModelSO.h"

// Describes looks that differ from `templateModel` only in name and picture.
class ItemModelGenerator : public engine::Component {
public:
    engine::Ref<CharacterCustomizationModelSO> templateModel;
    std::string nameCharsToBeReplaced;
    std::vector<std::string> nameCharsToUse;
    std::vector<std::shared_ptr<engine::Texture>> nameCharsToUseFromTextureNames;
    std::shared_ptr<engine::Texture> textureToBeReplaced;
    std::vector<std::shared_ptr<engine::Texture>> texturesToUse;
    std::vector<std::shared_ptr<const engine::Sprite>> guiSpriteToSet;
};

// Describes a change to existing looks.
class ItemModelModifier : public engine::Component {
public:
    struct MaterialByCharacterDefinition {
        CharacterFilterFlag characterToSet = CharacterFilterFlag::None;
        std::shared_ptr<engine::Material> materialToAdd;
    };
    std::vector<MaterialByCharacterDefinition> MaterialsByCharacters;
    std::shared_ptr<engine::Texture> sourceTexture, destinationTexture;
    std::shared_ptr<engine::Material> destinationMaterial;
};
