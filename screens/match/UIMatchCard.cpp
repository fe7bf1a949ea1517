#include "screens/match/UIMatchCard.h"

#include "app/PlayerData.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationItemData.h"
#include "customization/equipment/OpponentCustomizationDataManager.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "customization/figure/CharacterCustomizationModelSO.h"
#include "engine/text/TextTags.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "match/clock/TurnManager.h"
#include "net/ServerConnection.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"

DESCRIBE(UIMatchCard) {
    FIELDS(tfName, tfLevel, star, avatarImage, officialKitLogo);
}

// The crest of the official kit that a side's striker wears, or nullptr.
static UIMatchCard::Picture OfficialKitLogo(const SideCustomization* side) {
    if (!side || !side->HasOfficialKit(CharacterFilterFlag::Striker)) return nullptr;
    const std::vector<int> worn = side->GetOfficialKitEquippedItems(CharacterFilterFlag::Striker);
    const auto* item =
        worn.empty() ? nullptr : CharacterCustomizationManager::Get()->GetCustomizationItem(worn.front());
    return item && item->model ? item->model->officialKitSprite : nullptr;
}

void UIMatchCard::ShowNobody() {
    tfName->SetText("---");
    tfLevel->SetText("-");
    SetAvatar(nullptr);
    SetKitLogo(nullptr);
}

void UIMatchCard::ShowPlayer() {
    const PlayerData& player = *PlayerData::Instance();
    ShowNobody();
    if (player.avatarReceived) SetAvatar(player.userData.avatar);
    if (!player.dataPlayerReady) return;
    tfName->SetText(player.GetLocalPlayerMatchLabel());
    SetLevel(player.userData.Level());
    SetKitLogo(OfficialKitLogo(PlayerCustomizationDataManager::Get()));
}

// Names end in "_" and a number, which isn't shown; guests' names are shown whole.
void UIMatchCard::ShowOpponent(const std::string& name, int level) {
    const size_t cut = name.starts_with(ServerConnection::Instance()->guestPrefix) ? 0 : name.rfind('_');
    tfName->SetText(engine::NeutraliseTags(cut == 0 ? name : name.substr(0, cut)));
    SetLevel(level);
    SetupOpponentKitLogo();
}

void UIMatchCard::ShowLastOpponent() {
    const TurnManager& turns = *TurnManager::Instance();
    ShowOpponent(turns.opponentName, turns.visibleOpponentLevel);
    SetAvatar(turns.opponentAvatarSprite);
}

void UIMatchCard::SetLevel(int level) {
    ShowNumber(tfLevel, level);
}

void UIMatchCard::SetAvatar(const Picture& picture) {
    avatarImage->SetSprite(UIData::AvatarOrDefault(picture));
}

void UIMatchCard::SetupOpponentKitLogo() {
    SetKitLogo(OfficialKitLogo(OpponentCustomizationDataManager::Get()));
}

void UIMatchCard::SetKitLogo(const Picture& logo) {
    officialKitLogo->SetSprite(logo);
    Show(officialKitLogo->Owner().Parent(), logo != nullptr);
}
