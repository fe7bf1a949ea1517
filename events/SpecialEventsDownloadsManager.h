#pragma once
// The content packages of special events. Their records are components on the packages' objects:
//     <object name="design"><SpecialEventDataSO Logo="packages/spring/logo" …/></object>
#include <memory>
#include <vector>

#include "app/AssetBundleDownloadsManager.h"
#include "core/Manager.h"

struct SpecialEventCupSO;
struct SpecialEventDataSO;
struct SpecialEventExtraDataSO;

class SpecialEventsDownloadsManager : public Manager<SpecialEventsDownloadsManager, AssetBundleDownloadsManager> {
public:
    struct Records {
        std::shared_ptr<SpecialEventDataSO> design;
        std::vector<std::shared_ptr<SpecialEventCupSO>> cups;
        std::shared_ptr<SpecialEventExtraDataSO> extraData;
    };

    std::string GetManifestName() const override;
    void Fetch(const std::string& packageName);               // it is downloaded if need be, and kept in memory
    Records RecordsOf(const std::string& packageName) const;  // empty unless it is in memory

protected:
    void FinalizeLoading(AssetBundlePackState& packState) override;
};
