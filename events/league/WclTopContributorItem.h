#pragma once
// A row of a country's best players.
#include <vector>

#include "engine/scene/PerRun.h"
#include "events/league/LeagueWidgets.h"
#include "protocol/leaderboard_entry.h"

namespace engine {
class Text;
}

class WclTopContributorItem : public UI::SmartScroller::SScrollItem {
public:
    static inline engine::PerRun<int> MAX_VISUALIZABLE_RANK{10000};  // the server can change it

    // Set by the template
    engine::Ref<engine::Text> name, level, expType, points, tfImportantRank, tfMediumRank, tfNormalRank;
    engine::Ref<engine::UIImage> flag, avatar, importantRankImage;
    engine::Ref<engine::SceneObject> bg, bg2;  // of the player, and of others
    engine::Ref<engine::RectTransform> avatarParent, avatarPlaceholderSmall, avatarPlaceholderBig;
    engine::Ref<engine::SceneObject> rankBG, rankImportantBG, importantRankGo, mediumRankGo, normalRankGo;
    std::vector<league::Picture> ranksSprites;  // the medals
    int avatarFailReceivedMaxAttempts = 7;

    void OnItemIndexChanged(int index) override;
    void SetRank(int rank);
    void Signal_OnFriendRelease();

    void RetrieveData();  // loads the avatar; if that fails, tries again
    void ComputeAvatar();
    void OnAvatarReceived(const league::Picture& sprite, const std::string& url);
    void OnAvatarFailedReceived(const std::string& url);

private:
    void ShowTexts(bool isPlayer);

    vazizo::leaderboard_entry data_;
    std::string avatarUrl_;
    int avatarFailReceivedAttempts_ = 0;
};
