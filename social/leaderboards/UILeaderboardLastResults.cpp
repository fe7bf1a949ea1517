#include "social/leaderboards/UILeaderboardLastResults.h"

#include <algorithm>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "engine/base/Text.h"
#include "engine/scene/Type.h"
#include "net/ServerConnection.h"
#include "social/leaderboards/UIBoardEmblem.h"
#include "social/leaderboards/UILeaderboardList.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UILeaderboardLastResults, UIWindow) {
    FIELDS(list, emblem, noResultsGo, scrollBar);
    METHODS(OnShow);
}

void UILeaderboardLastResults::OnShow(int leaderboardCategory) {
    Show(noResultsGo, false);
    Show(scrollBar, false);
    fill_.Stop();
    fill_ = StartRoutine(FillScroller(static_cast<LeaderboardCategories>(leaderboardCategory)));
    UISound::Panel();
    Enter();
}

// The first 99 and the player. `where` becomes the league or the country in which he was.
static UILeaderboardList::Entries LastWeeksRows(LeaderboardCategories board, std::string& where) {
    using Type = vazizo::leaderboard_result::result_type;
    const int type =
        board == LeaderboardCategories::League ? static_cast<int>(Type::league_t) : static_cast<int>(board);
    UILeaderboardList::Entries rows;
    if (GameManager::Instance()->TimeToNextCompetition() >= 0)
        PlayerData::GetCompetitionResult(static_cast<int>(ServerConnection::Instance()->CompetitionId) - 1, type, rows,
                                         where);
    std::erase_if(rows, [](const auto& row) { return row.rank >= 100 && !UILeaderboardList::IsPlayer(row); });
    return rows;
}

engine::Routine UILeaderboardLastResults::FillScroller(LeaderboardCategories board) {
    list->BeginFill();
    co_await engine::NextFrame();
    std::string where;
    const UILeaderboardList::Entries rows = LastWeeksRows(board, where);
    if (rows.empty()) {
        const PlayerData::UserData& user = PlayerData::Instance()->userData;
        emblem->Setup(board, ConfigurationManager::Instance()->GetLeagueIdFromLevel(user.Level()), user.country_code);
        Show(noResultsGo, true);
        list->GiveUp();
        co_return;
    }
    int league = -1;
    engine::Parse(where, league);
    emblem->Setup(board, league, where);
    std::optional<vazizo::leaderboard_entry> own;
    if (const auto found = std::ranges::find_if(rows, UILeaderboardList::IsPlayer); found != rows.end()) own = *found;
    co_await list->Fill(rows, own, false, 0);
    Show(scrollBar, list->IsLongerThanView());
}

void UILeaderboardLastResults::Signal_OnCloseRelease() {
    if (Press(Gate::None) && Close()) UISound::Panel();
}

void UILeaderboardLastResults::OnLeft() {
    UIRoot::Instance()->RemoveLeaderboardLastResultsPanel();
}

void UILeaderboardLastResults::OnHide() {
    UIRoot::Instance()->RemoveUserInfoPanel(true);
}
