#pragma once
// Creates the session, and stores what the game reports: tutorial, equipment and achievements.
#include <string>
#include <vector>

#include "protocol/forward.h"

struct OfflineBackendState;

class OfflineProfileService {
public:
    explicit OfflineProfileService(OfflineBackendState& state) : state_(state) {}

    void HandleCreateSession(const vazizo::create_session& data);  // always opens the local profile, whatever the realm
    void HandleChangeLocale();
    void HandleUserInfoRequest(const std::string& userId);
    void HandleTutorialShown(const vazizo::tutorial_shown* data);
    // Empty values change nothing.
    void HandleEquipmentUpdate(const std::string& selectedSlots, const std::vector<vazizo::equipment_update>& updates);

    void HandleNewAchievement(int achievementId);
    void HandleAchievementRewardRequest(int achievementId);

private:
    void SetEquippedItemsForSlot(int slot, const std::string& items);
    void SetBackWritingForSlot(int slot, const std::string& writing);

    OfflineBackendState& state_;
};
