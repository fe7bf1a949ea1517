#include "customization/catalogue/OfficialKitsManager.h"

#include "app/PlayerData.h"
#include "app/settings/GameSettings.h"
#include "config/ConfigurationManager.h"
#include "customization/Lists.h"
#include "net/ServerConnection.h"

DESCRIBE(OfficialKitsManager) {}

void OfficialKitsManager::Setup(const std::vector<OfficialKitDescription>& allOfficialKitsList,
                                const std::vector<OfficialKitOrder>& officialKitsOrderList) {
    ConfigurationManager* configuration = ConfigurationManager::Instance();
    int version = configuration ? configuration->CurrentClientVersionId() : 0;
    for (const OfficialKitDescription& description : allOfficialKitsList) {
        if (version < description.minClientVersion) continue;
        if (description.maxClientVersion >= 0 && version >= description.maxClientVersion) continue;
        auto kit = std::make_shared<OfficialKitDescription>(description);
        if (!allOfficialKits_.contains(kit->id)) allOfficialKits_.Set(kit->id, kit);
        if (!allOfficialKitsByName_.contains(kit->name)) allOfficialKitsByName_.Set(kit->name, kit);
    }
    for (const OfficialKitOrder& order : officialKitsOrderList)
        if (!officialKitsOrderingByCountryCode_.contains(order.countryCode))
            officialKitsOrderingByCountryCode_.Set(order.countryCode, order);
}

std::shared_ptr<OfficialKitDescription> OfficialKitsManager::GetOfficialKitDescriptionByPurchaseId(
    std::string_view purchaseId) const {
    for (const auto& [id, kit] : allOfficialKits_)
        if (!purchaseId.empty() && kit->purchaseId == purchaseId) return kit;
    return nullptr;
}

std::vector<int> OfficialKitsManager::GetOfficialKitsIds() const {
    return KeysOf(allOfficialKits_);
}

// --- The shop

bool OfficialKitsManager::IsShopEnabled() {
    return ConfigurationManager::Instance() && ConfigurationManager::OfficialKitsShopEnabled();
}

OfficialKitsManager::ShopList OfficialKitsManager::GetOfficialKitsList(bool includeComingSoonItem) const {
    std::vector<Kit> kits;
    for (const auto& [id, kit] : allOfficialKits_)
        if (GameSettings::IsOfficialKitEnabled(kit->name)) kits.push_back(kit);
    return BuildShopDisplayList(kits, includeComingSoonItem);
}

OfficialKitsManager::ShopList OfficialKitsManager::GetOfficialKitsListByCountryCode(std::string_view countryCode,
                                                                                    bool includeComingSoonItem) const {
    const OfficialKitOrder* order = officialKitsOrderingByCountryCode_.Find(countryCode);
    if (!order) order = officialKitsOrderingByCountryCode_.Find("default");
    if (countryCode.empty() || !order) return GetOfficialKitsList(includeComingSoonItem);
    std::vector<Kit> kits;
    for (const std::string& name : order->officialKitsNames)
        if (Kit kit = allOfficialKitsByName_.Get(name); kit && GameSettings::IsOfficialKitEnabled(name))
            kits.push_back(kit);
    return BuildShopDisplayList(kits, includeComingSoonItem);
}

OfficialKitsManager::ShopList OfficialKitsManager::BuildShopDisplayList(const std::vector<Kit>& kits,
                                                                        bool includeComingSoonItem) {
    ShopList list;
    if (IsShopEnabled()) list.assign(kits.begin(), kits.end());
    if (includeComingSoonItem || !IsShopEnabled()) list.emplace_back("more_kits_coming_sonn");
    return list;
}

void OfficialKitsManager::SetBannerTemplate(int officialKitId, engine::SceneObject* bannerTemplate) {
    if (Kit kit = GetOfficialKitDescription(officialKitId); kit && bannerTemplate) kit->bannerTemplate = bannerTemplate;
}

void OfficialKitsManager::FreeAllOfficialKitBannersRAM() {
    for (const auto& [id, kit] : allOfficialKits_) kit->FreeBannerInstance(true);
}

void OfficialKitsManager::EnsureOwnedKitPiecesComplete(const OfficialKitDescription* kit) const {
    const PlayerData* player = PlayerData::Instance();
    ServerConnection* connection = ServerConnection::Instance();
    if (!kit || !player || !connection || !*ServerConnection::UseOfflineBackend) return;
    auto isOwned = [&](int piece) { return player->OwnProduct(piece); };
    if (std::ranges::none_of(kit->itemIds, isOwned)) return;
    for (int piece : kit->itemIds)
        if (!isOwned(piece)) connection->PurchaseProductTest("products", engine::ToText(piece), 1, true);
}
