#include "social/leaderboards/UILeaderboardItem.h"

#include <algorithm>
#include <climits>

#include "app/GameManager.h"
#include "app/GameUtils.h"
#include "app/opponent/LevelPerceptionManager.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/text/StringUtils.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/text/TextTags.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "net/ServerConnection.h"
#include "social/friends/AvatarAddress.h"
#include "social/friends/FriendRules.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "ui/shell/SpriteCacheManager.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UILeaderboardItem) {
    FIELDS(bg2Image, importantRankImage, avatarImage, userFlag, userBG, defaultBG, ranksSprites, rankGroup, rankBG,
           rankImportantBG, importantRankGo, mediumRankGo, normalRankGo, avatarGo, flagRoot, doubleLinesGroup,
           tripleLinesGroup, winningsRightGroup, challengeBtnsGroup, onlineStatusGroup, recentlyOnlineStatusGroup);
    FIELDS(tfMediumRank, tfNormalRank, tfUserName, tfExpStarsValue, tfRankName, tfTotalWinning, tfUserNameTripleLine,
           tfExpStarsValueTripleLine, tfRankNameTripleLine, tfTotalWinningTripleLine, tfOnlineStatus, tfChallenge, bt,
           btChallenge, btChallengeNotChallengeable, avatarFailReceivedMaxAttempts);
    METHODS(OnPlayerAvatarReceived, Signal_OnClickRelease, Signal_OnChallengeRelease, Signal_OnFriendRelease);
}

static bool HasUserId(const vazizo::friend_info& info) {
    return info.user_id && !info.user_id->empty();
}

// --- What it shows

void UILeaderboardItem::Setup(const vazizo::leaderboard_entry& entry, bool isPlayer, bool setupAsFriend) {
    entry_ = entry;
    isPlayer_ = isPlayer;
    lastChallengeCheck_ = -1;
    friendInfo_.reset();
    if (const PlayWithFriendsManager* friends = setupAsFriend ? PlayWithFriendsManager::Instance() : nullptr)
        if (const vazizo::friend_info* info = friends->GetFriend(UserId().empty() ? entry.facebook_id : UserId()))
            friendInfo_ = *info;
    Show(bt, *CLICKABLE && (!friendInfo_ || HasUserId(*friendInfo_)));
    bg2Image->SetSprite(isPlayer ? userBG : defaultBG);
    ChooseLayout(setupAsFriend);
    ShowChallenge();

    const std::string name = entry.display_name.value_or("");
    displayName_ = setupAsFriend ? social::FirstName(name) : social::ShownName(name);
    ShowTexts();

    avatarUrl_.clear();  // ignores a late answer for the row's previous entry
    mustRequestAvatar_ = !isPlayer;
    SetAvatar(UIData::Get()->DefaultAvatarSprite);
    OnPlayerAvatarReceived();
}

// Friends who haven't played this week have no rank. Those who have get a third line for their winnings, because the
// challenge button takes the place at the end.
void UILeaderboardItem::ChooseLayout(bool asFriend) {
    const bool isRanked = entry_.rank > 0;
    Show(rankGroup, isRanked);
    Show(rankBG, isRanked);
    Show(tripleLinesGroup, asFriend && isRanked);
    Show(doubleLinesGroup, !(asFriend && isRanked));
    Show(winningsRightGroup, !asFriend);
    SetRank(static_cast<int>(std::min<uint32_t>(entry_.rank, INT_MAX)));
}

void UILeaderboardItem::SetRank(int rank) {
    const bool hasMedal = rank >= 1 && rank <= std::ssize(ranksSprites), isLong = rank > 100;
    Show(importantRankGo, hasMedal);
    Show(rankImportantBG, hasMedal);
    Show(mediumRankGo, !hasMedal && !isLong);
    Show(normalRankGo, isLong);
    if (hasMedal) importantRankImage->SetSprite(ranksSprites[rank - 1]);
    ShowNumber(isLong ? tfNormalRank : tfMediumRank, rank);
    avatarGo->SetLocalScale(engine::Vector3::One() * (isLong ? 1.1f : 1.15f));
}

void UILeaderboardItem::HideRank() {
    Show(importantRankGo, false);
    Show(normalRankGo, false);
}

void UILeaderboardItem::HideWinningsGroup() {
    Show(winningsRightGroup, false);
}

std::string UILeaderboardItem::WinningsText(uint64_t winnings) {
    using Vosk::Core::StringUtils;
    constexpr uint64_t kLongest = 9'999'999;
    if (winnings < kLongest) return StringUtils::FormatGroupSeparator(winnings);
    std::string text = StringUtils::FormatGroupSeparatorMK(winnings, "F2");
    if (winnings > kLongest) std::ranges::replace(text, ',', '.');
    constexpr const char* kWordJoiner = "\u2060";
    return text.insert(text.size() - 1, kWordJoiner);  // digits next to a Latin letter would stay Latin
}

void UILeaderboardItem::ShowTexts() {
    constexpr engine::Color kOthers{65 / 255.0f, 221 / 255.0f, 115 / 255.0f, 1};
    const int ownLevel = PlayerData::Instance()->userData.Level();
    const bool isTriple = tripleLinesGroup->IsActiveSelf();
    engine::Text& name = isTriple ? *tfUserNameTripleLine : *tfUserName;
    name.SetText(displayName_);
    name.SetColor(isPlayer_ ? engine::Color::White() : kOthers);
    ShowNumber(isTriple ? tfExpStarsValueTripleLine : tfExpStarsValue,
               isPlayer_ ? ownLevel : LevelPerceptionManager::Get()->GetVisiblePlayerLevel(UserId(), entry_.level));
    ShowText(isTriple ? tfRankNameTripleLine : tfRankName,
             ConfigurationManager::Instance()->GetUserRank(isPlayer_ ? ownLevel : entry_.level));
    ShowText(isTriple ? tfTotalWinningTripleLine : tfTotalWinning, WinningsText(entry_.winnings));

    const std::string country = entry_.country_code.value_or("");
    Show(flagRoot, false);
    if (!country.empty()) SetupFlagImage(UIData::Get()->GetCountryFlagSprite(country));
}

void UILeaderboardItem::SetupFlagImage(const Picture& sprite) {
    userFlag->SetSprite(sprite);
    Show(flagRoot, true);
}

// --- A friend

void UILeaderboardItem::UpdateFriendStatus(const vazizo::friend_info& info) {
    friendInfo_ = info;
    ChooseLayout(true);
    ShowChallenge();
}

void UILeaderboardItem::ShowChallenge() {
    const PlayWithFriendsManager* friends = friendInfo_ ? PlayWithFriendsManager::Instance() : nullptr;
    const std::string id = friends ? friendInfo_->user_id.value_or("") : "";
    const bool isOnline = friends && friendInfo_->is_online;
    Show(challengeBtnsGroup, friends != nullptr);
    Show(onlineStatusGroup, isOnline);
    Show(recentlyOnlineStatusGroup, friends && !isOnline && friends->WasFriendRecentlyOnline(id));
    if (!friends) return;

    ShowText(tfOnlineStatus, Translate(isOnline ? "friend_online" : "friend_offline"));
    Show(btChallenge, friendInfo_->challengeable);
    Show(btChallengeNotChallengeable, !friendInfo_->challengeable);
    AllowChallenge(!id.empty() && friends->CanInteractWithFriend(id));
    auto& challenged = GameManager::Instance()->ChallengingFriendInfo;
    if (!btChallenge->interactable && challenged && challenged->user_id == friendInfo_->user_id) challenged = nullptr;
}

void UILeaderboardItem::AllowChallenge(bool allowed) {
    btChallenge->interactable = allowed;
    tfChallenge->SetText(Translate(allowed ? "friends_challenge" : "friends_button_sent"));
    lastChallengeCheck_ = allowed ? -1 : engine::Time::Now();
}

void UILeaderboardItem::OnFrame() {
    if (lastChallengeCheck_ < 0 || engine::Time::Now() - lastChallengeCheck_ <= 1) return;
    AllowChallenge(HasUserId(*friendInfo_) &&
                   PlayWithFriendsManager::Instance()->CanInteractWithFriend(*friendInfo_->user_id));
}

// --- The picture

void UILeaderboardItem::SetAvatar(const Picture& sprite) {
    avatarImage->SetSprite(sprite);
}

void UILeaderboardItem::OnPlayerAvatarReceived() {
    const PlayerData& player = *PlayerData::Instance();
    if (isPlayer_ && player.avatarReceived) SetAvatar(player.userData.avatar);
}

void UILeaderboardItem::RetrieveData() {
    if (!std::exchange(mustRequestAvatar_, false)) return;
    avatarFailures_ = 0;
    RequestAvatar();
}

void UILeaderboardItem::RequestAvatar() {
    const AvatarAddress address =
        AvatarAddress::OfListed(UserId(), entry_.facebook_id, entry_.display_name.value_or(""));
    avatarUrl_ = address.url;
    address.RequestFor(this);
}

void UILeaderboardItem::OnAvatarReceived(const Picture& avatarSprite, const std::string& requestedUrl) {
    if (isPlayer_ || requestedUrl != avatarUrl_) return;
    avatarFailures_ = 0;
    SetAvatar(avatarSprite);
}

void UILeaderboardItem::OnAvatarFailedReceived(const std::string& requestedUrl) {
    if (!isPlayer_ && requestedUrl == avatarUrl_ && ++avatarFailures_ < avatarFailReceivedMaxAttempts) RequestAvatar();
}

// --- Buttons

void UILeaderboardItem::Signal_OnClickRelease() {
    if (!social::ServerCanBeAsked() || UserId().empty())
        return;  // without an id the panel would show the last opponent
    UISound::Click();
    UIRoot::Instance()->ShowUserInfoPanelForUserId(UserId(), false);
}

void UILeaderboardItem::Signal_OnFriendRelease() {
    const std::string id = friendInfo_ && HasUserId(*friendInfo_) ? *friendInfo_->user_id : UserId();
    if (!id.empty()) UIRoot::Instance()->ShowUserInfoPanelForUserId(id, false);
}

void UILeaderboardItem::Signal_OnChallengeRelease() {
    UISound::Click();
    if (!friendInfo_) return;
    if (!friendInfo_->challengeable) return social::TellNotChallengeable();
    if (!social::ServerCanBeAsked()) return;
    social::ChooseTierAgainst(*friendInfo_, "LeaderboardPopup", false, "");
    UIManager::Get()->PopPopup();
}
