#include "customization/equipment/PlayerCustomizationDataHolder.h"

#include "app/PlayerData.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "customization/equipment/SlotToCharactersAssociator.h"
#include "customization/Lists.h"
#include "engine/storage/Settings.h"
#include "net/ServerConnection.h"
#include "protocol/customization_info.h"
#include "protocol/equipment_update.h"
#include "protocol/player_customization.h"
#include "protocol/session_state.h"

DESCRIBE(PlayerCustomizationDataHolder) {
    METHODS(ReadPlayerDataFromPrefs);
}

namespace {

constexpr const char* kStoredSlots = "pp_pcdh_slots";
constexpr const char* kStoredEquipment = "pp_pcdh_equipment";
constexpr const char* kStoredFallbacks = "pp_pcdh_fallback";
constexpr const char* kStoredWriting = "pp_pcdh_writing";
constexpr const char* kBuiltInEquipment[] = {  // from slot 1
    "5000", "1,105,600,800,902,1102", "2,105,502,807,903,1105,1400,2000", "7,235,600,800,1102,902",
    "7,237,502,807,1105,903,1400"};

// Every user has his own keys. Before a login, the keys of the last user on this device are used.
std::string StoredKey(std::string_view tag) {
    const PlayerData* player = PlayerData::Instance();
    const bool hasId = player && !player->userData.id.empty();
    return engine::Str(hasId ? player->userData.id : PlayerData::GetPPUserDataId(), "_", tag);
}

std::string StoredText(std::string_view tag) {
    return engine::Settings::Shared().GetText(StoredKey(tag));
}

SlotTexts TextsOf(const std::vector<vazizo::customization_info>& infos) {
    SlotTexts texts;
    for (const vazizo::customization_info& info : infos)
        texts.emplace_back(info.slot_id, info.equipped_items.value_or(""));
    return texts;
}

template <class Format>
engine::OrderedMap<int, Format> RecordsOf(const SlotTexts& texts) {
    engine::OrderedMap<int, Format> records;
    for (const auto& [slot, text] : texts) records.Set(slot, Format(slot, text));
    return records;
}

template <class Records>
auto* RecordOf(Records& records, int slotId) {
    return records ? records->Find(slotId) : nullptr;
}

template <class Records>
auto* ListOf(Records& records, int slotId) {
    auto* record = RecordOf(records, slotId);
    return record ? &record->list : nullptr;
}

template <class Records>
std::optional<std::string> CsvOf(const Records& records, int slotId) {
    const auto* record = RecordOf(records, slotId);
    return record ? std::optional(record->csv) : std::nullopt;
}

template <class Records, class Data>
void ChangeRecord(Records& records, int slotId, Data data) {
    if (auto* record = RecordOf(records, slotId)) record->SetData(std::move(data));
}

template <class Records>
bool FillIn(const Records& records, vazizo::player_customization& message) {
    if (!records) return false;
    message.equipped_items.clear();
    for (const auto& [slot, record] : *records)
        message.equipped_items.push_back({.slot_id = slot, .equipped_items = record.csv});
    return true;
}

void SwitchSlots(std::vector<int>& active, const std::vector<int>& turnOff, const std::vector<int>& turnOn) {
    for (int slot : turnOff)
        if (auto first = std::ranges::find(active, slot); first != active.end()) active.erase(first);
    for (int slot : turnOn) AppendOnce(active, slot);
}

int HighestActive(const std::vector<int>& active, const std::vector<int>& slots) {
    int highest = -1;
    for (int slot : slots)
        if (IsAmong(active, slot)) highest = std::max(highest, slot);
    return highest;
}

// What an empty slot gets: the built-in ball, or a random outfit.
std::string FirstEquipment(int slot) {
    const auto* catalogue = CharacterCustomizationManager::Get();
    const auto* player = PlayerCustomizationDataManager::Get();
    if (slot == PlayerCustomizationDataHolder::kBallSlot || !catalogue || !player)
        return PlayerCustomizationDataHolder::GetBuiltInSlotEquipment(slot).value_or("");
    return catalogue->GenerateRandomEquipmentSetCSV(player->MyCharacters->GetCharacterForSlotId(slot), 0, false);
}

}  // namespace

// --- Reading

void PlayerCustomizationDataHolder::ReadPlayerDataFromServer(const vazizo::session_state& data) {
    SlotTexts equipment = TextsOf(data.equipped_items);
    for (auto& [slot, text] : equipment)
        if (data.is_first_login_ever || text.empty()) text = FirstEquipment(slot);
    player_.activeSlots = CustomizationDataFormats::ConvertCsv(data.equipment_selected_slots);
    player_.data = RecordsOf<CustomizationDataFormats>(equipment);
    ReadStoredFallbacks();
    player_.writing = RecordsOf<WritingDataFormats>(TextsOf(data.back_writing));

    OnNewPlayerDataReceivedFromServer.Invoke(this);
    if (data.is_first_login_ever) SendPlayerDataToServer();
}

void PlayerCustomizationDataHolder::ReadPlayerDataFromPrefs(bool useDefaultsIfNoData) {
    player_.activeSlots = CustomizationDataFormats::ConvertCsv(StoredText(kStoredSlots));
    SlotTexts equipment = ReadSlotTexts(StoredText(kStoredEquipment));
    if (equipment.empty() && useDefaultsIfNoData) {
        player_.activeSlots = {1, 2, 3};
        for (int slot = 1; auto builtIn = GetBuiltInSlotEquipment(slot); ++slot) equipment.emplace_back(slot, *builtIn);
    }
    player_.data = RecordsOf<CustomizationDataFormats>(equipment);
    ReadStoredFallbacks();
    player_.writing = RecordsOf<WritingDataFormats>(ReadSlotTexts(StoredText(kStoredWriting)));
    OnNewPlayerDataRedFromPP.Invoke(this);
}

// Fallbacks are stored only on this device, not by the server.
void PlayerCustomizationDataHolder::ReadStoredFallbacks() {
    for (const auto& [slot, text] : ReadSlotTexts(StoredText(kStoredFallbacks)))
        if (CustomizationDataFormats* record = RecordOf(player_.data, slot)) record->SetFallback(text);
}

void PlayerCustomizationDataHolder::ReadOpponentDataFromServer(std::string_view opponentActiveSlots,
                                                               const vazizo::player_customization* opponentData,
                                                               const vazizo::player_customization* writingData) {
    opponent_.activeSlots = CustomizationDataFormats::ConvertCsv(opponentActiveSlots);
    opponent_.data =
        RecordsOf<CustomizationDataFormats>(opponentData ? TextsOf(opponentData->equipped_items) : SlotTexts());
    opponent_.writing = RecordsOf<WritingDataFormats>(writingData ? TextsOf(writingData->equipped_items) : SlotTexts());
    OnNewOpponentDataReceivedFromServer.Invoke(this);
}

// --- Storing and sending

void PlayerCustomizationDataHolder::SendPlayerDataToServer() {
    if (!PlayerDataReady()) return;
    SlotTexts equipment, fallbacks, writings;
    std::vector<vazizo::equipment_update> updates;
    for (const auto& [slot, record] : *player_.data) {
        equipment.emplace_back(slot, record.csv);
        fallbacks.emplace_back(slot, record.fallbackCsv);
        vazizo::equipment_update& update = updates.emplace_back();
        update.equipped_items_slot = slot;
        update.equipped_items_data = record.csv;
        if (const std::optional<std::string> writing = GetWritingCsv(slot)) {
            writings.emplace_back(slot, *writing);
            update.equipped_backwriting_data = *writing;
        }
    }
    const std::string activeSlots = CustomizationDataFormats::ConvertList(player_.activeSlots);

    engine::Settings& store = engine::Settings::Shared();
    store.SetText(StoredKey(kStoredSlots), activeSlots);
    store.SetText(StoredKey(kStoredEquipment), WriteSlotTexts(equipment));
    store.SetText(StoredKey(kStoredFallbacks), WriteSlotTexts(fallbacks));
    store.SetText(StoredKey(kStoredWriting), WriteSlotTexts(writings));
    store.Save();
    if (ServerConnection* connection = ServerConnection::Instance()) connection->SendAllSlotsData(activeSlots, updates);
}

bool PlayerCustomizationDataHolder::FillInPlayerCustomization(vazizo::player_customization& pc) const {
    return FillIn(player_.data, pc);
}

bool PlayerCustomizationDataHolder::FillInPlayerBackwriting(vazizo::player_customization& pc) const {
    return FillIn(player_.writing, pc);
}

// --- The player's items

std::optional<std::string> PlayerCustomizationDataHolder::GetDataCSV(int slotId) const {
    return CsvOf(player_.data, slotId);
}

const std::vector<int>* PlayerCustomizationDataHolder::GetDataList(int slotId) const {
    return ListOf(player_.data, slotId);
}

const CustomizationFallbacks* PlayerCustomizationDataHolder::GetDataFallbacks(int slotId) const {
    const CustomizationDataFormats* record = RecordOf(player_.data, slotId);
    return record ? &record->fallbackList : nullptr;
}

const std::vector<int>* PlayerCustomizationDataHolder::GetDataListOrDefault(int slotId) {
    const std::vector<int>* list = GetDataList(slotId);
    const std::optional<std::string> builtIn = GetBuiltInSlotEquipment(slotId);
    if ((list && !list->empty()) || !builtIn) return list;
    if (!player_.data) player_.data.emplace();
    SetDataList(slotId, CustomizationDataFormats::ConvertCsv(*builtIn));
    return GetDataList(slotId);
}

std::optional<std::string> PlayerCustomizationDataHolder::GetBuiltInSlotEquipment(int slotId) {
    if (slotId < 1 || slotId > std::ssize(kBuiltInEquipment)) return std::nullopt;
    return kBuiltInEquipment[slotId - 1];
}

void PlayerCustomizationDataHolder::SetDataCSV(int slotId, std::string_view csv) {
    ChangeRecord(player_.data, slotId, csv);
}

void PlayerCustomizationDataHolder::SetDataList(int slotId, std::vector<int> list,
                                                std::optional<CustomizationFallbacks> fallbacks) {
    if (!PlayerDataReady()) return;
    if (CustomizationDataFormats* record = RecordOf(player_.data, slotId))
        record->SetData(std::move(list));
    else
        player_.data->Set(slotId, CustomizationDataFormats(slotId, std::move(list)));
    if (fallbacks) RecordOf(player_.data, slotId)->SetFallback(std::move(*fallbacks));
}

// --- The player's slots

void PlayerCustomizationDataHolder::ChangeActiveSlots(const std::vector<int>& turnOff, const std::vector<int>& turnOn) {
    SwitchSlots(player_.activeSlots, turnOff, turnOn);
}

void PlayerCustomizationDataHolder::SetActiveSlots(std::vector<int> slots) {
    player_.activeSlots.clear();
    ChangeActiveSlots({}, slots);
}

bool PlayerCustomizationDataHolder::IsSlotActiveForPlayer(int slotId) const {
    return IsAmong(player_.activeSlots, slotId);
}

int PlayerCustomizationDataHolder::GetBestFitSlotForPlayer(const std::vector<int>& slots) const {
    return HighestActive(player_.activeSlots, slots);
}

// --- The player's shirt names and numbers

std::vector<std::string>* PlayerCustomizationDataHolder::GetWritingList(int slotId) {
    return ListOf(player_.writing, slotId);
}

std::optional<std::string> PlayerCustomizationDataHolder::GetWritingCsv(int slotId) const {
    return CsvOf(player_.writing, slotId);
}

void PlayerCustomizationDataHolder::EnsureWritingSlot(int slotId) {
    if (slotId < 1 || RecordOf(player_.writing, slotId)) return;
    if (!player_.writing) player_.writing.emplace();
    player_.writing->Set(slotId, WritingDataFormats(slotId, std::vector<std::string>(2)));
}

void PlayerCustomizationDataHolder::SetWritingList(int slotId, std::vector<std::string> list) {
    EnsureWritingSlot(slotId);
    ChangeRecord(player_.writing, slotId, std::move(list));
}

void PlayerCustomizationDataHolder::SetWritingCSV(int slotId, std::string_view csv) {
    ChangeRecord(player_.writing, slotId, csv);
}

// --- The opponent

std::optional<std::string> PlayerCustomizationDataHolder::GetOpponentDataCSV(int slotId) const {
    return CsvOf(opponent_.data, slotId);
}

const std::vector<int>* PlayerCustomizationDataHolder::GetOpponentDataList(int slotId) const {
    return ListOf(opponent_.data, slotId);
}

void PlayerCustomizationDataHolder::SetOpponentDataCSV(int slotId, std::string_view csv) {
    ChangeRecord(opponent_.data, slotId, csv);
}

void PlayerCustomizationDataHolder::SetOpponentDataList(int slotId, std::vector<int> list) {
    ChangeRecord(opponent_.data, slotId, std::move(list));
}

void PlayerCustomizationDataHolder::ChangeActiveSlotsForOpponent(const std::vector<int>& turnOff,
                                                                 const std::vector<int>& turnOn) {
    SwitchSlots(opponent_.activeSlots, turnOff, turnOn);
}

void PlayerCustomizationDataHolder::SetActiveSlotsForOpponent(std::vector<int> slots) {
    opponent_.activeSlots.clear();
    ChangeActiveSlotsForOpponent({}, slots);
}

bool PlayerCustomizationDataHolder::IsSlotActiveForOpponent(int slotId) const {
    return IsAmong(opponent_.activeSlots, slotId);
}

int PlayerCustomizationDataHolder::GetBestFitSlotForOpponent(const std::vector<int>& slots) const {
    return HighestActive(opponent_.activeSlots, slots);
}

std::vector<std::string>* PlayerCustomizationDataHolder::GetOpponentWritingList(int slotId) {
    return ListOf(opponent_.writing, slotId);
}

std::optional<std::string> PlayerCustomizationDataHolder::GetOpponentWritingCsv(int slotId) const {
    return CsvOf(opponent_.writing, slotId);
}

void PlayerCustomizationDataHolder::SetOpponentWritingList(int slotId, std::vector<std::string> list) {
    ChangeRecord(opponent_.writing, slotId, std::move(list));
}

void PlayerCustomizationDataHolder::SetOpponentWritingCSV(int slotId, std::string_view csv) {
    ChangeRecord(opponent_.writing, slotId, csv);
}
