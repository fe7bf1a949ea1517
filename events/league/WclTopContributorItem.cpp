#include "events/league/WclTopContributorItem.h"

#include "app/opponent/LevelPerceptionManager.h"
#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/league/WclManager.h"
#include "social/friends/AvatarAddress.h"
#include "social/friends/FriendRules.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

DESCRIBE(WclTopContributorItem, UI::SmartScroller::SScrollItem) {
    FIELDS(name, level, expType, points, tfImportantRank, tfMediumRank, tfNormalRank, flag, avatar, importantRankImage,
           bg, bg2, avatarParent, avatarPlaceholderSmall, avatarPlaceholderBig);
    FIELDS(rankBG, rankImportantBG, importantRankGo, mediumRankGo, normalRankGo, ranksSprites,
           avatarFailReceivedMaxAttempts);
    METHODS(Signal_OnFriendRelease);
}

void WclTopContributorItem::OnItemIndexChanged(int index) {
    SScrollItem::OnItemIndexChanged(index);
    const vazizo::leaderboard_entry* entry = WclManager::Get()->GetTopContributorAt(index);
    if (!entry || entry->user_id.value_or("").empty()) return;
    data_ = *entry;
    const bool isPlayer = data_.user_id == PlayerData::Instance()->userData.id;
    ShowTexts(isPlayer);
    league::ShowFlag(flag, data_.country_code.value_or(""));
    SetRank(league::Counted(data_.rank));
    RetrieveData();
    Show(bg, isPlayer);
    Show(bg2, !isPlayer);
}

void WclTopContributorItem::ShowTexts(bool isPlayer) {
    constexpr engine::Color kOthers{0.254f, 0.86f, 0.45f, 1};
    const int realLevel = isPlayer ? PlayerData::Instance()->userData.Level() : data_.level;
    ShowNumber(level,
               isPlayer ? realLevel : LevelPerceptionManager::Get()->GetVisiblePlayerLevel(*data_.user_id, realLevel));
    ShowText(expType, ConfigurationManager::Instance()->GetUserRank(realLevel));

    name->SetText(social::ShownName(data_.display_name.value_or("")));
    name->SetColor(isPlayer ? engine::Color::White() : kOthers);
    points->SetText(engine::Str(data_.winnings));
}

void WclTopContributorItem::SetRank(int rank) {
    const bool hasMedal = rank >= 1 && rank <= std::ssize(ranksSprites), isLong = rank > 100;
    Show(rankImportantBG, hasMedal);
    Show(importantRankGo, hasMedal);
    Show(rankBG, !hasMedal);
    Show(mediumRankGo, rank >= 1 && !hasMedal && !isLong);
    Show(normalRankGo, isLong);
    if (hasMedal) importantRankImage->SetSprite(ranksSprites[rank - 1]);
    const int highest = *MAX_VISUALIZABLE_RANK;
    ShowText(hasMedal ? tfImportantRank
             : isLong ? tfNormalRank
                      : tfMediumRank,
             rank > highest ? engine::Str(highest, "+") : engine::Str(rank));

    const engine::RectTransform& place = isLong ? *avatarPlaceholderSmall : *avatarPlaceholderBig;
    avatarParent->SetSizeDelta(place.SizeDelta());
    avatarParent->SetAnchoredPosition(place.AnchoredPosition());
}

void WclTopContributorItem::Signal_OnFriendRelease() {
    if (data_.user_id) UIRoot::Instance()->ShowUserInfoPanelForUserId(*data_.user_id, false);
}

// --- The picture

void WclTopContributorItem::RetrieveData() {
    avatarFailReceivedAttempts_ = 0;
    ComputeAvatar();
}

void WclTopContributorItem::ComputeAvatar() {
    const AvatarAddress address = AvatarAddress::OfPlayer(data_.user_id.value_or(""), data_.display_name.value_or(""),
                                                          AvatarAddress::Size::Small);
    avatarUrl_ = address.url;
    league::ShowAvatar(avatar, nullptr);
    address.RequestFor(this);
}

void WclTopContributorItem::OnAvatarReceived(const league::Picture& sprite, const std::string& url) {
    if (url != avatarUrl_) return;
    avatarFailReceivedAttempts_ = 0;
    league::ShowAvatar(avatar, sprite);
}

void WclTopContributorItem::OnAvatarFailedReceived(const std::string& url) {
    if (url == avatarUrl_ && ++avatarFailReceivedAttempts_ < avatarFailReceivedMaxAttempts) ComputeAvatar();
}
