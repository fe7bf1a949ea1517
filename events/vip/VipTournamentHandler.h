#pragma once
// The VIP passes of the cup events, and whether the player holds them. The events' manager has one.
#include <memory>
#include <optional>
#include <set>
#include <string>

#include "config/ConfigTable.h"
#include "engine/scene/PerRun.h"
#include "events/vip/VipPassData.h"

class VipTournamentHandler {
public:
    using VipPassData = ::VipPassData;

    static constexpr const char* ppVipAnimation = "_vip_animation_seen";  // ends a setting's name, after the user's id
    static inline engine::PerRun<std::string> dHandle;                    // the server's handle of the running event
    static inline engine::PerRun<bool> fromRewardPage;  // the pass was last offered from the results page

    void Initialize();
    bool HasVipPass(const std::string& vipPassId) const;
    std::shared_ptr<VipPassData> GetVipPassData(const std::string& vipPassId) const;
    static void VipPassBought();  // asks the server to apply the pass to the running event

    bool HasSeenVipAnimationForEvent(int eventId) { return EventsWithAnimationSeen().contains(eventId); }
    void SetVipAnimationAsSeenForEvent(int eventId);

private:
    std::set<int>& EventsWithAnimationSeen();

    ConfigTable<std::string, VipPassData> allVipPassData_;
    std::optional<std::set<int>> eventWithAnimationSeen_;
};
