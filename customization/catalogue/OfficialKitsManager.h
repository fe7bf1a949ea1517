#pragma once
// The kits of clubs, and the order in which each country's shop shows them.
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "config/ConfigTable.h"
#include "core/Manager.h"
#include "customization/catalogue/OfficialKitDescription.h"
#include "engine/scene/PerRun.h"

class OfficialKitsManager : public Manager<OfficialKitsManager> {
public:
    using OfficialKitDescription = ::OfficialKitDescription;
    using OfficialKitOrder = ::OfficialKitOrder;
    using Kit = std::shared_ptr<OfficialKitDescription>;
    using ShopList = std::vector<std::variant<Kit, std::string>>;  // a string is the text key of a page without a kit

    // Adds the kits for this client version, and the orders. Those added before stay as they are.
    void Setup(const std::vector<OfficialKitDescription>& allOfficialKitsList,
               const std::vector<OfficialKitOrder>& officialKitsOrderList);

    Kit GetOfficialKitDescription(int id) const { return allOfficialKits_.Get(id); }
    Kit GetOfficialKitDescriptionByPurchaseId(std::string_view purchaseId) const;
    std::vector<int> GetOfficialKitsIds() const;
    int GetOfficialKitsCounts() const { return static_cast<int>(allOfficialKits_.size()); }

    // While the shop is off, its lists hold only the page that promises more kits.
    static bool IsShopEnabled();
    ShopList GetOfficialKitsList(bool includeComingSoonItem) const;
    ShopList GetOfficialKitsListByCountryCode(std::string_view countryCode, bool includeComingSoonItem) const;
    static ShopList BuildShopDisplayList(const std::vector<Kit>& kits, bool includeComingSoonItem);

    void SetBannerTemplate(int officialKitId, engine::SceneObject* bannerTemplate);
    void FreeAllOfficialKitBannersRAM();

    // If the player owns one piece of the kit, he gets the others. Only with the local backend.
    void EnsureOwnedKitPiecesComplete(const OfficialKitDescription* kit) const;
    static inline engine::PerRun<bool> AnimateExultForOfficialKit;  // a kit was bought: the main page plays a cheer

private:
    ConfigTable<int, OfficialKitDescription> allOfficialKits_;
    ConfigTable<std::string, OfficialKitDescription> allOfficialKitsByName_;
    engine::OrderedMap<std::string, OfficialKitOrder> officialKitsOrderingByCountryCode_;
};
