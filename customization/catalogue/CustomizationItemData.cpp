#include "customization/catalogue/CustomizationItemData.h"

#include "customization/Lists.h"

bool CustomizationItemType::Excludes(const CustomizationItemType* other) const {
    return other && IsAmong(excludedTypes, other);
}

std::string CustomizationItemData::ToString() const {
    return engine::Str(id, "(", tag, ")");
}

int CustomizationItemData::GetOfficialKitHash() const {
    if (officialKitHash_ == -1 && HasOfficialKit()) officialKitHash_ = CustomizationHash(officialKitTag);
    return officialKitHash_;
}

// --- Default items

void CustomizationItemData::ConfigureDefaultItems(
    std::string_view defaultItemsCfg, const engine::OrderedMap<int, CustomizationItemData*>& allCustomizationItems) {
    defaultItems.clear();
    auto add = [&](CharacterFilterFlag filter, std::string_view idText) {
        int itemId;
        if (!engine::Parse(idText, itemId)) return false;
        if (auto* item = allCustomizationItems.Find(itemId)) defaultItems.emplace_back(filter, *item);
        return true;
    };
    if (add(CharacterFilterFlag::All, defaultItemsCfg)) return;
    for (const std::string& part : engine::Split(defaultItemsCfg, ',')) {
        const std::vector<std::string> pieces = engine::Split(part, ':');
        CharacterFilterFlag filter;
        if (pieces.size() == 2 && engine::ParseEnum(pieces[0], filter)) add(filter, pieces[1]);
    }
}

const CustomizationItemData* CustomizationItemData::GetDefaultItem() const {
    for (const auto& [filter, item] : defaultItems)
        if (filter == CharacterFilterFlag::All) return item;
    return nullptr;
}

const CustomizationItemData* CustomizationItemData::GetDefaultItem(CharacterFilterFlag characterFilter) const {
    for (const auto& [filter, item] : defaultItems)
        if (filter == characterFilter) return item;
    for (const auto& [filter, item] : defaultItems)
        if (Overlap(filter, characterFilter)) return item;
    return nullptr;
}

// --- Style

void CustomizationItemData::BuildAssociationTagsHashesList() const {
    if (associationTagHashes_.size() == associationTags.size()) return;
    associationTagHashes_.clear();
    for (const std::string& style : associationTags) associationTagHashes_.push_back(CustomizationHash(style));
}

const std::vector<int>& CustomizationItemData::GetAssociationTagHashes() const {
    BuildAssociationTagsHashesList();
    return associationTagHashes_;
}

int CustomizationItemData::GetScore(const std::vector<int>& tagHashes) const {
    tagHashesLastScore_ = 0;
    for (int hash : GetAssociationTagHashes()) tagHashesLastScore_ += IsAmong(tagHashes, hash);
    return tagHashesLastScore_;
}

void CustomizationItemData::AddTagHashes(std::vector<int>& tagHashes) const {
    for (int hash : GetAssociationTagHashes()) AppendOnce(tagHashes, hash);
}
