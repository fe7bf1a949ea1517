#pragma once
#include <string>
#include <vector>

// A club's kit, offered as a whole.
struct OfficialKitDescription {
    int id = 0;
    std::string name;
    std::string packageName;  // the content package of its banner
    std::string purchaseId;
    std::vector<std::string> localizedTextsIds;
    std::vector<int> itemIds;  // its pieces
    bool canBeNew = false;
    int minClientVersion = -1;  // negative: no bound
    int maxClientVersion = -1;  // the first version that no longer shows it
};

// In which order a country's shop lists the kits. "default" is every other country.
struct OfficialKitOrder {
    std::string countryCode;
    std::vector<std::string> officialKitsNames;
};
