#pragma once
// What one slot holds, as lists and as the texts that are stored and sent. Setting one form updates the other.
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "customization/types.h"

// Items, "1,105,600", and fallbacks, "4>601,6>800". Pieces that are no numbers are left out of the lists.
struct CustomizationDataFormats {
    CustomizationDataFormats() = default;
    explicit CustomizationDataFormats(int slot, std::string_view text = {});  // a slot below 1 stays empty
    CustomizationDataFormats(int slot, std::vector<int> items);

    int slotId = -1;
    std::string csv;
    std::vector<int> list;
    CustomizationFallbacks fallbackList;
    std::string fallbackCsv;

    void SetData(std::string_view text);
    void SetData(std::vector<int> items);
    void SetData(int pos, int data);  // appends beyond the end
    void SetFallback(std::string_view text);
    void SetFallback(CustomizationFallbacks fallbacks);
    std::string ToString() const;

    static std::vector<int> ConvertCsv(std::string_view text);
    static std::string ConvertList(const std::vector<int>& items);
    static CustomizationFallbacks ConvertTupleCsv(std::string_view text);
    static std::string ConvertTupleList(const CustomizationFallbacks& fallbacks);
};

// Name and number, "Shirin,10". Entries lose commas and double quotes, which would end them early.
struct WritingDataFormats {
    WritingDataFormats() = default;
    explicit WritingDataFormats(int slot);
    WritingDataFormats(int slot, std::string_view text);
    WritingDataFormats(int slot, std::vector<std::string> entries);

    int slotId = -1;
    std::string csv;
    std::vector<std::string> list;

    void SetData(std::string_view text);
    void SetData(std::vector<std::string> entries);
    void SetData(int pos, std::string data);

    static std::vector<std::string> ConvertCsv(std::string_view text);
    static std::string ConvertList(const std::vector<std::string>& entries);
};

// A text for each slot, as they are stored: 1::"5000";2::"1,105";
using SlotTexts = std::vector<std::pair<int, std::string>>;
SlotTexts ReadSlotTexts(std::string_view stored);  // skips what is damaged
std::string WriteSlotTexts(const SlotTexts& texts);
