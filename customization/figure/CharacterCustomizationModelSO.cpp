#include "customization/figure/CharacterCustomizationModelSO.h"

#include "customization/figure/painting/IconStudio.h"
#include "customization/figure/painting/TextureBlitter.h"
#include "engine/draw/Material.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/Sprite.h"

using ItemLook = CharacterCustomizationModelSO;

template <>
struct engine::EnumNames<ItemLook::GameObjectsRelation::ConditionRelation> {
    using Relation = ItemLook::GameObjectsRelation::ConditionRelation;
    static constexpr EnumName<Relation> names[] = {
        {"Single", Relation::Single}, {"And", Relation::And}, {"Or", Relation::Or}};
};
template <>
struct engine::EnumNames<ItemLook::BlitRule::ParameterType> {
    using Kind = ItemLook::BlitRule::ParameterType;
    static constexpr EnumName<Kind> names[] = {
        {"Color", Kind::Color}, {"Float", Kind::Float}, {"Int", Kind::Int}, {"Texture", Kind::Texture}};
};

DESCRIBE_RECORD(ItemLook::GameObjectsRelation) {
    FIELDS(conditionRelation, conditionName, conditionNames, GOName);
}
DESCRIBE_RECORD(ItemLook::ShaderTextureDefinition) {
    FIELDS(textureName, texture);
}
DESCRIBE_RECORD(ItemLook::Appearance) {
    FIELDS(applyOnCharacters, materialIdx, material, mainTexture, otherTextures, setTint, tint, specular,
           weatherAffected, customWeatherData, defaultWeatherVariationsCategory, customWeatherVariations);
}
DESCRIBE_RECORD(ItemLook::BlitRule::BlitInstance) {
    FIELDS(goName, destMaterialIdx, destMaterialTextureName, useSpecificDestRect, instanceSpecificBlitRect);
}
DESCRIBE_RECORD(ItemLook::BlitRule::CustomParameter) {
    FIELDS(name, type, myColor, myFloat, myInt, myTexture);
}
DESCRIBE_RECORD(ItemLook::BlitRule) {
    FIELDS(blitInstances, applicableForCharacters, attachToPosition, positionAnchorRuleTag, positionAnchorPivot,
           blitMaterial, blitTexture, customRects, destRect, sourceRect, customParameters, tint, specular, blitPriority,
           ruleGroupId, renderTextureMinSquare, renderTextureGeneratorGroupId, writeText, writeInstanceRef,
           textPosition, textDefinition, tabIdInInspector);
}
DESCRIBE_RECORD(ItemLook::PositionAnchorRule) {
    FIELDS(ruleTag, blitInstance, blitRectCenter, blitRectScaleFactor);
}
DESCRIBE_RECORD(ItemLook::GOAlternatives) {
    FIELDS(GONames, availableForCharacters, equippedItems, equippedTypes);
}
DESCRIBE_RECORD(ItemLook::RelatedModelSpecs) {
    FIELDS(RelatedGOName, applyOnCharacters, AppearancesList);
}
DESCRIBE(CharacterCustomizationModelSO) {
    FIELDS(GOName, alternativeGOs, AppearancesList, BlitRulesList, PositionAnchorRulesList, RelatedModelSpecsList,
           neededObjects, excludedObjects, runtimeMaterialSharingGOs, unequipWhenManuallyEquipped,
           unavailableIfOfficialKitEquipped, officialKitTag, officialKitSprite, equipIcon, iconView, blitIcon,
           EquipIconTexture, EquipIconMask, EquipIconBlitMaterial, EquipIconBlitTint01, EquipIconBlitTint02,
           EquipIconBlitTint03, EquipIconTint, EquipIconTintColor, useIconTintSize, useIconTintColor);
}
DESCRIBE(CharacterCustomizationModelExtra1SO) {
    FIELDS(temporaryObjects);
}

// --- Icons

ItemLook::Picture ItemLook::EquipIcon() const {
    IconStudio* studio = equipIcon || iconView.empty() ? nullptr : IconStudio::Get();
    return studio ? studio->IconOf(*this) : equipIcon;
}

bool ItemLook::HasIcon() const {
    return blitIcon ? EquipIconTexture != nullptr : equipIcon || !iconView.empty();
}

std::shared_ptr<engine::RenderTexture> ItemLook::GenerateRenderTextureForIcon() const {
    if (!blitIcon || !EquipIconTexture) return nullptr;
    return std::make_shared<engine::RenderTexture>(EquipIconTexture->Width(), EquipIconTexture->Height());
}

bool ItemLook::BlitIconOnRenderTexture(engine::RenderTexture* renderTexture) const {
    if (!blitIcon || !EquipIconTexture || !EquipIconMask || !EquipIconBlitMaterial || !renderTexture) return false;
    if (renderTexture->Width() != EquipIconTexture->Width() || renderTexture->Height() != EquipIconTexture->Height())
        return false;
    EquipIconBlitMaterial->Set("_Texture", EquipIconTexture);
    EquipIconBlitMaterial->Set("_ChannelMask", EquipIconMask);
    EquipIconBlitMaterial->Set("_Tint1", EquipIconBlitTint01);
    EquipIconBlitMaterial->Set("_Tint2", EquipIconBlitTint02);
    EquipIconBlitMaterial->Set("_Tint3", EquipIconBlitTint03);
    TextureBlitter::Blit(renderTexture, EquipIconTexture, EquipIconBlitMaterial.get(), true);
    return true;
}

// --- Nested records

bool ItemLook::BlitRule::BlitInstance::IsSameTarget(const BlitInstance& other) const {
    return goName == other.goName && destMaterialIdx == other.destMaterialIdx &&
           destMaterialTextureName == other.destMaterialTextureName;
}

ItemLook::Appearance ItemLook::Appearance::Clone() const {
    Appearance copy = *this;
    copy.applyOnCharacters = CharacterFilterFlag::All;
    copy.materialIdx = 0;
    return copy;
}

ItemLook::BlitRule ItemLook::BlitRule::Clone() const {
    BlitRule copy = *this;
    copy.applicableForCharacters = CharacterFilterFlag::All;
    copy.tabIdInInspector = 0;
    return copy;
}

ItemLook::GOAlternatives ItemLook::GOAlternatives::Clone() const {
    GOAlternatives copy = *this;
    copy.availableForCharacters = CharacterFilterFlag::All;
    return copy;
}

ItemLook::RelatedModelSpecs ItemLook::RelatedModelSpecs::Clone() const {
    RelatedModelSpecs copy{.RelatedGOName = RelatedGOName};
    for (const Appearance& appearance : AppearancesList) copy.AppearancesList.push_back(appearance.Clone());
    return copy;
}
