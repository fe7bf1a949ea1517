#include "app/UserPlayerPrefsHandler.h"

#include <algorithm>

#include "app/GameUtils.h"
#include "app/PlayerData.h"
#include "app/types.h"
#include "career/CareerManager.h"
#include "config/ConfigurationManager.h"
#include "customization/catalogue/CustomizationItemData.h"
#include "customization/catalogue/OfficialKitsManager.h"
#include "engine/storage/Settings.h"
#include "ui/shell/FooterManager.h"

using engine::Settings;
using engine::Str;

DESCRIBE(UserPlayerPrefsHandler) {}

static constexpr const char* newItemTag = "nit";
static constexpr const char* newItemsCountTag = "nic";
static constexpr const char* sessionsCountTag = "sc";
static constexpr const char* lastFKTierTag = "lfkt";
static constexpr const char* lastSRTierTag = "lsrt";
static constexpr const char* lastVersionTag = "lv";
static constexpr const char* lastCareerChapterNumTag = "lccn";
static constexpr const char* isInCustomize = "iic";
static constexpr const char* newOfficialKitsIdsTag = "noki";
static constexpr const char* giftPopupCounterTag = "gpc";
static constexpr const char* giftPopupCounterLastUpdateDateTag = "gpclud";
static constexpr const char* worldChampionshipAutoOpenInfoPopup = "wcaoip";
static constexpr const char* specialEventAutoOpenPopup = "seaop";
static constexpr const char* worldChampionshipSawFireworks = "wcsf";

static constexpr int kAllSeen = -1;  // saved instead of the number of new items

static std::string OfPlayer(std::string_view tag) {
    const PlayerData* player = PlayerData::Instance();
    return Str(player ? player->userData.id : "", '_', tag);
}

void UserPlayerPrefsHandler::OnCreate() {
    Settings& settings = Settings::Shared();
    const PlayerData* player = PlayerData::Instance();
    guestFriendsSessionsCount_ = settings.GetInt(sessionsCountTag, 1) + 1;
    guestFriendsBadgeShown_ = guestFriendsSessionsCount_ < (player && player->userData.Level() >= 5 ? 5 : 2);
    settings.SetInt(sessionsCountTag, guestFriendsSessionsCount_);
    lastVersion_ = settings.GetInt(lastVersionTag);
    lastCareerChaptersNum_ = settings.GetInt(lastCareerChapterNumTag);
    ReloadNewItemsList();
    for (const std::string& part : engine::Split(settings.GetText(newOfficialKitsIdsTag), ','))
        if (int id; engine::Parse(GameUtils::NormalizeNumericString(part), id)) shownNewOfficialKitsIds_.push_back(id);
}

// ---- New items

void UserPlayerPrefsHandler::ReloadNewItemsList() {
    const Settings& settings = Settings::Shared();
    newItemsList_.clear();
    const int count = settings.GetInt(OfPlayer(newItemsCountTag));
    for (int i = 0; i < count; ++i) {
        const std::string key = OfPlayer(Str(newItemTag, i));
        if (!settings.Has(key)) break;  // the count is wrong
        newItemsList_.push_back(settings.GetInt(key));
    }
}

void UserPlayerPrefsHandler::AddNewItem(const CustomizationItemData& newItem) {
    AddNewItem(newItem.id);
}

void UserPlayerPrefsHandler::RemoveNewItem(int newItemId) {
    auto found = std::find(newItemsList_.begin(), newItemsList_.end(), newItemId);
    if (found != newItemsList_.end()) newItemsList_.erase(found);
    UpdateItemsList();
}

void UserPlayerPrefsHandler::UpdateItemsList() {
    Settings& settings = Settings::Shared();
    for (int i = 0; i < GetNewItemsCount(); ++i) settings.SetInt(OfPlayer(Str(newItemTag, i)), newItemsList_[i]);
    settings.SetInt(OfPlayer(newItemsCountTag), GetNewItemsCount());
    settings.Save();
    if (FooterManager* footer = FooterManager::Instance()) footer->RequestUpdate();
}

void UserPlayerPrefsHandler::FreeNewItemsList() {
    newItemsList_.clear();
    SetItemsNotNew();
    Settings::Shared().Save();
}

void UserPlayerPrefsHandler::SetItemsNotNew() {
    Settings::Shared().SetInt(OfPlayer(newItemsCountTag), kAllSeen);
}

bool UserPlayerPrefsHandler::ItemIsInList(int itemId) const {
    return std::find(newItemsList_.begin(), newItemsList_.end(), itemId) != newItemsList_.end();
}

void UserPlayerPrefsHandler::SetIsInCustomize(bool isThere) {
    Settings::Shared().SetInt(isInCustomize, isThere);
}
bool UserPlayerPrefsHandler::GetIsInCustomize() const {
    return Settings::Shared().GetInt(isInCustomize) == 1;
}

// ---- The guests' badge

void UserPlayerPrefsHandler::SetGuestFriendBadgeShown(bool shown) {
    guestFriendsBadgeShown_ = shown;
    if (!shown) return;
    guestFriendsSessionsCount_ = 0;
    Settings::Shared().SetInt(sessionsCountTag, 0);
}

// ---- Career and tiers

void UserPlayerPrefsHandler::SetGameDataOnCareerEnter() {
    const CareerManager* career = CareerManager::Instance();
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (!career || !configuration) return;
    lastCareerChaptersNum_ = career->GetCareerMaxChapterID();
    Settings& settings = Settings::Shared();
    settings.SetInt(lastVersionTag, configuration->CurrentClientVersionId());
    settings.SetInt(lastCareerChapterNumTag, lastCareerChaptersNum_);
    settings.Save();
}

static const char* TierTagOf(GameplayTypes gameplayType) {
    return gameplayType == GameplayTypes::Penaltykick ? lastFKTierTag : lastSRTierTag;
}
int UserPlayerPrefsHandler::GetLastTierId(GameplayTypes gameplayType) const {
    return Settings::Shared().GetInt(TierTagOf(gameplayType));
}
void UserPlayerPrefsHandler::SetLastTierId(GameplayTypes gameplayType, int tierId) {
    Settings::Shared().SetInt(TierTagOf(gameplayType), tierId);
}

// ---- Kits of clubs

bool UserPlayerPrefsHandler::IsOfficialKitNew(int id) const {
    const auto& shown = shownNewOfficialKitsIds_;
    if (std::find(shown.begin(), shown.end(), id) != shown.end()) return false;
    const OfficialKitsManager* kits = OfficialKitsManager::Get();
    const auto kit = kits ? kits->GetOfficialKitDescription(id) : nullptr;
    return kit && kit->canBeNew;
}

void UserPlayerPrefsHandler::SetNewOfficialKitsIdsShown(const std::vector<int>& shownIds) {
    auto& shown = shownNewOfficialKitsIds_;
    const size_t before = shown.size();
    for (int id : shownIds)
        if (id >= 0 && std::find(shown.begin(), shown.end(), id) == shown.end()) shown.push_back(id);
    if (shown.size() != before) SaveNewOfficialKitsIds();
}

void UserPlayerPrefsHandler::SaveNewOfficialKitsIds() const {
    std::string ids;
    for (int id : shownNewOfficialKitsIds_) ids += Str(ids.empty() ? "" : ",", id);
    Settings::Shared().SetText(newOfficialKitsIdsTag, ids);
    Settings::Shared().Save();
}

// ---- Popups

int UserPlayerPrefsHandler::GetGiftPopupCounter() const {
    return Settings::Shared().GetInt(OfPlayer(giftPopupCounterTag));
}
void UserPlayerPrefsHandler::SetGiftPopupCounter(int val) {
    Settings::Shared().SetInt(OfPlayer(giftPopupCounterTag), val);
}
int UserPlayerPrefsHandler::GetGiftPopupLastCounterUpdateDate() const {
    return Settings::Shared().GetInt(OfPlayer(giftPopupCounterLastUpdateDateTag));
}
void UserPlayerPrefsHandler::SetGiftPopupLastCounterUpdateDate(int utcTime) {
    Settings::Shared().SetInt(OfPlayer(giftPopupCounterLastUpdateDateTag), utcTime);
}

bool UserPlayerPrefsHandler::GetWorldChampionshipAutoOpenPopup() const {
    return Settings::Shared().GetInt(OfPlayer(worldChampionshipAutoOpenInfoPopup)) == 0;
}
void UserPlayerPrefsHandler::SetWorldChampionshipAutoOpenPopup() {
    Settings::Shared().SetInt(OfPlayer(worldChampionshipAutoOpenInfoPopup), 1);
}
bool UserPlayerPrefsHandler::GetSpecialEventAutoOpenPopup() const {
    return Settings::Shared().GetInt(OfPlayer(specialEventAutoOpenPopup)) == 0;
}
void UserPlayerPrefsHandler::SetSpecialEventAutoOpenPopup() {
    Settings::Shared().SetInt(OfPlayer(specialEventAutoOpenPopup), 1);
}

static std::string FireworksTag(int eventId) {
    return OfPlayer(Str(eventId, '_', worldChampionshipSawFireworks));
}
bool UserPlayerPrefsHandler::GetWorldChampionshipSawFireworks(int eventId) const {
    return Settings::Shared().GetInt(FireworksTag(eventId)) != 0;
}
void UserPlayerPrefsHandler::SetWorldChampionshipSawFireworks(int eventId) {
    Settings::Shared().SetInt(FireworksTag(eventId), 1);
}
