// Client versions and the rules of content packages.
#include "app/AssetBundleDownloadsManager.h"
#include "app/resources/MemoryInfo.h"
#include "config/ConfigurationManager.h"
#include "engine/storage/Files.h"
#include "engine/storage/Settings.h"
#include "net/ServerConnection.h"
#include "promotions/game/panels/WhatsNewData.h"

using engine::Settings;

static constexpr const char* latestClientVersionId = "k_lstclt_cnf";
static constexpr const char* forceClearBundlesAttempts = "k_frcclrbnds_cnf";

void ConfigurationManager::ParseVersionMatrix() {
    versionMatrixList.clear();
    if (!HasSection("versionMatrixList")) return;
    ForEachEntry("versionMatrixList",
                 [&](const Json& entry) { versionMatrixList.push_back(RequiredInt("androidVersion", entry)); });
}

int ConfigurationManager::GetClientVersionId(int versionId) const {
    int id = static_cast<int>(versionMatrixList.size()) - 1;
    while (id > 0 && versionMatrixList[id] > versionId) --id;
    return std::max(id, 0);
}

int ConfigurationManager::CurrentClientVersionId() const {
    return GetClientVersionId(*ServerConnection::CLIENT_VERSION);
}

bool ConfigurationManager::IsNewEnough(const Json& entry, Key minimum) const {
    return CurrentClientVersionId() >= ExtractIntFromDictionary(minimum, entry, 0);
}

// The first run from ClearBundleVersion on deletes the packages of older versions. If that fails, the next three runs
// try again.
void ConfigurationManager::InitializeClientVersionIds() {
    Settings& settings = Settings::Shared();
    latestClientVersion = settings.GetInt(latestClientVersionId, -1);
    currentClientVersion = CurrentClientVersionId();
    *WhatsNewData::clientVersion = {latestClientVersion, currentClientVersion};

    int attempts = settings.GetInt(forceClearBundlesAttempts, -1);
    bool isDue = attempts >= 0 || (ClearBundleVersion >= 0 && latestClientVersion < ClearBundleVersion &&
                                   currentClientVersion >= ClearBundleVersion);
    if (firstBundleCrearAttempt && isDue)
        settings.SetInt(forceClearBundlesAttempts, ClearContentPackages() ? -1 : attempts < 0 ? 2 : attempts - 1);
    firstBundleCrearAttempt = false;

    settings.SetInt(latestClientVersionId, currentClientVersion);
    settings.Save();
}

bool ConfigurationManager::ClearContentPackages() {
    std::string folder = engine::Files::DataPath("packages");
    engine::Files::DeleteTree(folder);
    return !engine::Files::IsFolder(folder);
}

void ConfigurationManager::ParseAssetBundleCriteria() {
    using Manager = AssetBundleDownloadsManager;
    static constexpr std::pair<const char*, const char*> managers[] = {
        {"Customization", "CustomizationDownloadsManager"}, {"TiersAndStadiums", "TiersAndStadiumsDownloadsManager"},
        {"OfficialKits", "OfficialKitsDownloadsManager"},   {"SpecialEvents", "SpecialEventsDownloadsManager"},
        {"CareerSnaps", "CareerSnapsDownloadsManager"},
    };
    if (!HasSection("assetBundleCriteria")) return;
    std::string memory = engine::NameOf(MemoryInfo::GetDeviceRamCategory());
    ForEachEntry("assetBundleCriteria", [&](const Json& entry) {
        if (ExtractStringFromDictionary("deviceRam", entry, "") != memory) return;

        Manager::LoadingRules loading;
        loading.downloadingCriteria =
            ExtractEnumFromDictionary("downloadingCriteria", entry, Manager::GettingCriteria::Always);
        loading.gettingFromCacheCriteria =
            ExtractEnumFromDictionary("gettingFromCacheCriteria", entry, Manager::GettingCriteria::Always);
        loading.loadingCriteria = ExtractEnumFromDictionary("loadingCriteria", entry, Manager::GettingCriteria::Always);

        Manager::UnloadingRules unloading;
        unloading.criteria = ExtractEnumFromDictionary("unloadingCriteria", entry, Manager::UnloadingCriteria::Always);
        int value = ExtractIntFromDictionary("unloadValue", entry, 0);
        if (unloading.criteria == Manager::UnloadingCriteria::IfOld) unloading.oldTime = static_cast<float>(value);
        if (unloading.criteria == Manager::UnloadingCriteria::IfFull) unloading.fullPercentage = value / 100.0f;
        if (unloading.criteria == Manager::UnloadingCriteria::IfExceedMemoryBudget) unloading.ramBudget = value;

        std::string bundleType = ExtractStringFromDictionary("bundleType", entry, "");
        for (auto [type, managerName] : managers) {
            Manager* manager = type == bundleType ? Manager::Find(managerName) : nullptr;
            if (!manager) continue;
            manager->loadRule = loading;
            manager->unloadRule = unloading;
        }
    });
}

void ConfigurationManager::ParseMaxTimeToWaitForLoadInRamOfItems() {
    maxTimeForLoadInRam = GetGeneralParameter("loadInRamMaxTimeMatchMaking", 0.0f);
}
