#pragma once
// The icon of a leaderboard: the globe, the friends, a country's flag or a league's badge.
#include <string_view>

#include "engine/scene/Component.h"
#include "social/leaderboards/LeaderboardRules.h"

namespace engine {
class UIImage;
}

class UIBoardEmblem : public engine::Component {
public:
    engine::Ref<engine::SceneObject> worldGo, countryGo, friendsGo;
    engine::Ref<engine::SceneObject> leagueGo;  // has a badge for each league, the lowest first
    engine::Ref<engine::UIImage> countryFlag;

    // By default it shows a neutral flag, and no league's badge.
    void Setup(LeaderboardCategories board, int league = -1, std::string_view country = "DEFAULT");
    void UpdateLeagues(int league);
};
