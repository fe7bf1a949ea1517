#pragma once
// The look of an item: which objects of a figure it shows and hides, which materials it changes, and what it paints
// onto them. It is on an object that is named as the item's tag; the built-in ones are rows of
// content/figures/wardrobe.table.
#include <memory>
#include <string>
#include <vector>

#include "customization/figure/painting/TextRendering.h"
#include "customization/types.h"
#include "engine/scene/Component.h"
#include "stage/weather/MaterialParam.h"

namespace engine {
class RenderTexture;
class Sprite;
}  // namespace engine

// The records' Clone is for authoring tools: a copy is for all characters and for the first material slot.
class CharacterCustomizationModelSO : public engine::Component {
public:
    using EquipmentUICategories = ::EquipmentUICategories;
    using EquipmentUIGroups = ::EquipmentUIGroups;
    using Picture = std::shared_ptr<const engine::Sprite>;

    // An object that is shown while others are.
    struct GameObjectsRelation {
        enum class ConditionRelation { Single, And, Or };
        ConditionRelation conditionRelation = ConditionRelation::Single;
        std::string conditionName;                // for Single
        std::vector<std::string> conditionNames;  // for And and Or
        std::string GOName;

        GameObjectsRelation Clone() const { return *this; }
    };

    struct ShaderTextureDefinition {
        std::string textureName;
        std::shared_ptr<engine::Texture> texture;
    };

    // A change of one material slot. `applyOnCharacters` limits only the replacement of the material; textures and
    // colours are set on all characters.
    struct Appearance {
        CharacterFilterFlag applyOnCharacters = CharacterFilterFlag::All;
        int materialIdx = 0;
        std::shared_ptr<engine::Material> material;
        std::shared_ptr<engine::Texture> mainTexture;
        std::vector<ShaderTextureDefinition> otherTextures;
        bool setTint = true;
        engine::Color tint, specular;
        bool weatherAffected = false, customWeatherData = false;
        std::string defaultWeatherVariationsCategory;
        std::vector<MaterialVariation> customWeatherVariations;

        Appearance Clone() const;
    };

    // A picture, a text or both, painted into textures of the figure.
    struct BlitRule {
        struct BlitInstance {
            std::string goName;
            int destMaterialIdx = 0;
            std::string destMaterialTextureName;
            bool useSpecificDestRect = false;
            engine::Rect instanceSpecificBlitRect;

            bool IsSameTarget(const BlitInstance& other) const;
            BlitInstance Clone() const { return *this; }
        };
        enum class ParameterType { Color, Float, Int, Texture };
        struct CustomParameter {
            std::string name;
            ParameterType type = ParameterType::Color;
            engine::Color myColor;
            float myFloat = 0;
            int myInt = 0;
            std::shared_ptr<engine::Texture> myTexture;

            CustomParameter Clone() const { return *this; }
        };

        std::vector<BlitInstance> blitInstances;
        CharacterFilterFlag applicableForCharacters = CharacterFilterFlag::All;
        bool attachToPosition = false;  // paints at the anchors with the tag below, not on `blitInstances`
        std::string positionAnchorRuleTag;
        engine::Vector2 positionAnchorPivot;
        std::shared_ptr<engine::Material> blitMaterial;
        std::shared_ptr<engine::Texture> blitTexture;
        bool customRects = false;
        engine::Rect destRect{0, 0, 1, 1}, sourceRect{0, 0, 1, 1};
        std::vector<CustomParameter> customParameters;
        engine::Color tint, specular;
        int blitPriority = 0;  // the lowest is painted first; 0 or less clears the texture before painting
        int ruleGroupId = 0;
        int renderTextureMinSquare = 0;
        int renderTextureGeneratorGroupId = 0;
        bool writeText = false;
        int writeInstanceRef = 0;  // 0 is the name, 1 the number
        TextRenderPosition textPosition;
        TextRenderDefinition textDefinition;
        int tabIdInInspector = 0;

        BlitRule Clone() const;
    };

    // A position on the item where blit rules of other items can paint.
    struct PositionAnchorRule {
        std::string ruleTag;
        BlitRule::BlitInstance blitInstance;
        engine::Vector2 blitRectCenter;
        float blitRectScaleFactor = 1;

        PositionAnchorRule Clone() const { return *this; }
    };

    // One of several sets of objects. The first is used, unless items or types listed in another are worn; then the set
    // with the most of them.
    struct GOAlternatives {
        std::vector<std::string> GONames;
        CharacterFilterFlag availableForCharacters = CharacterFilterFlag::All;
        std::vector<std::string> equippedItems, equippedTypes;  // tags

        GOAlternatives Clone() const;
    };

    struct RelatedModelSpecs {
        std::string RelatedGOName;
        CharacterFilterFlag applyOnCharacters = CharacterFilterFlag::All;
        std::vector<Appearance> AppearancesList;

        RelatedModelSpecs Clone() const;
    };

    std::string GOName;
    std::vector<GameObjectsRelation> alternativeGOs;
    std::vector<Appearance> AppearancesList;  // of its object and the alternatives
    std::vector<BlitRule> BlitRulesList;
    std::vector<PositionAnchorRule> PositionAnchorRulesList;  // ignored if BlitRulesList is empty
    std::vector<RelatedModelSpecs> RelatedModelSpecsList;
    std::vector<GOAlternatives> neededObjects, excludedObjects;
    std::vector<std::string> runtimeMaterialSharingGOs;
    std::vector<std::string> unequipWhenManuallyEquipped;  // tags of items
    bool unavailableIfOfficialKitEquipped = false;         // these two are for authors; the game uses the item's
    std::string officialKitTag;
    Picture officialKitSprite;  // the club's crest

    // ==== Its icon: EquipIcon(), or with `blitIcon` one that is composed. The overlay lies over both.

    Picture equipIcon;     // a drawn one
    std::string iconView;  // else IconStudio takes a picture of the item, in that view
    Picture EquipIcon() const;
    bool HasIcon() const;  // without making it

    bool blitIcon = false;
    std::shared_ptr<engine::Texture> EquipIconTexture, EquipIconMask;
    std::shared_ptr<engine::Material> EquipIconBlitMaterial;
    engine::Color EquipIconBlitTint01, EquipIconBlitTint02, EquipIconBlitTint03;
    std::shared_ptr<engine::RenderTexture> GenerateRenderTextureForIcon() const;
    bool BlitIconOnRenderTexture(engine::RenderTexture* renderTexture) const;

    Picture EquipIconTint;  // the overlay
    engine::Color EquipIconTintColor;
    bool useIconTintSize = false, useIconTintColor = false;
};

// Belongs to the look of the same name: objects that are shown only while the item is worn.
class CharacterCustomizationModelExtra1SO : public engine::Component {
public:
    std::vector<std::string> temporaryObjects;
};
