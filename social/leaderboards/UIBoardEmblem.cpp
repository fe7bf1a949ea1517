#include "social/leaderboards/UIBoardEmblem.h"

#include "engine/scene/Type.h"
#include "engine/ui/UIImage.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"

DESCRIBE(UIBoardEmblem) {
    FIELDS(worldGo, countryGo, friendsGo, leagueGo, countryFlag);
}

void UIBoardEmblem::Setup(LeaderboardCategories board, int league, std::string_view country) {
    Show(worldGo, board == LeaderboardCategories::World);
    Show(countryGo, board == LeaderboardCategories::Country);
    Show(friendsGo, board == LeaderboardCategories::Friends);
    Show(leagueGo, board == LeaderboardCategories::League);
    countryFlag->SetSprite(UIData::Get()->GetCountryFlagSprite(country));
    UpdateLeagues(league);
}

void UIBoardEmblem::UpdateLeagues(int league) {
    for (int i = 0; i < leagueGo->ChildCount(); ++i) leagueGo->Child(i)->SetActive(i == league);
}
