// The events' content packages: downloads them, loads them for listeners, and unloads them.
#include <algorithm>

#include "app/PlayerData.h"
#include "app/settings/GameFeatureFlags.h"
#include "events/CupTypeDescription.h"
#include "events/ISpecialEventStateListener.h"
#include "events/SpecialEventCupSO.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsDownloadsManager.h"
#include "events/SpecialEventsManager.h"

namespace {

void AddPackage(std::vector<std::string>& names, const std::string& name) {
    if (!name.empty() && std::ranges::count(names, name) == 0) names.push_back(name);
}

SpecialEventsDownloadsManager::Records RecordsInRam(const std::string& packageName) {
    const auto* downloads = SpecialEventsDownloadsManager::Get();
    return downloads ? downloads->RecordsOf(packageName) : SpecialEventsDownloadsManager::Records{};
}

void FetchIntoRam(const std::string& packageName) {
    if (auto* downloads = SpecialEventsDownloadsManager::Get()) downloads->Fetch(packageName);
}

void ReleaseFromRam(const std::string& packageName) {
    auto* downloads = SpecialEventsDownloadsManager::Get();
    if (downloads && !packageName.empty()) downloads->SetRequestLoadInRam(packageName, false);
}

}  // namespace

// --- Downloads

std::vector<std::string> SpecialEventsManager::GetSpecialEventsAssetBundlePacks() const {
    std::vector<std::string> names;
    for (const auto& [id, event] : specialEvents_) {
        if (event->assetBundlePackageName.empty()) continue;
        AddPackage(names, event->assetBundlePackageName);
        AddPackage(names, event->extraDataPackageName);
    }
    for (const auto& [name, cupType] : cupTypes_) AddPackage(names, cupType->assetBundlePackageName);
    return names;
}

void SpecialEventsManager::RequestAssetBundles() {
    auto* downloads = SpecialEventsDownloadsManager::Get();
    if (!downloads) return;
    const std::vector<std::string> names = GetSpecialEventsAssetBundlePacks();
    names.empty() ? downloads->SetNoNewRequests() : downloads->LoadRequest(names);
}

void SpecialEventsManager::SetDownloadable(std::vector<std::string> packageNames) {
    std::erase(packageNames, "");
    auto* downloads = SpecialEventsDownloadsManager::Get();
    if (downloads && !packageNames.empty()) downloads->SetRequestsAsDownloadable(packageNames, true);
}

void SpecialEventsManager::SetOwnedCupsAsDownlodable() {
    if (GameFeatureFlags::SpecialEventsDisabled()) return;
    std::vector<std::string> names, typeNames;
    for (const auto& [id, event] : specialEvents_) {
        if (event->assetBundlePackageName.empty() || !PlayerData::Instance()->OwnProduct(event->myCupItemId)) continue;
        AddPackage(names, event->assetBundlePackageName);
        typeNames.push_back(event->cupTypeName);
    }
    for (const auto& [name, cupType] : cupTypes_)
        if (std::ranges::count(typeNames, name) > 0) AddPackage(names, cupType->assetBundlePackageName);
    SetDownloadable(names);
}

// --- An event's look

std::shared_ptr<SpecialEventDataSO> SpecialEventsManager::GetEventRamData(int eventId) const {
    const auto entry = specialEventRamData_.find(eventId);
    return GetEvent(eventId) && entry != specialEventRamData_.end() ? entry->second.scriptableObject : nullptr;
}

auto SpecialEventsManager::GetEventRamData(int eventId, ISpecialEventStateListener* listener)
    -> RamDataResponse<SpecialEventDataSO> {
    const auto event = GetEvent(eventId);
    const bool isNew = !specialEventRamData_.contains(eventId);
    if (!event || (isNew && !listener)) return {};
    SpecialEventRAMData& entry = specialEventRamData_[eventId];
    entry.AddListener(listener);
    if (isNew) {
        entry.eventId = eventId;
        entry.packageName = event->assetBundlePackageName;
        entry.scriptableObject = RecordsInRam(entry.packageName).design;
        FetchIntoRam(entry.packageName);  // also keeps a package that was about to be unloaded
    }
    return {entry.scriptableObject ? DataState::InRam : DataState::Loading, entry.scriptableObject};
}

void SpecialEventsManager::RemoveEventRamData(int eventId, ISpecialEventStateListener* listener) {
    const auto entry = specialEventRamData_.find(eventId);
    if (entry == specialEventRamData_.end()) return;
    std::erase(entry->second.listeners, listener);
    if (!entry->second.listeners.empty()) return;
    const std::string packageName = entry->second.packageName;
    specialEventRamData_.erase(entry);
    const auto sharesPackage = [&](const auto& other) { return other.second.packageName == packageName; };
    if (std::ranges::any_of(specialEventRamData_, sharesPackage)) return;
    ReleaseFromRam(packageName);
    if (const auto event = specialEvents_.Get(eventId)) ReleaseFromRam(event->extraDataPackageName);
}

// Listeners may be added and removed during these calls.
void SpecialEventsManager::OnEventRamDataLoaded(const std::string& packageName,
                                                const std::shared_ptr<SpecialEventDataSO>& record) {
    std::vector<std::pair<int, ISpecialEventStateListener*>> waiting;
    for (auto& [eventId, entry] : specialEventRamData_) {
        if (entry.packageName != packageName) continue;
        entry.scriptableObject = record;
        for (auto last = entry.listeners.rbegin(); last != entry.listeners.rend(); ++last)
            waiting.emplace_back(eventId, *last);
    }
    for (const auto& [eventId, listener] : waiting) {
        const auto entry = specialEventRamData_.find(eventId);
        if (entry != specialEventRamData_.end() && entry->second.HasListener(listener))
            listener->OnEventRamDataLoaded(eventId, record);
    }
}

// --- Cups

std::shared_ptr<CupTypeDescription> SpecialEventsManager::CupTypeOf(int eventId) const {
    const auto event = GetEvent(eventId);
    return event ? cupTypes_.Get(event->cupTypeName) : nullptr;
}

CupRAMData& SpecialEventsManager::CupEntry(const std::string& packageName, const std::string& typeName) {
    auto& entries = cupRamData_[packageName].ramDataValues;
    if (!entries.contains(typeName)) entries.Set(typeName, {{packageName}});
    return *entries.Find(typeName);
}

const CupRAMData* SpecialEventsManager::FindCupEntry(const std::string& packageName,
                                                     const std::string& typeName) const {
    const auto holder = cupRamData_.find(packageName);
    return holder != cupRamData_.end() ? holder->second.ramDataValues.Find(typeName) : nullptr;
}

std::shared_ptr<SpecialEventCupSO> SpecialEventsManager::GetCupRamData(int eventId) const {
    const auto type = CupTypeOf(eventId);
    const CupRAMData* entry = type ? FindCupEntry(type->assetBundlePackageName, type->name) : nullptr;
    return entry ? entry->scriptableObject : nullptr;
}

auto SpecialEventsManager::GetCupRamData(int eventId, ISpecialEventStateListener* listener)
    -> RamDataResponse<SpecialEventCupSO> {
    const auto type = CupTypeOf(eventId);
    if (!type) return {};
    const std::string& packageName = type->assetBundlePackageName;
    if (!cupRamData_.contains(packageName)) {
        if (!listener) return {};
        const auto cups = RecordsInRam(packageName).cups;
        cupRamData_[packageName].isLoaded = !cups.empty();
        for (const auto& cup : cups) CupEntry(packageName, cup->CupType).scriptableObject = cup;
        FetchIntoRam(packageName);
    }
    if (listener) CupEntry(packageName, type->name).AddListener(listener);
    if (!cupRamData_[packageName].isLoaded) return {DataState::Loading};
    const auto cups = GetCupRamData(eventId);
    return {cups ? DataState::InRam : DataState::Error, cups};
}

void SpecialEventsManager::RemoveCupRamData(int eventId, ISpecialEventStateListener* listener) {
    // Without a type (a newer configuration may have dropped the event) the listener is removed from all packages.
    const auto type = CupTypeOf(eventId);
    for (auto holder = cupRamData_.begin(); holder != cupRamData_.end();) {
        bool isNeeded = type && type->assetBundlePackageName != holder->first;
        if (!isNeeded) {
            for (auto& [name, entry] : holder->second.ramDataValues) {
                std::erase(entry.listeners, listener);
                isNeeded |= !entry.listeners.empty();
            }
        }
        if (!isNeeded) ReleaseFromRam(holder->first);
        holder = isNeeded ? std::next(holder) : cupRamData_.erase(holder);
    }
}

void SpecialEventsManager::OnCupRamDataLoaded(const std::string& packageName,
                                              const std::vector<std::shared_ptr<SpecialEventCupSO>>& records) {
    for (const auto& record : records) {
        if (!cupRamData_.contains(packageName)) return;
        cupRamData_[packageName].isLoaded = true;
        CupRAMData& entry = CupEntry(packageName, record->CupType);
        entry.scriptableObject = record;
        for (ISpecialEventStateListener* listener : std::vector(entry.listeners)) {
            const CupRAMData* now = FindCupEntry(packageName, record->CupType);
            if (now && now->HasListener(listener)) listener->OnCupRamDataLoaded(record);
        }
    }
}

// --- Extra data

SpecialEventsManager::ExtraData SpecialEventsManager::GetExtraDataIfPresent(const std::string& packageName) const {
    const auto found = extraDataByPackageName_.find(packageName);
    return found != extraDataByPackageName_.end() ? found->second : nullptr;
}

SpecialEventsManager::ExtraData SpecialEventsManager::GetShownEventExtraData() const {
    const auto event = ShownDescription();
    return event ? GetExtraDataIfPresent(event->extraDataPackageName) : nullptr;
}

void SpecialEventsManager::OnEventExtraDataLoaded(const std::string& packageName, const ExtraData& record) {
    extraDataByPackageName_[packageName] = record;
    OnExtraDataLoaded.Invoke(packageName, record);
}
