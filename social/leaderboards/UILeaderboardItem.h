#pragma once
// A row of a leaderboard. On the friends' leaderboard it also shows whether the friend is online, and has a button to
// challenge him.
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "protocol/friend_info.h"
#include "protocol/leaderboard_entry.h"

namespace engine {
class Button;
class Sprite;
class Text;
class UIImage;
}  // namespace engine

class UILeaderboardItem : public engine::Component {
public:
    using Picture = std::shared_ptr<const engine::Sprite>;

    static inline engine::PerRun<bool> CLICKABLE{true};  // a tap on a row opens the profile

    // Set by the template
    engine::Ref<engine::UIImage> bg2Image, importantRankImage, avatarImage, userFlag;
    Picture userBG, defaultBG;
    std::vector<Picture> ranksSprites;  // the medals
    engine::Ref<engine::SceneObject> rankGroup, rankBG, rankImportantBG, importantRankGo, mediumRankGo, normalRankGo;
    engine::Ref<engine::SceneObject> avatarGo, flagRoot, doubleLinesGroup, tripleLinesGroup, winningsRightGroup;
    engine::Ref<engine::SceneObject> challengeBtnsGroup, onlineStatusGroup, recentlyOnlineStatusGroup;
    engine::Ref<engine::Text> tfMediumRank, tfNormalRank, tfUserName, tfExpStarsValue, tfRankName, tfTotalWinning;
    engine::Ref<engine::Text> tfUserNameTripleLine, tfExpStarsValueTripleLine, tfRankNameTripleLine;
    engine::Ref<engine::Text> tfTotalWinningTripleLine, tfOnlineStatus, tfChallenge;
    engine::Ref<engine::Button> bt, btChallenge, btChallengeNotChallengeable;
    int avatarFailReceivedMaxAttempts = 7;

    void Setup(const vazizo::leaderboard_entry& entry, bool isPlayer, bool setupAsFriend);
    void RetrieveData();  // requests the picture, once after each Setup
    void SetRank(int rank);
    void HideRank();
    void HideWinningsGroup();
    void SetAvatar(const Picture& sprite);
    void SetupFlagImage(const Picture& sprite);
    void UpdateFriendStatus(const vazizo::friend_info& info);
    const vazizo::friend_info* ItemFriendInfo() const { return friendInfo_ ? &*friendInfo_ : nullptr; }
    static std::string WinningsText(uint64_t winnings);

    void OnPlayerAvatarReceived();
    void OnAvatarReceived(const Picture& avatarSprite, const std::string& requestedUrl);
    void OnAvatarFailedReceived(const std::string& requestedUrl);
    void Signal_OnClickRelease();
    void Signal_OnChallengeRelease();
    void Signal_OnFriendRelease();

    void OnFrame() override;

private:
    void ChooseLayout(bool asFriend);
    void ShowTexts();
    void ShowChallenge();
    void AllowChallenge(bool allowed);
    void RequestAvatar();
    std::string UserId() const { return entry_.user_id.value_or(""); }

    vazizo::leaderboard_entry entry_;
    std::optional<vazizo::friend_info> friendInfo_;
    std::string displayName_, avatarUrl_;
    bool isPlayer_ = false, mustRequestAvatar_ = false;
    int avatarFailures_ = 0;
    double lastChallengeCheck_ = -1;  // game time; -1: he can be challenged, or is no friend
};
