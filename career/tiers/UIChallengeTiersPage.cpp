#include "career/tiers/UIChallengeTiersPage.h"

#include "app/GameManager.h"
#include "app/GameUtils.h"
#include "app/PlayerData.h"
#include "career/tiers/TierData.h"
#include "career/tiers/UITierItem.h"
#include "career/tiers/UITiersScroller.h"
#include "config/ConfigurationManager.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "net/ServerConnection.h"
#include "protocol/friend_info.h"
#include "screens/menu/main/MenuActions.h"
#include "social/friends/UIPlayWithFriendsPage.h"
#include "social/leaderboards/UILeaderboardPopup.h"
#include "ui/scrollers/ScrollerController.h"
#include "ui/shell/SpriteCacheManager.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/widgets/ButtonStateSwapper.h"

DESCRIBE(UIChallengeTiersPage, UIMenuPage) {
    FIELDS(tfTitle, tfUserName, tfUserLevel, tfFriendName, tfFriendLevel, userAvatarImage, friendAvatarImage,
           attackerDefender, shootingRace, attackerDefenderLabel, shootingRaceLabel, tiersScroller,
           disactivablesElements);
    METHODS(Signal_OnBackRelease, Signal_OnShootingRaceRelease, Signal_OnFreeKicksRelease, OnLoadingPopupClose,
            OnShopPopupAppearing, OnShopPopupAppeared, OnStartRemoveShopPopup, OnShopPopupRemoved,
            OnRefreshTiersDownloads, GetActualTiers, ActualTiersInfoIsActive);
}

void UIChallengeTiersPage::Signal_OnShow() {
    UIBackgroundController::Instance()->ResumeRendering();
    tfTitle->SetKey("tiers_challenge_title");
    attackerDefenderLabel->SetKey("tiers_challenge_freekicks");
    shootingRaceLabel->SetKey("tiers_challenge_shootout");
    ShowPlayer();
    menus::ShowAll(disactivablesElements, true);
    attackerDefender->SetEnabled();
    shootingRace->SetEnabled();
    ShowFriend();

    Show(tiersScroller, true);
    TierData::ResetAllDisplayPopulationCaches(ConfigurationManager::Instance()->tiersData);
    ShowGame();

    engine::Animator* animator = Get<engine::Animator>();
    animator->Play("TiersPageEnter", 0, 1);
    animator->SetBool("entering", true);
}

// --- The two players

void UIChallengeTiersPage::ShowPlayer() {
    const PlayerData& player = *PlayerData::Instance();
    tfUserName->SetText(player.dataPlayerReady ? player.userData.diplay_name : "---");
    tfUserLevel->SetText(player.dataPlayerReady ? engine::Str(player.userData.Level()) : "-");
    SetupAvatarImage(UIData::OwnAvatar());
}

void UIChallengeTiersPage::SetupAvatarImage(const Picture& sprite) {
    userAvatarImage->SetSprite(sprite);
}

void UIChallengeTiersPage::ShowFriend() {
    const auto& challenged = GameManager::Instance()->ChallengingFriendInfo;
    if (!challenged) return;
    const ServerConnection& connection = *ServerConnection::Instance();
    std::string name = challenged->display_name.value_or("");
    const bool isGuest = name.starts_with(connection.guestPrefix);
    int size = 0;
    friendAvatarUrl_ =
        connection.GetAvatarUrl(challenged->user_id.value_or(""), size, ServerConnection::AvatarUrlSizeTier::Default);
    if (isGuest)
        friendAvatarUrl_ = ServerConnection::GetDefaultAvatarUrl();
    else
        name = GameUtils::GetSubstringBeforeLastOcurrenceOf(
            name, ConfigurationManager::Instance()->GetUsernameLimitCharacters());
    tfFriendName->SetText(name);
    ShowNumber(tfFriendLevel, challenged->level);

    friendAvatarImage->SetSprite(UIData::Get()->DefaultAvatarSprite);
    const engine::Ref<UIChallengeTiersPage> self = this;
    SpriteCacheManager::Instance()->GetSpriteFromCache(
        friendAvatarUrl_, isGuest ? SpriteCacheManager::PERMANENT_CATEGORY : SpriteCacheManager::TEMPORARY_CATEGORY,
        size,
        [self](const Picture& sprite, const std::string& url) {
            if (self) self->OnFriendAvatarReceived(sprite, url);
        },
        [self](const std::string& url) {
            if (self) self->OnFriendAvatarFailedReceived(url);
        });
}

void UIChallengeTiersPage::OnFriendAvatarReceived(const Picture& sprite, const std::string& url) {
    if (url == friendAvatarUrl_) friendAvatarImage->SetSprite(sprite);
}

// --- The kind of match and its leagues

void UIChallengeTiersPage::ShowGame() {
    const GameplayTypes game = GameManager::Instance()->GameplayTypeForOffgameChallenge();
    attackerDefender->SetSelected(game == GameplayTypes::Penaltykick);
    shootingRace->SetSelected(game == GameplayTypes::TargetRace);
    GameManager::Instance()->SetGameplayTypeForOffgame(game);
    tiersScroller->InitScroller(ConfigurationManager::Instance()->tiersData);
}

void UIChallengeTiersPage::ChangeGame(GameplayTypes game) {
    if (!Press()) return;
    ScrollerController& scroller = *tiersScroller->scrollerController;
    const int league = scroller.GetActualItemIdx();
    GameManager::Instance()->SetGameplayTypeForOffgameChallenge(game);
    ShowGame();
    if (league < static_cast<int>(tiersScroller->scrollerEntries.size())) scroller.SetScrollActualItemIdx(league);
}

UITierItem* UIChallengeTiersPage::GetActualTiers() const {
    return tiersScroller->CurrentCard();
}

// --- Leaving

void UIChallengeTiersPage::Signal_OnBackRelease() {
    if (!Press()) return;
    if (*backTo == "PlayWithFriendsPage") {
        *UIPlayWithFriendsPage::requestedSection = UIPlayWithFriendsPage::Sections::playSection;
        return GameManager::GoToPage("PlayWithFriendsPage");
    }
    if (*GameManager::isInCareerMode || *GameManager::wasInCareerModeBefore)
        return GameManager::GoToPage("Career3DPage");
    GameManager::GoToPage("MainPage");
    if (*backTo != "LeaderboardPopup") return;
    *UILeaderboardPopup::NoEnterAnim = true;
    UIManager::Get()->PushPopup("LeaderboardPopup");
}

void UIChallengeTiersPage::OnLeaving(const std::string&) {
    Get<engine::Animator>()->SetBool("entering", false);
}

bool UIChallengeTiersPage::HasLeft() const {
    return Get<engine::Animator>()->Current().Is("TiersPageStart");
}

// --- Messages

void UIChallengeTiersPage::OnLoadingPopupClose() {
    Show(tiersScroller, true);
}

void UIChallengeTiersPage::OnShopPopupAppeared() {
    menus::ShowAll(disactivablesElements, false);
}

void UIChallengeTiersPage::OnStartRemoveShopPopup() {
    menus::ShowAll(disactivablesElements, true);
}

void UIChallengeTiersPage::OnRefreshTiersDownloads() {
    for (engine::SceneObject* card : tiersScroller->scrollerController->Items())
        if (card) card->Get<UITierItem>()->OnRefreshTiersDownloads();
}
