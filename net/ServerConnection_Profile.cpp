// Replies that update the profile, the cup event and the achievements.
#include <algorithm>

#include "analytics/VazizoAdjust.h"
#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/opponent/OtherUserDataStorage.h"
#include "app/PlayerData.h"
#include "app/UserInfoUpdateHelper.h"
#include "engine/base/Log.h"
#include "events/ActiveEventState.h"
#include "events/CustomViewManager.h"
#include "events/entry/UISpecialEventEnterPage.h"
#include "events/entry/UISpecialEventEnterPopup.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "events/vip/VipTournamentHandler.h"
#include "localbackend/OfflineBackendService.h"
#include "match/skills/Skill.h"
#include "match/skills/SkillsManager.h"
#include "net/ServerConnection.h"
#include "net/Surroundings.h"
#include "progression/achievements/Achievement.h"
#include "progression/achievements/AchievementsManager.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "protocol/achievement_reward_response.h"
#include "protocol/cup_event_status_data.h"
#include "protocol/new_achievement_response.h"
#include "protocol/user_data.h"
#include "protocol/user_info_result.h"
#include "screens/match/matchmaking/UIMatchMakingPage.h"
#include "screens/match/results/UIRewardPage.h"
#include "screens/menu/main/UIMainPage.h"
#include "services/ads/ZazivoDuradAri.h"
#include "services/notices/NotificationsManager.h"
#include "services/platform/VazizoRewardedLinks.h"
#include "social/gifts/VazizoGifts.h"
#include "social/profile/UIUserDataPanel.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using vazizo::user_info_update;

// ==== One change of the player's values

static void AddSkillCard(int skillId) {
    SkillsManager* skills = SkillsManager::Get();
    if (!PlayerData::ProductIsSkill(skillId) || !skills) return;
    if (std::shared_ptr<Skill> skill = skills->GetSkill(skillId))
        skills->UpdateSkillQuantity(skillId, skill->Quantity + 1);
}

static void TellOfAdsReward(const user_info_update& update) {
    if (update.origin_platform == "tessaron_reward") {
        if (VazizoRewardedLinks* links = VazizoRewardedLinks::Instance()) links->OnServerCallback(update);
    } else if (ZazivoDuradAri* videos = ZazivoDuradAri::Instance()) {
        videos->OnServerCallback();
    }
}

static void ApplyUpdate(const user_info_update& update) {
    using Type = user_info_update::type_enum;
    PlayerData::UserData& user = net::Player().userData;
    auto takeBalance = [&] {
        if (GameManager::MustDelayUserInfoUpdate()) return GameManager::DelayUserInfoUpdate(update);
        GameManager::CheckUserInfoUpdateDataDelayed();  // the latest balance must be applied last
        net::Player().TakeBalance(update.type == Type::cash, std::max(update.final_amount, 0));
    };
    if (update.type == Type::coins) {
        const VazizoGifts* gifts = VazizoGifts::Instance();
        if (!gifts || !gifts->FlowIsInProgress()) takeBalance();
    } else if (update.type == Type::cash) {
        takeBalance();
    } else if (update.type == Type::xp) {
        user.xp = update.final_amount;
    } else if (update.type == Type::level) {
        user.SetLevel(update.final_amount);
    }
}

void ServerConnection::UserInfoUpdated(user_info_update update) {
    if (OfflineBackendService* backend = OfflineBackendService::Instance(); backend && *UseOfflineBackend)
        backend->RefreshCurrencyUpdate(update);
    UserInfoUpdateHelper::OnUserInfoUpdateReceived(update);
    AddSkillCard(static_cast<int>(update.skill_id));
    if (update.origin == user_info_update::origin_enum::ads_reward) return TellOfAdsReward(update);

    // The results page adds a match's winnings itself.
    if (net::IsOnPage("IngamePage") || net::IsOnPage("RewardPage") ||
        (net::IsOnPage("MatchMakingPage") && *UIMatchMakingPage::MatchingAborted))
        return;
    ApplyUpdate(update);
    net::TellScreens("OnPlayerDataReceived", update);
}

// ==== A whole profile

static void CopyStatistics(const vazizo::user_data& from, PlayerData::UserData& to) {
    to.SetLevel(from.level);
    to.xp = from.xp;
    to.league = from.league;
    to.country_code = from.country_code.value_or("");
    to.gamesWon = from.games_won;
    to.gamesPlayed = from.games_played;
    to.tournaments_played = from.tournaments_played;
    to.tournaments_won = from.tournaments_won;
    to.total_winnings = from.total_winnings;
    to.goals_scored = from.goals_scored;
    to.win_streak = from.win_streak;
    to.loss_streak = from.loss_streak;
    to.best_win_streak = from.best_win_streak;
    to.best_result_atkdef = to.best_ad = from.best_ad.value_or("");
    to.best_result_shooting = to.best_shots = from.best_shots.value_or("");
    to.best_rank_global = from.best_rank_global;
    to.best_rank_country = from.best_rank_country;
}

void ServerConnection::UserInfoReceived(const vazizo::user_info_result& data) {
    if (data.result != vazizo::user_info_result::result_enum::success || !data.user_data) return;
    const vazizo::user_data& user = *data.user_data;
    PlayerData& player = net::Player();
    const bool isPlayer = user.user_id == player.userData.id;
    if (isPlayer) {
        CopyStatistics(user, player.userData);
        if (AchievementsManager* achievements = AchievementsManager::Instance())
            achievements->LoadFromServerLatestAchievements(user.latest_achievements);
        if (VazizoAdjust* attribution = VazizoAdjust::Instance()) attribution->OnLevelUpdate(user.level);
        net::TellScreens("OnPlayerDataReceived", data);
        net::Game().CheckPromoActivation();
        player.userInfoReady = true;
        StopPlayerStateCheck();  // the waiting panel does this too, but there is none in a match
        retryReconnections = kRetries;
        if (std::exchange(waitingLoginCountryCode, false))
            RaisePromotionEvent(VazizoPromoEventIds::EVENT_USER_LOGGED_IN_IN_COUNTRY_CODE_X,
                                player.userData.country_code);
    }
    if (UIRoot* menus = UIRoot::Instance(); menus && menus->userDataPanel.IsActive()) {
        if (auto* panel = menus->userDataPanel.Object()->Get<UIUserDataPanel>()) panel->OnDataReceived(user);
        if (auto* page = net::ActivePage<UIRewardPage>(); page && !isPlayer) page->OnOpponentInfoReceived(user);
    }
    net::Opponents().OnUserDataReceived(user);
}

// ==== The cup event

static void EndPendingEvent(SpecialEventsManager& events) {
    if (!events.pendingActiveEvent) return;
    std::shared_ptr<ActiveEventState>(events.pendingActiveEvent)->FireOnEventEnd();
    events.pendingActiveEvent = nullptr;
}

// Opens the event's progress page for a player who has just asked to enter the event.
static void ShowProgressPageIfAsked(const SpecialEventsManager& events) {
    bool &byPopup = *UISpecialEventEnterPopup::ShouldShowProgressPage,
         &byPage = *UISpecialEventEnterPage::ShouldShowProgressPage;
    if (!byPopup && !byPage) return;
    UISound::Play("menu_career_crowd");
    byPopup = byPage = false;
    std::shared_ptr<ActiveEventState> event = events.GetActiveEvent();
    const CustomViewManager* views = CustomViewManager::Get();
    if (!event || !event->thisEvent || !views) return;
    std::string page = views->GetSpecialEventProgressPageName(event->thisEvent->customEventTag);
    if (!page.empty()) net::GoToPage(page);
}

void ServerConnection::OnSpecialEventUpdate(const vazizo::cup_event_status_data* data) {
    SpecialEventsManager* events = SpecialEventsManager::Get();
    if (!events) return;
    if (!data) {
        EndPendingEvent(*events);
        return events->UnsetActiveEvent();
    }
    *VipTournamentHandler::dHandle = data->dhandle;
    if (events->IsEventActive(data->current_chapter_id)) {
        events->pendingActiveEvent = nullptr;
        events->UpdateActiveEvent(net::WithCounters(*data));
        ShowProgressPageIfAsked(*events);
    } else {
        if (events->HasActiveEvent()) events->pendingActiveEvent = events->GetActiveEvent();  // replaced below
        EndPendingEvent(*events);
        events->SetActiveEvent(net::WithCounters(*data));
        if (UIMainPage* page = net::ActivePage<UIMainPage>()) page->ConfigureSpecialEventBadge(true);
    }
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnCupEventServerUpdate();
}

// ==== Achievements

void ServerConnection::NewAchievementResponseReceived(const vazizo::new_achievement_response& data) {
    const bool accepted = data.status == vazizo::new_achievement_response::status_type::success;
    if (accepted)
        SyncAchievementCollectLists(data.id);
    else
        engine::Log::Warning(engine::Str("Achievement level-up rejected by server. id=", data.id,
                                         " status=", engine::NameOf(data.status)));
    AchievementsManager* achievements = AchievementsManager::Instance();
    const auto achievement = achievements ? achievements->GetAchievementByLevelId(data.id) : nullptr;
    if (!achievement) return;
    const int levelBefore = achievement->GetLevel();
    achievements->AchievementLevelUpResponse(data.id, accepted);
    if (achievement->GetLevel() > levelBefore) TryShowAchievementUnlockedNotice(data.id);
}

void ServerConnection::RewardAchievementResponseReceived(const vazizo::achievement_reward_response& data) {
    if (data.status != vazizo::achievement_reward_response::status_type::success) {
        engine::Log::Warning(
            engine::Str("[Achievements] Reward claim failed for tier ", data.id, ": ", engine::NameOf(data.status)));
        if (engine::SceneObject* panel = net::Menus().AchievementsPanel.Object())
            panel->Broadcast("OnAchievementClaimFailed", data.id);
        return;
    }
    if (data.reward) UserInfoUpdated(*data.reward);
    if (AchievementsManager* achievements = AchievementsManager::Instance())
        achievements->AchievementLevelRewardCollect(data.id, true);
}

void ServerConnection::SyncAchievementCollectLists(int levelId) {
    if (levelId < 1) return;
    for (std::vector<int>* levels :
         {&*AchievementsManager::completedAchiesLevels, &*AchievementsManager::achiLevelsToCollect})
        if (!std::ranges::count(*levels, levelId)) levels->push_back(levelId);
}

void ServerConnection::TryShowAchievementUnlockedNotice(int levelId) {
    const AchievementsManager* achievements = AchievementsManager::Instance();
    NotificationsManager* notices = NotificationsManager::Instance();
    if (!achievements || !notices || levelId < 1) return;
    for (const std::shared_ptr<Achievement>& achievement : achievements->GetAchievementsListCopy(false))
        if (!achievement->hidden && std::ranges::count(achievement->LevelIds, levelId))
            return notices->EnqueueNotification(std::make_shared<AchievementNotifData>(achievement, 1, -1));
}
