#pragma once
// A catalogue of the test's own, and a figure whose pieces are "A" to "F".
#include <gtest/gtest.h>

#include "customization/catalogue/CharacterCustomizationJsonData.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationBotConfiguration.h"
#include "customization/catalogue/CustomizationItemTypeJsonData.h"
#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/figure/CharacterCustomizationModelSO.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Content.h"
#include "engine/storage/TemporaryData.h"

class SmallCatalogue : public ::testing::Test {
protected:
    using Ids = std::vector<int>;
    using Kind = CharacterFilterFlag;
    using Criteria = CustomizationItemTypeComboCriteria;

    void TearDown() override { EXPECT_EQ(engine::Content::TakeProblems(), std::vector<std::string>()); }

    static engine::SceneObject& Made(const std::string& xml) {
        static int count = 0;
        return *engine::Content::Template(engine::Str("test/", ++count), xml);
    }
    // The look of item `id`: the attributes and the elements of its component.
    static CharacterCustomizationModelSO* Look(int id, const std::string& attributes,
                                               const std::string& elements = {}) {
        return Made(engine::Str("<object name='Item", id, "'><CharacterCustomizationModelSO ", attributes, ">",
                                elements, "</CharacterCustomizationModelSO></object>"))
            .Get<CharacterCustomizationModelSO>();
    }

    CustomizationItemTypeJsonData& Type(int id, Criteria criteria = Criteria::Exclusive, int fallback = -1) {
        auto& type = *types.Set(id, std::make_shared<CustomizationItemTypeJsonData>());
        type = {.id = id, .typeTag = engine::Str("type", id), .comboCriteria = criteria, .unequipFallback = fallback};
        return type;
    }
    CharacterCustomizationJsonData& ItemWithoutLook(int id, int type) {
        auto& item = *items.Set(id, std::make_shared<CharacterCustomizationJsonData>());
        item = {.id = id, .typeId = type, .tag = engine::Str("item", id), .availableForCharacters = Kind::All};
        return item;
    }
    CharacterCustomizationJsonData& Item(int id, int type, const std::string& attributes = {},
                                         const std::string& elements = {}) {
        catalogue.AllCharacterCustomizationModels.emplace_back(Look(id, attributes, elements));
        return ItemWithoutLook(id, type);
    }
    CustomizationBotConfiguration& Rule(int id) {
        auto& rule = *rules.Set(id, std::make_shared<CustomizationBotConfiguration>());
        rule = {.id = id, .characterMask = Kind::All};
        return rule;
    }
    void Build() { catalogue.Initialize(items, types, groups, rules); }

    CharacterCustomizationHandler& Figure(const std::string& more = {}) {
        std::string xml = "<object><CharacterCustomizationHandler ThisCharacter='ManStriker'/>" + more;
        for (char name = 'A'; name <= 'F'; ++name)
            xml += engine::Str("<object name='", name, "' active='false'><MeshRenderer materials='Shirt'/></object>");
        figure = engine::World::Clone(Made(xml + "</object>"));
        return *figure->Get<CharacterCustomizationHandler>();
    }
    engine::Renderer& Piece(const char* name) const { return *figure->FindBelow(name)->Get<engine::Renderer>(); }
    std::string Shown() const {
        std::string names;
        for (const engine::Renderer* piece : figure->GetAllBelow<engine::Renderer>()) names += piece->Owner().Name();
        return names;
    }

    engine::TemporaryData data;
    engine::TestWorld world;
    CharacterCustomizationManager& catalogue = *CharacterCustomizationManager::GetOrCreate();
    ConfigTable<int, CharacterCustomizationJsonData> items;
    ConfigTable<int, CustomizationItemTypeJsonData> types;
    ConfigTable<int, CustomizationItemGroupJsonData> groups;
    ConfigTable<int, CustomizationBotConfiguration> rules;
    engine::SceneObject* figure = nullptr;
};
