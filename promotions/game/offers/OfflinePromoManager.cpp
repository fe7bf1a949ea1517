#include "promotions/game/offers/OfflinePromoManager.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "core/TimeManager.h"
#include "engine/base/Log.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/Settings.h"
#include "promotions/game/offers/VazizoTierPromotions.h"
#include "ui/UIFader.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using namespace engine;
using LocalActivation = OfflinePromoConfig::ActivationMode;

DESCRIBE(OfflinePromoManager) {}

// The time for all offers. It doesn't jump when the player sets the device's date while the game runs.
static int64_t CurrentSeconds() {
    return static_cast<int64_t>(PlayerData::currentServerUnixTimestamp() / 1000);
}

static void LogLocalOffer(const std::string& line) {
    Log::Info("[OfflinePromo] " + line);
}

OfflinePromoManager* OfflinePromoManager::Instance() {
    EnsureExists();
    return *instanceOf<OfflinePromoManager>;
}

void OfflinePromoManager::EnsureExists() {
    if (*instanceOf<OfflinePromoManager> || !OfflinePromoConfig::IsEnabled()) return;
    SceneObject* object = World::Create("OfflinePromoManager");
    World::Keep(*object);
    object->AddComponent<OfflinePromoManager>();
}

void OfflinePromoManager::OnCreate() {
    if (*instanceOf<OfflinePromoManager>) return Owner().Destroy();
    *instanceOf<OfflinePromoManager> = this;
}

// ---- Activation

static bool PassesLevelGate(const OfflinePromoConfig::Entry& entry) {
    const PlayerData* player = PlayerData::Instance();
    return entry.MinUserLevelExclusive < 0 || (player && player->userData.Level() > entry.MinUserLevelExclusive);
}

void OfflinePromoManager::HandleMatchWon(int totalWins) {
    if (!OfflinePromoConfig::IsEnabled()) return;
    for (const Entry& entry : OfflinePromoConfig::Promos()) {
        const bool isDue = entry.Enabled && entry.Activation == LocalActivation::MatchWonCount &&
                           std::ranges::count(entry.ActivateOnMatchWinCounts, totalWins) > 0;
        const bool isUsedUp = entry.MaxActivations > 0 && GetActivationCount(entry.PromoId) >= entry.MaxActivations;
        if (isDue && !isUsedUp && !IsKilled(entry.PromoId)) Instance()->Activate(entry, Str("MATCH_WON_", totalWins));
    }
}

void OfflinePromoManager::HandleTierMatchWon(int tierId) {
    if (OfflinePromoConfig::IsEnabled()) Instance()->CelebrateTier(tierId);
}

// A tier in which no offer starts is not recorded, so that a later win in it tries again.
void OfflinePromoManager::CelebrateTier(int tierId) {
    if (tierId < OfflinePromoConfig::MinTierCelebrationTierId) return;
    if (HasTriggeredPromoForTier(tierId))
        return LogLocalOffer(Str("Tier ", tierId, " already triggered a celebration promo"));
    if (tierId == OfflinePromoConfig::MinTierCelebrationTierId)
        return LogLocalOffer(Str("No offline tier-celebration promo for tier ", tierId, " (promoId=)"));

    const VazizoTierPromotions* tiers = VazizoTierPromotions::Instance();
    const std::string id = tiers && tiers->HasHighMlp() ? "TIER_PACK_1_HIGH" : "TIER_PACK_1_LOW";
    const Entry* entry = OfflinePromoConfig::FindByPromoId(id);
    if (!entry || !entry->Enabled || entry->Activation != LocalActivation::TierCelebration)
        return LogLocalOffer("Tier celebration entry missing/disabled: " + id);
    if (!PassesLevelGate(*entry)) return LogLocalOffer(id + " blocked by user level gate");
    if (IsKilled(id)) return;

    for (const Entry& other : OfflinePromoConfig::Promos())
        if (&other != entry && other.Activation == LocalActivation::TierCelebration && IsActive(other.PromoId))
            SetActive(other.PromoId, false);
    SetLastRequestedTier(tierId);
    MarkTierTriggered(tierId);
    Activate(*entry, Str("TIER_", tierId, " → ", id, "_START_EVENT"));
}

void OfflinePromoManager::Activate(const Entry& entry, const std::string& reason) {
    SetActive(entry.PromoId, true);
    SetActivatedAt(entry.PromoId, CurrentSeconds());
    if (entry.MaxActivations > 0) SetActivationCount(entry.PromoId, GetActivationCount(entry.PromoId) + 1);
    nextEligibilityCheckTime_ = -1;
    LogLocalOffer(Str("Activated ", entry.PromoId, " (", reason, ")"));
}

void OfflinePromoManager::HandlePurchaseSucceeded(Id productId) {
    if (!OfflinePromoConfig::IsEnabled()) return;
    for (const Entry& entry : OfflinePromoConfig::Promos()) {
        if (entry.ProductId != productId) continue;
        MarkPurchased(entry.PromoId);
        if (entry.PopUpActionKillsOffer)
            MarkKilled(entry.PromoId);
        else if (entry.PopUpActionDeactivatesOffer)
            SetActive(entry.PromoId, false);
    }
}

// ---- Choosing what to show

bool OfflinePromoManager::CanAttemptShow() {
    const UIRoot* root = UIRoot::Instance();
    const UIManager* screens = UIManager::Get();
    return OfflinePromoConfig::IsEnabled() && !UIFader::IsActive() && root && UIRoot::InputsEnabled() && screens &&
           !screens->FrontPopup() && !root->IsPanelActive() && screens->ActivePageName() == "MainPage";
}

bool OfflinePromoManager::TryShowNext() {
    return CanAttemptShow() && Instance()->Scan();
}

bool OfflinePromoManager::MayShow(const Entry& entry) {
    const std::string& id = entry.PromoId;
    if (!entry.Enabled || IsKilled(id) || !PassesLevelGate(entry)) return false;
    if (entry.Activation != LocalActivation::Immediate) {
        if (!IsActive(id)) return false;
        const int64_t since = GetActivatedAt(id), lifetime = entry.BadgeDurationHours * int64_t{3600};
        if (lifetime > 0 && since > 0 && CurrentSeconds() - since >= lifetime) {
            SetActive(id, false);
            return false;
        }
    }
    return !(entry.PopUpActionKillsOffer && IsPurchased(id));
}

// Other code may close the offer's window without an answer.
bool OfflinePromoManager::IsShowing() {
    if (!showingIn_ || !showingIn_->IsActive()) showingPromoId_.clear();
    return !showingPromoId_.empty();
}

bool OfflinePromoManager::Scan() {
    if (IsShowing() || TimeManager::time() < nextEligibilityCheckTime_) return false;
    bool hasFailed = false;
    for (const Entry& entry : OfflinePromoConfig::Promos()) {
        if (!MayShow(entry)) continue;
        if (TryShow(entry)) return true;
        hasFailed = true;
    }
    nextEligibilityCheckTime_ = TimeManager::time() + (hasFailed ? PresentFailedRetrySeconds : EmptyScanRetrySeconds);
    return false;
}

bool OfflinePromoManager::TryShow(const Entry& entry) {
    const bool asPopup = entry.Mode == OfflinePromoConfig::UiMode::ConfirmPopup;
    if (!(asPopup ? ShowConfirmPopup(entry) : ShowPanel(entry))) return false;
    showingPromoId_ = entry.PromoId;
    nextEligibilityCheckTime_ = -1;
    LogLocalOffer(Str("Showing ", entry.PromoId, " via ", asPopup ? "ConfirmPopup" : "AssetBundlePanel"));
    return true;
}

// ---- The stored state

std::string OfflinePromoManager::UserId() {
    const PlayerData* player = PlayerData::Instance();
    return player && !player->userData.id.empty() ? player->userData.id : "guest";
}

std::string OfflinePromoManager::PrefsKey(Id prefix, Id id) {
    return Str(prefix, UserId(), "_", id);
}

int OfflinePromoManager::Read(Id prefix, Id id) {
    return Settings::Shared().GetInt(PrefsKey(prefix, id));
}

void OfflinePromoManager::Write(Id prefix, Id id, int value) {
    Settings::Shared().SetInt(PrefsKey(prefix, id), value);
    Settings::Shared().Save();
}

void OfflinePromoManager::MarkKilled(Id id) {
    Write(PrefsKilledPrefix, id, 1);
    SetActive(id, false);
}

int64_t OfflinePromoManager::GetActivatedAt(Id id) {
    int64_t seconds = 0;
    Parse(Settings::Shared().GetText(PrefsKey(PrefsActivatedAtPrefix, id)), seconds);
    return seconds;
}

void OfflinePromoManager::SetActivatedAt(Id id, int64_t seconds) {
    Settings::Shared().SetText(PrefsKey(PrefsActivatedAtPrefix, id), ToText(seconds));
    Settings::Shared().Save();
}

bool OfflinePromoManager::HasTriggeredPromoForTier(int tier) {
    const std::string tiers = Settings::Shared().GetText(Str(PrefsTriggeredTiersKey, UserId()));
    return std::ranges::count(Split(tiers, ','), ToText(tier)) > 0;
}

void OfflinePromoManager::MarkTierTriggered(int tier) {
    if (HasTriggeredPromoForTier(tier)) return;
    const std::string key = Str(PrefsTriggeredTiersKey, UserId()), tiers = Settings::Shared().GetText(key);
    Settings::Shared().SetText(key, Str(tiers, tiers.empty() ? "" : ",", tier));
    Settings::Shared().Save();
}

int OfflinePromoManager::GetLastRequestedTier() {
    return Settings::Shared().GetInt(Str(PrefsLastTierKey, UserId()), -1);
}

void OfflinePromoManager::SetLastRequestedTier(int tier) {
    Settings::Shared().SetInt(Str(PrefsLastTierKey, UserId()), tier);
    Settings::Shared().Save();
}

void OfflinePromoManager::ClearAllOfflinePromoPrefs() {
    Settings& settings = Settings::Shared();
    for (const Entry& entry : OfflinePromoConfig::Promos())
        for (Id prefix : {PrefsActivePrefix, PrefsKilledPrefix, PrefsActivationCountPrefix, PrefsPurchasedPrefix,
                          PrefsActivatedAtPrefix})
            settings.Delete(PrefsKey(prefix, entry.PromoId));
    for (Id prefix : {PrefsTriggeredTiersKey, PrefsLastTierKey}) settings.Delete(Str(prefix, UserId()));
    settings.Save();
    LogLocalOffer("The stored keys of the local offers were cleared");
}
