#pragma once
// The thirty made-up players of a profile: friends, rivals on the leaderboards, and opponents in matches.
#include <array>
#include <optional>
#include <string_view>

#include "localbackend/OfflineBackendState.h"
#include "protocol/forward.h"

struct OfflineFakeUserFactory {
    static constexpr std::array Countries{"US", "GB", "BR", "DE", "FR", "IT", "ES", "MX", "CA", "AU"};

    static void EnsureFakeUsers(OfflineBackendState& state);
    static void RenameForeigners(OfflineBackendState& state);  // after a change of the language
    // Picks one at random, and gives him a new name and a level near the player's.
    static const OfflineFakeUserData& PickOpponent(OfflineBackendState& state, int playerLevel);
    static std::optional<OfflineFakeUserData> FindById(OfflineBackendState& state,
                                                       std::string_view userId);  // or the player

    static OfflineFakeUserData ToFakeUser(const OfflineBackendState& state);  // the player as one of them
    static vazizo::user_data ToUserData(const OfflineFakeUserData& fake);
    static vazizo::m_user_info ToMUserInfo(const OfflineFakeUserData& fake);
};
