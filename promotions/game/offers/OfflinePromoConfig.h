#pragma once
// The game's built-in offers. They are used only with the local backend.
#include <span>
#include <string>
#include <string_view>
#include <vector>

class OfflinePromoConfig {
public:
    static constexpr const char* LocalBundleFolder = "Android_CampaignsBundle";  // among the built-in files
    static constexpr int DefaultMlpThreshold = 5;
    static constexpr int MinTierCelebrationTierId = 3;

    enum class UiMode { AssetBundlePanel, ConfirmPopup };
    enum class ActivationMode { Immediate, MatchWonCount, TierCelebration };

    struct Entry {
        std::string PromoId, ProductId;
        std::string BundleFileName;  // its package, for a panel of its own
        std::string TitleLocaleKey;
        UiMode Mode = UiMode::ConfirmPopup;
        bool Enabled = true;
        ActivationMode Activation = ActivationMode::Immediate;
        std::vector<int> ActivateOnMatchWinCounts;
        int MaxActivations = 0;                    // 0: any number
        bool PopUpActionKillsOffer = false;        // a purchase ends it for good
        bool PopUpActionDeactivatesOffer = false;  // a purchase ends it until its next activation
        int BadgeDurationHours = 0;                // 0: it never expires
        int MinUserLevelExclusive = -1;            // below 0: any level
    };

    static std::span<const Entry> Promos();
    static bool IsEnabled();  // while the local backend answers
    static const Entry* FindByPromoId(std::string_view promoId);
};
