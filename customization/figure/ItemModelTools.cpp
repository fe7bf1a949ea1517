#include "customization/figure/ItemModelTools.h"

#include "engine/draw/Material.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Type.h"

DESCRIBE(ItemModelGenerator) {
    FIELDS(templateModel, nameCharsToBeReplaced, nameCharsToUse, nameCharsToUseFromTextureNames, textureToBeReplaced,
           texturesToUse, guiSpriteToSet);
}
DESCRIBE_RECORD(ItemModelModifier::MaterialByCharacterDefinition) {
    FIELDS(characterToSet, materialToAdd);
}
DESCRIBE(ItemModelModifier) {
    FIELDS(MaterialsByCharacters, sourceTexture, destinationTexture, destinationMaterial);
}
