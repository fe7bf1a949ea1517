#include "customization/equipment/SlotFormats.h"

#include <algorithm>

template <class T, class ToText>
static std::string JoinedByCommas(const std::vector<T>& list, ToText toText) {
    std::string text;
    for (size_t i = 0; i < list.size(); ++i) text += (i ? "," : "") + toText(list[i]);
    return text;
}

template <class T>
static std::vector<T> WithEntry(std::vector<T> list, int pos, T entry) {
    if (pos >= std::ssize(list))
        list.push_back(std::move(entry));
    else if (pos >= 0)
        list[pos] = std::move(entry);
    return list;
}

// --- Items

CustomizationDataFormats::CustomizationDataFormats(int slot, std::string_view text) {
    if (slot < 1) return;
    slotId = slot;
    SetData(text);
}

CustomizationDataFormats::CustomizationDataFormats(int slot, std::vector<int> items)
    : CustomizationDataFormats(slot, ConvertList(items)) {}

void CustomizationDataFormats::SetData(std::string_view text) {
    list = ConvertCsv(text);
    csv = std::string(text);
}

void CustomizationDataFormats::SetData(std::vector<int> items) {
    csv = ConvertList(items);
    list = std::move(items);
}

void CustomizationDataFormats::SetData(int pos, int data) {
    SetData(WithEntry(list, pos, data));
}

void CustomizationDataFormats::SetFallback(std::string_view text) {
    fallbackList = ConvertTupleCsv(text);
    fallbackCsv = std::string(text);
}

void CustomizationDataFormats::SetFallback(CustomizationFallbacks fallbacks) {
    fallbackCsv = ConvertTupleList(fallbacks);
    fallbackList = std::move(fallbacks);
}

std::string CustomizationDataFormats::ToString() const {
    return engine::Str(slotId, ": ", csv, "; fb: ", fallbackCsv);
}

std::vector<int> CustomizationDataFormats::ConvertCsv(std::string_view text) {
    std::vector<int> ids;
    for (const std::string& piece : engine::Split(text, ','))
        if (int id; engine::Parse(piece, id)) ids.push_back(id);
    return ids;
}

std::string CustomizationDataFormats::ConvertList(const std::vector<int>& items) {
    return JoinedByCommas(items, [](int id) { return engine::ToText(id); });
}

CustomizationFallbacks CustomizationDataFormats::ConvertTupleCsv(std::string_view text) {
    CustomizationFallbacks fallbacks;
    for (const std::string& piece : engine::Split(text, ',')) {
        const std::vector<std::string> parts = engine::Split(piece, '>');
        if (int type, item; parts.size() > 1 && engine::Parse(parts[0], type) && engine::Parse(parts[1], item))
            fallbacks.push_back({type, item});
    }
    return fallbacks;
}

std::string CustomizationDataFormats::ConvertTupleList(const CustomizationFallbacks& fallbacks) {
    return JoinedByCommas(fallbacks, [](const auto& pair) { return engine::Str(pair.First, ">", pair.Second); });
}

// --- Writing

WritingDataFormats::WritingDataFormats(int slot) : WritingDataFormats(slot, std::vector<std::string>()) {}

WritingDataFormats::WritingDataFormats(int slot, std::string_view text) : WritingDataFormats(slot, ConvertCsv(text)) {}

WritingDataFormats::WritingDataFormats(int slot, std::vector<std::string> entries) {
    if (slot < 1) return;
    slotId = slot;
    SetData(std::move(entries));
}

void WritingDataFormats::SetData(std::string_view text) {
    SetData(ConvertCsv(text));
}

void WritingDataFormats::SetData(std::vector<std::string> entries) {
    for (std::string& entry : entries) std::erase_if(entry, [](char c) { return c == ',' || c == '"'; });
    csv = ConvertList(entries);
    list = std::move(entries);
}

void WritingDataFormats::SetData(int pos, std::string data) {
    SetData(WithEntry(list, pos, std::move(data)));
}

std::vector<std::string> WritingDataFormats::ConvertCsv(std::string_view text) {
    std::vector<std::string> entries;
    for (const std::string& piece : engine::Split(text, ',')) entries.emplace_back(engine::Trim(piece));
    return entries;
}

std::string WritingDataFormats::ConvertList(const std::vector<std::string>& entries) {
    return JoinedByCommas(entries, std::identity());
}

// --- All slots

static constexpr std::string_view kSlotOpens = "::\"", kSlotCloses = "\";";

SlotTexts ReadSlotTexts(std::string_view stored) {
    SlotTexts texts;
    for (size_t opens; (opens = stored.find(kSlotOpens)) != stored.npos;) {
        const std::string_view before = stored.substr(0, opens);
        const std::string_view digits = before.substr(before.find_last_not_of("0123456789") + 1);
        stored.remove_prefix(opens + kSlotOpens.size());
        const size_t closes = stored.find(kSlotCloses);
        if (digits.empty() || closes == stored.npos) continue;
        if (int slot; engine::Parse(digits, slot)) texts.emplace_back(slot, stored.substr(0, closes));
        stored.remove_prefix(closes + kSlotCloses.size());
    }
    return texts;
}

std::string WriteSlotTexts(const SlotTexts& texts) {
    std::string stored;
    for (const auto& [slot, text] : texts) stored += engine::Str(slot, kSlotOpens, text, kSlotCloses);
    return stored;
}
