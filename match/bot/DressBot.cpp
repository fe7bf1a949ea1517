#include "match/bot/DressBot.h"

#include "app/opponent/BotProfileCreator.h"
#include "app/settings/GameSettings.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/equipment/OpponentCustomizationDataManager.h"
#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "customization/equipment/SlotToCharactersAssociator.h"
#include "economy/balls/BallsManager.h"
#include "engine/base/Text.h"
#include "match/Vazizo.h"
#include "protocol/customization_info.h"
#include "protocol/player_customization.h"

void DressBot(AISkillLevel skillLevel, bool plainBall) {
    PlayerCustomizationDataHolder* holder = PlayerCustomizationDataHolder::Get();
    const CharacterCustomizationManager* catalogue = CharacterCustomizationManager::Get();
    const OpponentCustomizationDataManager* opponent = OpponentCustomizationDataManager::Get();
    if (!holder || !catalogue || !opponent) return;
    const int level = BotProfileCreator::GetRandomBotLevel(1);
    const CustomizationBotConfiguration* taste =
        catalogue->FindBotConfiguration(GameSettings::BotCharacterFilter(), level);

    vazizo::player_customization outfit;
    auto wear = [&](int slot, std::string items) {
        auto& info = outfit.equipped_items.emplace_back();
        info.slot_id = slot;
        info.equipped_items = std::move(items);
    };
    const int ball =
        plainBall || !taste ? Vazizo::kDefaultBallId : BallsManager::Get()->ChooseBallForBot(level, *taste, skillLevel);
    wear(PlayerCustomizationDataHolder::kBallSlot, std::to_string(ball));
    for (int slot = 2; slot <= 5; ++slot)
        wear(slot, catalogue->GenerateRandomEquipmentSetCSV(opponent->MyCharacters->GetCharacterForSlotId(slot), level,
                                                            false));

    std::string slots;
    for (int slot : holder->GetActiveSlotsForPlayer()) slots += engine::Str(slots.empty() ? "" : ",", slot);
    holder->ReadOpponentDataFromServer(slots, &outfit, nullptr);
}
