// How a session fills the profile: who plays, the picture, and what others see.
#include "app/GameUtils.h"
#include "app/LocalizationManager.h"
#include "app/PlayerAvatars.h"
#include "app/PlayerData.h"
#include "app/StoredCredentials.h"
#include "app/UserPlayerPrefsHandler.h"
#include "career/CareerManager.h"
#include "config/ConfigurationManager.h"
#include "economy/balls/BallsManager.h"
#include "engine/draw/Sprite.h"
#include "engine/storage/Settings.h"
#include "events/SpecialEventsManager.h"
#include "net/ServerConnection.h"
#include "progression/achievements/Achievement.h"
#include "progression/achievements/AchievementsManager.h"
#include "protocol/session_state.h"
#include "protocol/user_data.h"
#include "ui/shell/SpriteCacheManager.h"
#include "ui/shell/UIData.h"

using namespace engine;
using Realm = vazizo::create_session::realm_enum;

void PlayerData::Initialize(const vazizo::session_state& session) {
    cashRewardStillToBeCollected_ = coinsRewardStillToBeCollected_ = 0;
    ++sessionCount_;
    avatarReceived = userInfoReady = false;
    if (!session.authentication_token.empty() && session.user_id && !session.user_id->empty())
        InitializeRealmData(session);
    InitializeUserData(session);
    InitializeAvatar();
    InitializeAllProducts(session);
    if (SpecialEventsManager* events = SpecialEventsManager::Get()) events->SetOwnedCupsAsDownlodable();
    dataPlayerReady = true;
}

void PlayerData::InitializeRealmData(const vazizo::session_state& session) {
    loginData.realm = ServerConnection::GetStoredRealmEnum(true);
    loginData.authentication_token = session.authentication_token;
    Settings::Shared().SetText("realm_id", NameOf(loginData.realm));
    StoredCredentials::Set(loginData.realm == Realm::guest ? "token_guest_id" : "token_fb_id",
                           session.authentication_token);
}

void PlayerData::InitializeUserData(const vazizo::session_state& session) {
    userData.hardCurrency = userData.prevHardCurrency = session.user_bucks;
    userData.softCurrency = userData.prevSoftCurrency = session.user_coins;
    userData.user_name = session.user_display_name.value_or("");
    userData.diplay_name = ShownName(userData.user_name);
    userData.id = session.user_id.value_or("");
    SetPPUserDataId(userData.id);
    userData.xp = session.user_xp;
    userData.SetLevel(session.user_level);
    userData.avatar = nullptr;
    userData.session_id = session.session_id;
    userData.country_code = session.country_code;
    if (auto* preferences = UserPlayerPrefsHandler::Get()) preferences->ReloadNewItemsList();
    tiersInfo = session.tier_population;
    userData.purchaseHistory.clear();
    for (const vazizo::product_info& product : session.purchase_history)
        UpdatePurchaseHistory(product.id, product.quantity);
    if (ServerConnection* connection = ServerConnection::Instance()) connection->GetUserInfo();
}

void PlayerData::OnClientDisconnectReceived() {
    avatarReceived = dataPlayerReady = userInfoReady = false;
}

// ---- Names

std::string PlayerData::ShownName(const std::string& userName) {
    const ServerConnection* connection = ServerConnection::Instance();
    if (connection && userName.starts_with(connection->guestPrefix)) return userName;
    ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (!configuration) return userName;
    return GameUtils::GetSubstringBeforeLastOcurrenceOf(userName, configuration->GetUsernameLimitCharacters());
}

void PlayerData::ApplyDisplayNameFromServer(const std::string& displayName) {
    if (Trim(displayName).empty()) return;
    userData.user_name = displayName;
    userData.diplay_name = ShownName(displayName);
}

std::string PlayerData::GetLocalPlayerMatchLabel() const {
    const LocalizationManager* texts = LocalizationManager::Instance();
    return texts ? texts->GetLocaleString("profile_you") : "";
}

std::string PlayerData::GetPPUserDataId() {
    return Settings::Shared().GetText("last_user_id");
}
void PlayerData::SetPPUserDataId(std::string_view userId) {
    Settings::Shared().SetText("last_user_id", userId);
    Settings::Shared().Save();
}

vazizo::user_data PlayerData::GetAsUser_data() const {
    vazizo::user_data data;
    if (const BallsManager* balls = BallsManager::Get(); balls && balls->CurrentBall) {
        data.equipped_ball = ToText(balls->CurrentBall->ID);
        data.equipped_ball_level = balls->CurrentBall->Level;
    }
    if (const CareerManager* career = CareerManager::Instance()) {
        data.career_stage = career->GetCurrentStageId();
        data.career_stars = career->GetPlayerStars();
    }
    if (const AchievementsManager* achievements = AchievementsManager::Instance())
        for (const auto& achievement : achievements->GetLatestAchievements())
            data.latest_achievements += (data.latest_achievements.empty() ? "" : ",") + ToText(achievement->ID);
    data.best_shots = userData.best_shots;
    data.best_ad = userData.best_ad;
    data.best_win_streak = userData.best_win_streak;
    data.league = userData.league;
    data.xp = userData.xp;
    data.loss_streak = userData.loss_streak;
    data.goals_scored = userData.goals_scored;
    data.win_streak = userData.win_streak;
    data.total_winnings = userData.total_winnings;
    data.country_code = userData.country_code;
    data.games_played = userData.gamesPlayed;
    data.games_won = userData.gamesWon;
    data.tournaments_played = userData.tournaments_played;
    data.tournaments_won = userData.tournaments_won;
    data.level = userData.Level();
    data.best_rank_global = userData.best_rank_global;
    data.best_rank_country = userData.best_rank_country;
    data.display_name = userData.user_name;
    data.user_id = userData.id;
    for (const auto& [id, product] : productsOwned)
        if (ProductIsCupItem(id)) data.cups.push_back({.id = id, .quantity = product.quantity});
    return data;
}

// ---- Picture

void PlayerData::InitializeAvatar() {
    if (Picture chosen = PlayerAvatars::GetSelected()) {
        ApplyLocalAvatarSprite(chosen);
        return;
    }
    const ServerConnection* connection = ServerConnection::Instance();
    if (!connection) return;
    int textureSize = -1;
    std::string url = connection->GetAvatarUrl(userData.id, textureSize, ServerConnection::AvatarUrlSizeTier::Default);
    RequestAvatar(loginData.realm == Realm::guest ? ServerConnection::GetDefaultAvatarUrl() : url, textureSize);
}

void PlayerData::RequestAvatar(const std::string& url, int textureSize) {
    SpriteCacheManager* cache = SpriteCacheManager::Instance();
    if (!cache) return;
    cache->GetSpriteFromCache(
        url, SpriteCacheManager::PERMANENT_CATEGORY, textureSize,
        [self = Ref<PlayerData>(this)](const Picture& picture, const std::string&) {
            if (self) self->OnImageReceived(picture);
        },
        [self = Ref<PlayerData>(this)](const std::string& id) {
            if (self) self->OnImageReceivedFailed(id);
        });
}

void PlayerData::ApplyLocalAvatarSprite(const Picture& picture) {
    if (picture) OnImageReceived(picture);
}

void PlayerData::OnImageReceived(const std::shared_ptr<Texture>& texture) {
    OnImageReceived(texture ? Sprite::Whole(texture) : Picture());
}
void PlayerData::OnImageReceived(const Picture& picture) {
    userData.avatar = picture;
    avatarReceived = true;
    Tell("OnPlayerAvatarReceived", userData);
}

void PlayerData::OnImageReceivedFailed(const std::string& url) {
    std::string defaultUrl = ServerConnection::GetDefaultAvatarUrl();
    if (url != defaultUrl)
        RequestAvatar(defaultUrl, ServerConnection::GetTextureSize(ServerConnection::AvatarUrlSizeTier::Default));
    else if (const UIData* pictures = UIData::Get())
        OnImageReceived(pictures->DefaultAvatarSprite);
}
