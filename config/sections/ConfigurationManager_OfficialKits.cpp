// Official kits.
#include "app/settings/GameSettings.h"
#include "config/ConfigurationManager.h"
#include "customization/catalogue/OfficialKitsLocalBanners.h"
#include "customization/catalogue/OfficialKitsManager.h"
#include "net/ServerConnection.h"

using vazizo::user_info_update;

void ConfigurationManager::ParseOfficialKits() {
    std::vector<OfficialKitDescription> kits;
    std::vector<std::string> packages;
    ForEachEntry("officialKits", [&](const Json& entry) {
        OfficialKitDescription& kit = kits.emplace_back();
        kit.id = RequiredInt("id", entry);
        kit.name = ExtractNullableString("officialKitName", entry);
        kit.packageName = ExtractNullableString("package", entry);
        kit.purchaseId = ExtractNullableString("purchaseId", entry);
        kit.localizedTextsIds = extractStringArrayFromDictionary("localizedTextsIds", entry);
        kit.itemIds = extractIntArrayFromDictionary("itemIds", entry);
        kit.canBeNew = ExtractBoolFromDictionary("canBeNew", entry, false);
        kit.minClientVersion = ExtractIntFromDictionary("minClientVersion", entry, -1);
        kit.maxClientVersion = ExtractIntFromDictionary("maxClientVersion", entry, -1);
        AddPackage(packages, kit.packageName);
    });
    std::vector<OfficialKitOrder> orders;
    ForEachEntry("officialKitsOrdering", [&](const Json& entry) {
        orders.push_back(
            {ExtractNullableString("countryCode", entry), extractStringArrayFromDictionary("officialKitNames", entry)});
    });

    if (!OfficialKitsShopEnabled()) packages.clear();
    RequestPackages("OfficialKitsDownloadsManager", packages);
    if (auto* manager = OfficialKitsManager::GetOrCreate(true)) manager->Setup(kits, orders);
    if (OfficialKitsShopEnabled()) OfficialKitsLocalBanners::Register();
}

bool ConfigurationManager::OfficialKitsShopEnabled() {
    return GameSettings::OfficialKitsShopEnabled();
}

void ConfigurationManager::EnsureOfficialKitItemsGranted(Key purchaseId, std::vector<user_info_update>& updates,
                                                         bool grantToPlayer) {
    OfficialKitsManager* manager = OfficialKitsManager::Get();
    auto kit = manager ? manager->GetOfficialKitDescriptionByPurchaseId(purchaseId) : nullptr;
    if (!kit) return;
    for (int item : kit->itemIds) {
        auto update = std::find_if(updates.begin(), updates.end(), [&](const user_info_update& other) {
            return other.type == user_info_update::type_enum::product && other.product_id == item;
        });
        if (update != updates.end()) {
            update->delta_amount = std::max(update->delta_amount, 1);
            update->final_amount = std::max(update->final_amount, 1);
            continue;
        }
        ServerConnection* connection = ServerConnection::Instance();
        if (grantToPlayer && connection) connection->PurchaseProductTest("products", engine::ToText(item), 1, true);
        updates.push_back(getUserInfoUpdate(item, 1, user_info_update::type_enum::product));
    }
}
