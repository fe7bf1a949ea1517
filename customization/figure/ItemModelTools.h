#pragma once
// Notes that authors leave on objects for their tools. The game does nothing with them.
#include <memory>
#include <string>
#include <vector>

#include "customization/figure/CharacterCustomizationModelSO.h"

// Looks that differ from one only by name and picture.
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

// A change to looks that exist.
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
