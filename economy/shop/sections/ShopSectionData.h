#pragma once
#include <memory>
#include <string>
#include <vector>

struct ProductData;

// A block of the scrolling shop: its texts, its layout and the products that it lists.
struct ShopSectionData {
    int id = 0;
    std::string sectionName;         // text keys
    std::string sectionDescription;  // "none": no description
    std::string sectionDescriptionIdAbTest;
    std::string sectionID;          // what products name in their shopSection
    std::string sectionPrefabName;  // templates of the section and of each card in it
    std::string itemPrefabName;
    float spaceBelow = 0;
    float forceSize = 400;
    std::vector<std::string> extraData;
    std::vector<std::shared_ptr<ProductData>> purchases;

    std::string Log() const {
        return "Section '" + sectionName + "' (ID: " + std::to_string(id) + "):\nDescription: " + sectionDescription +
               ", Description AB Test: " + sectionDescriptionIdAbTest + ".";
    }
};
