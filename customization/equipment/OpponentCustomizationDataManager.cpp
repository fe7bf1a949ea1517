#include "customization/equipment/OpponentCustomizationDataManager.h"

#include "app/opponent/OtherUserDataStorage.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "customization/equipment/SlotToCharactersAssociator.h"
#include "economy/balls/BallsCustomizationDataManager.h"

DESCRIBE(OpponentCustomizationDataManager, SideCustomization) {
    FIELDS(outOfViewTrans);
    type.Needs<PlayerCustomizationDataHolder>();
}

static constexpr float kPreloadDelay = 1;  // seconds

void OpponentCustomizationDataManager::OnCreate() {
    using Self = OpponentCustomizationDataManager;
    for (CharacterCustomizationHandler* figure : Figures())
        figure->OnInitializationFinished.Add(this, &Self::CustomizationHandler_OnInitializationFinished);
    ApplyData();
    Holder().OnNewOpponentDataReceivedFromServer.Add(this, &Self::ApplyData);
}

bool OpponentCustomizationDataManager::IsSlotActive(int slotId) const {
    return Holder().IsSlotActiveForOpponent(slotId);
}

void OpponentCustomizationDataManager::ApplyData() {
    if (!Holder().OpponentDataReady()) return;
    const std::vector<int>* ball = Holder().GetOpponentDataList(ActiveSlotOf(nullptr));
    auto* balls = BallsCustomizationDataManager::Get();
    if (balls && ball && !ball->empty()) balls->EquipOpponentBall(ball->front());
    for (CharacterCustomizationHandler* figure : Figures())
        if (figure->IsInitialized()) DressFigure(*figure);
}

void OpponentCustomizationDataManager::CustomizationHandler_OnInitializationFinished(
    CharacterCustomizationHandler* figure) {
    figure->EnableTempFallbacks = false;
    if (Holder().OpponentDataReady()) DressFigure(*figure);
}

void OpponentCustomizationDataManager::DressFigure(CharacterCustomizationHandler& figure) {
    const int slot = ActiveSlotOf(&figure);
    if (slot < 0) return;
    figure.SetCharacter(MyCharacters->GetCharacterForSlotId(slot));
    // Without items from the opponent, an empty list makes the figure wear the types' fallbacks; else it would be
    // invisible.
    const std::vector<int> nothing;
    const std::vector<int>* items = Holder().GetOpponentDataList(slot);
    std::vector<std::string>* writing = Holder().GetOpponentWritingList(slot);
    const OtherUserDataStorage* opponent = OtherUserDataStorage::Get();
    const std::string name = opponent ? opponent->GetOpponentDisplayName() : "";
    if (!name.empty() && writing && !writing->empty() && CharacterCustomizationManager::IsDefaultName(writing->front()))
        writing->front() = name;
    Dress(figure, items ? items : &nothing, writing);
}

void OpponentCustomizationDataManager::Equip(int slotId, int equipId) {
    if (!IsSlotActive(slotId)) return;
    if (CharacterCustomizationHandler* figure = GetCustomizationHandlerForSlot(slotId)) {
        if (figure->Equip(equipId)) Holder().SetOpponentDataList(slotId, figure->GetEquippedItems());
    } else if (auto* balls = BallsCustomizationDataManager::Get(); balls && balls->EquipOpponentBall(equipId)) {
        Holder().SetOpponentDataList(slotId, {equipId});
    }
}

void OpponentCustomizationDataManager::UnequipAll() {
    for (CharacterCustomizationHandler* figure : Figures()) figure->UnequipAll(true, true);
}

void OpponentCustomizationDataManager::PreloadCustomizationDefaults() {
    if (!preloading_.IsRunning()) preloading_ = StartRoutine(PreloadDefaults());
}

engine::Routine OpponentCustomizationDataManager::PreloadDefaults() {
    co_await engine::Seconds(kPreloadDelay);
    for (CharacterCustomizationHandler* figure : Figures()) {
        if (!figure->GetEquippedItems().empty()) continue;  // dressed for an opponent meanwhile: don't move it
        if (outOfViewTrans) figure->Owner().SetPosition(outOfViewTrans->Position());
        figure->Owner().SetActive(true);
        figure->PreloadDefaultItems();
    }
}
