#pragma once
// Runs the offers of OfflinePromoConfig: won matches activate them, the idle main page shows them, and a purchase or
// time ends them. Their state is in the settings, for each player. Without the local backend it does nothing.
#include <cstdint>
#include <set>
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"
#include "promotions/game/offers/OfflinePromoConfig.h"

class JuskPromoPanelInterface;

class OfflinePromoManager : public engine::Component {
public:
    using Entry = OfflinePromoConfig::Entry;
    using Id = std::string_view;

    static constexpr Id PrefsActivePrefix = "offline_promo_active_", PrefsKilledPrefix = "offline_promo_killed_";
    static constexpr Id PrefsActivationCountPrefix = "offline_promo_act_count_";
    static constexpr Id PrefsPurchasedPrefix = "offline_promo_purchased_";
    static constexpr Id PrefsActivatedAtPrefix = "offline_promo_activated_at_";
    static constexpr Id PrefsTriggeredTiersKey = "offline_tier_promo_triggered_";
    static constexpr Id PrefsLastTierKey = "offline_tier_promo_last_tier_";
    static constexpr float EmptyScanRetrySeconds = 5, PresentFailedRetrySeconds = 1;

    static OfflinePromoManager* Instance();  // nullptr without the local backend
    static void EnsureExists();

    static void HandleMatchWon(int totalWins);
    static void HandleTierMatchWon(int tierId);
    static void HandlePurchaseSucceeded(Id productId);

    static bool CanAttemptShow();  // the main page is idle
    static bool TryShowNext();
    bool TryShow(const Entry& entry);  // doesn't check the offer's state

    // ==== The stored state

    static std::string UserId();
    static std::string PrefsKey(Id prefix, Id id);

    static bool IsActive(Id id) { return Read(PrefsActivePrefix, id) == 1; }
    static bool IsKilled(Id id) { return Read(PrefsKilledPrefix, id) == 1; }
    static bool IsPurchased(Id id) { return Read(PrefsPurchasedPrefix, id) == 1; }
    static int GetActivationCount(Id id) { return Read(PrefsActivationCountPrefix, id); }
    static int64_t GetActivatedAt(Id id);  // Unix seconds; 0: never
    static void SetActive(Id id, bool active) { Write(PrefsActivePrefix, id, active); }
    static void MarkKilled(Id id);
    static void MarkPurchased(Id id) { Write(PrefsPurchasedPrefix, id, 1); }
    static void SetActivationCount(Id id, int count) { Write(PrefsActivationCountPrefix, id, count); }
    static void SetActivatedAt(Id id, int64_t seconds);

    static bool HasTriggeredPromoForTier(int tier);
    static void MarkTierTriggered(int tier);
    static int GetLastRequestedTier();  // -1: none
    static void SetLastRequestedTier(int tier);
    static void ClearAllOfflinePromoPrefs();

    void OnCreate() override;

private:
    static int Read(Id prefix, Id id);
    static void Write(Id prefix, Id id, int value);

    void CelebrateTier(int tierId);
    void Activate(const Entry& entry, const std::string& reason);
    static bool MayShow(const Entry& entry);
    bool Scan();
    bool IsShowing();

    bool ShowConfirmPopup(const Entry& entry);
    bool ShowPanel(const Entry& entry);
    void LoadAndRegister(const Entry& entry);
    const engine::SceneObject* LoadTemplate(const std::string& fileName);
    JuskPromoPanelInterface* BuildPanel(const Entry& entry, const engine::SceneObject& data);
    void OnAnswer(const std::string& productId, bool buys);

    engine::OrderedMap<std::string, engine::Ref<engine::SceneObject>> loadedBundles_;  // their "data", by file name
    engine::OrderedMap<std::string, engine::Ref<JuskPromoPanelInterface>> readyPanels_;
    std::set<std::string> loadAttempted_;
    std::string showingPromoId_;
    engine::Ref<engine::SceneObject> showingIn_;
    double nextEligibilityCheckTime_ = -1;  // game time
};
