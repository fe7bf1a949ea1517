#pragma once
// What the player and his opponent wear, slot by slot. Slot 1 is the ball, 2 and 3 are the male striker and keeper, 4
// and 5 the female ones; the active slots are those in use. For a slot without a record, getters return nothing and
// setters do nothing, unless they say otherwise. Pointers are valid until the next change.
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Manager.h"
#include "customization/equipment/SlotFormats.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/Event.h"
#include "protocol/forward.h"

class PlayerCustomizationDataHolder : public Manager<PlayerCustomizationDataHolder> {
public:
    using CustomizationDataFormats = ::CustomizationDataFormats;
    using WritingDataFormats = ::WritingDataFormats;
    using DataBySlot = engine::OrderedMap<int, CustomizationDataFormats>;
    using WritingBySlot = engine::OrderedMap<int, WritingDataFormats>;
    static constexpr int kBallSlot = 1;

    engine::Event<PlayerCustomizationDataHolder*> OnNewPlayerDataRedFromPP, OnNewPlayerDataReceivedFromServer,
        OnNewOpponentDataReceivedFromServer;

    // ==== Reading, storing and sending

    // Needs the catalogue: empty slots, and at the first login all slots, are dressed at random.
    void ReadPlayerDataFromServer(const vazizo::session_state& data);
    void ReadPlayerDataFromPrefs(bool useDefaultsIfNoData);
    void ReadOpponentDataFromServer(std::string_view opponentActiveSlots,
                                    const vazizo::player_customization* opponentData,  // both may be nullptr
                                    const vazizo::player_customization* writingData);
    bool PlayerDataReady() const { return player_.data.has_value(); }
    bool OpponentDataReady() const { return opponent_.data.has_value(); }

    void SendPlayerDataToServer();  // also stores it on the device
    bool FillInPlayerCustomization(vazizo::player_customization& pc) const;
    bool FillInPlayerBackwriting(vazizo::player_customization& pc) const;

    // ==== The player

    const DataBySlot* GetAllDataBySlot() const { return player_.data ? &*player_.data : nullptr; }
    std::optional<std::string> GetDataCSV(int slotId) const;
    const std::vector<int>* GetDataList(int slotId) const;
    const CustomizationFallbacks* GetDataFallbacks(int slotId) const;
    const std::vector<int>* GetDataListOrDefault(int slotId);  // an empty or missing slot takes the built-in items
    static std::optional<std::string> GetBuiltInSlotEquipment(int slotId);
    void SetDataCSV(int slotId, std::string_view csv);
    // Once PlayerDataReady(), it creates a missing record. Without `fallbacks` the old ones stay.
    void SetDataList(int slotId, std::vector<int> list, std::optional<CustomizationFallbacks> fallbacks = {});

    void ChangeActiveSlots(const std::vector<int>& turnOff, const std::vector<int>& turnOn);
    void SetActiveSlots(std::vector<int> slots);
    const std::vector<int>& GetActiveSlotsForPlayer() const { return player_.activeSlots; }
    bool IsSlotActiveForPlayer(int slotId) const;
    int GetBestFitSlotForPlayer(const std::vector<int>& slots) const;  // the highest active one, or -1

    const WritingBySlot* GetAllWritingBySlot() const { return player_.writing ? &*player_.writing : nullptr; }
    std::vector<std::string>* GetWritingList(int slotId);  // the record's own list; changing it doesn't update the CSV
    std::optional<std::string> GetWritingCsv(int slotId) const;
    void EnsureWritingSlot(int slotId);
    void SetWritingList(int slotId, std::vector<std::string> list);  // creates a missing record
    void SetWritingCSV(int slotId, std::string_view csv);

    // ==== The opponent

    const DataBySlot* GetAllOpponentDataBySlot() const { return opponent_.data ? &*opponent_.data : nullptr; }
    std::optional<std::string> GetOpponentDataCSV(int slotId) const;
    const std::vector<int>* GetOpponentDataList(int slotId) const;
    void SetOpponentDataCSV(int slotId, std::string_view csv);
    void SetOpponentDataList(int slotId, std::vector<int> list);

    void ChangeActiveSlotsForOpponent(const std::vector<int>& turnOff, const std::vector<int>& turnOn);
    void SetActiveSlotsForOpponent(std::vector<int> slots);
    const std::vector<int>& GetActiveSlotsForOpponent() const { return opponent_.activeSlots; }
    bool IsSlotActiveForOpponent(int slotId) const;
    int GetBestFitSlotForOpponent(const std::vector<int>& slots) const;

    const WritingBySlot* GetAllOpponentWritingBySlot() const {
        return opponent_.writing ? &*opponent_.writing : nullptr;
    }
    std::vector<std::string>* GetOpponentWritingList(int slotId);
    std::optional<std::string> GetOpponentWritingCsv(int slotId) const;
    void SetOpponentWritingList(int slotId, std::vector<std::string> list);
    void SetOpponentWritingCSV(int slotId, std::string_view csv);

private:
    struct Side {
        std::vector<int> activeSlots;
        std::optional<DataBySlot> data;  // nullopt before the first read
        std::optional<WritingBySlot> writing;
    };
    void ReadStoredFallbacks();

    Side player_, opponent_;
};
