#pragma once
// The content packages of special events. A package's record is the component of that name on one of its objects:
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
    Records RecordsOf(const std::string& packageName) const;  // none unless it is in memory

protected:
    void FinalizeLoading(AssetBundlePackState& packState) override;
};
