#include "gallery/GalleryWardrobe.h"

#include <cmath>

#include "config/ConfigurationManager.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/equipment/SlotFormats.h"
#include "customization/figure/CharacterCustomizationModelSO.h"
#include "customization/figure/painting/TextToTexture.h"
#include "economy/balls/BallCustomizationModelSO.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"

using engine::SceneObject;

DESCRIBE(GalleryWardrobe) {
    FIELDS(camera, sheet, lettering);
    METHODS(IsReady, ShowItems, ShowBots, ShowIcons, Play, Turn, Write);
}

static constexpr engine::Vector2 kFigureCell{1.15f, 2.05f};  // metres
static constexpr float kFigureMiddle = 0.95f;
static constexpr int kBotsOnSheet = 20;

void GalleryWardrobe::OnFrame() {
    ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (!IsReady() && configuration->dataReady) configuration->InitializeCharacterCustomizationManager();
}

bool GalleryWardrobe::IsReady() const {
    return CharacterCustomizationManager::Get()->IsBuilt();
}

// Empties the sheet, and sets the camera so that it sees `count` cells.
void GalleryWardrobe::Arrange(int count, engine::Vector2 cell) {
    while (SceneObject* shown = sheet->Child(0)) shown->DestroyNow();
    cell_ = cell;
    auto heightFor = [&](int columns) {
        const float rows = std::ceil(static_cast<float>(count) / static_cast<float>(columns));
        return std::max(rows * cell.y, static_cast<float>(columns + 1) * cell.x / camera->Aspect());
    };
    columns_ = 1;
    for (int columns = 2; columns <= count; ++columns)
        if (heightFor(columns) < heightFor(columns_)) columns_ = columns;
    const float half = heightFor(columns_) / 2;
    camera->orthographicSize = half;
    camera->Owner().SetLocalPosition({-static_cast<float>(columns_) * cell.x / 2, -half, 10});
}

SceneObject& GalleryWardrobe::PutInCell(SceneObject& object, float middleHeight) {
    const auto [row, column] = std::div(object.SiblingIndex(), columns_);
    object.SetLocalPosition({-(static_cast<float>(column) + 0.5f) * cell_.x,
                             -(static_cast<float>(row) + 0.5f) * cell_.y - middleHeight, 0});
    return object;
}

CharacterCustomizationHandler& GalleryWardrobe::AddFigure(CharacterFilterFlag kind, float middleHeight) {
    SceneObject& figure = PutInCell(*engine::World::Clone("gallery/Model", sheet), middleHeight);
    auto& handler = *figure.Get<CharacterCustomizationHandler>();
    handler.textToTextureUtility = lettering;
    handler.SetCharacter(kind);
    return handler;
}

void GalleryWardrobe::ShowItems(const std::string& what) {
    const auto& catalogue = *CharacterCustomizationManager::Get();
    const std::vector<std::string> words = engine::Split(what, ' ');
    CharacterFilterFlag kind = CharacterFilterFlag::ManStriker;
    engine::ParseEnum(words[0], kind);
    std::vector<int> outfit{Overlap(kind, CharacterFilterFlag::Male) ? 105 : 235};
    CustomizationItems items;
    for (size_t i = 1; i < words.size(); ++i) {
        if (int id; engine::Parse(words[i], id)) {
            outfit.push_back(id);
        } else if (EquipmentUIGroups group; engine::ParseEnum(words[i], group)) {
            const CustomizationItems more = catalogue.GetFilteredItems(kind, group, false, false, false);
            items.insert(items.end(), more.begin(), more.end());
        }
    }
    if (items.empty()) items = catalogue.GetFilteredItems(kind, false, false);

    Arrange(static_cast<int>(items.size()), kFigureCell);
    for (const CustomizationItemData* item : items) {
        CharacterCustomizationHandler& figure = AddFigure(kind, kFigureMiddle);
        figure.SetEquippedItems(outfit);
        figure.Equip(item);
    }
}

void GalleryWardrobe::ShowBots(int level) {
    using enum CharacterFilterFlag;
    constexpr CharacterFilterFlag kinds[] = {ManStriker, WomanStriker, ManStriker, ManGoalkeeper, WomanGoalkeeper};
    Arrange(kBotsOnSheet, kFigureCell);
    for (int i = 0; i < kBotsOnSheet; ++i)
        AddFigure(kinds[i % std::size(kinds)], kFigureMiddle).RandomEquip(level, false);
}

void GalleryWardrobe::ShowIcons() {
    const auto& catalogue = *CharacterCustomizationManager::Get();
    std::vector<std::shared_ptr<const engine::Sprite>> icons;
    for (const CustomizationItemData* item : catalogue.GetFilteredItems(CharacterFilterFlag::All, false, false))
        icons.push_back(item->model->EquipIcon());
    for (const auto& [tag, ball] : catalogue.GetAllBallsByTag()) icons.push_back(ball->EquipIcon());

    Arrange(static_cast<int>(icons.size()), {1, 1});
    for (const auto& icon : icons)
        PutInCell(*engine::World::Clone("gallery/Icon", sheet), 0).Get<engine::SpriteRenderer>()->sprite = icon;
}

void GalleryWardrobe::Play(const std::string& stateAndShare) {
    const std::vector<std::string> words = engine::Split(stateAndShare, ' ');
    float share = 0;
    if (words.size() > 1) engine::Parse(words[1], share);
    for (engine::Animator* animator : sheet->GetAllBelow<engine::Animator>()) {
        animator->Play(words[0], 0, share);
        animator->Advance(0);
        animator->SetSpeed(0);
    }
}

void GalleryWardrobe::Turn(float degrees) {
    for (SceneObject* figure : sheet->Children()) figure->SetLocalAngles({0, degrees, 0});
}

void GalleryWardrobe::Write(const std::string& nameAndNumber) {
    for (auto* figure : sheet->GetAllBelow<CharacterCustomizationHandler>())
        figure->SetWriteInstances(WritingDataFormats::ConvertCsv(nameAndNumber));
}
