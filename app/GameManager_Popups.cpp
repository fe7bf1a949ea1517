// Shows the gifts, prizes, news and offers of a session one at a time, whenever no other window is open.
#include <algorithm>
#include <climits>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/settings/GameFeatureFlags.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/native/PluginsUtils.h"
#include "core/TimeManager.h"
#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "economy/goods/WelcomeBonusManager.h"
#include "engine/storage/Settings.h"
#include "net/ServerConnection.h"
#include "progression/minigames/LuckyShotManager.h"
#include "progression/tutorial/TutorialManager.h"
#include "promotions/game/offers/OfflinePromoManager.h"
#include "promotions/game/panels/WhatsNewData.h"
#include "promotions/game/VazizoPromotions.h"
#include "protocol/friend_info.h"
#include "screens/menu/main/MenuActions.h"
#include "services/ads/ZazivoDuradAri.h"
#include "services/platform/VazizoNewsfeed.h"
#include "services/platform/VazizoRewardedLinks.h"
#include "services/platform/ZororuVuruRu.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "ui/UIFader.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using LoginRealm = vazizo::create_session::realm_enum;
using ResultType = vazizo::leaderboard_result::result_type;

// --- Conditions

static bool IsNothingOpen() {
    return !UIRoot::Instance()->IsPanelActive() && !UIManager::Get()->FrontPopup();
}

static bool IsScreenFree() {
    return !UIFader::IsActive() && IsNothingOpen() && UIRoot::InputsEnabled();
}

static bool IsOnMainPage() {
    return UIManager::Get()->ActivePageName() == "MainPage";
}

static bool HasLearnt(std::string_view state) {
    const TutorialManager* tutorials = TutorialManager::Get();
    return !tutorials || tutorials->GetStateDone(state);
}

static bool HasLearntToShoot() {
    return HasLearnt(TutorialStates::ShootingRaceTutorial);
}

static bool HasLearntAll() {
    return HasLearnt(TutorialStates::OpenTimedBagsTutorial);
}

bool GameManager::IsLearningTimedBags() {
    using namespace TutorialStates;
    const TutorialManager* tutorials = TutorialManager::Get();
    return tutorials && (tutorials->IsInState(BeforeTimedBagsTutorial) || tutorials->IsInState(TimedBagsTutorial) ||
                         tutorials->IsInState(OpenTimedBagsTutorial));
}

static bool IsIdleOnMainPage() {
    return IsNothingOpen() && UIRoot::InputsEnabled() && menus::IsOnline() && IsOnMainPage() && HasLearntAll();
}

static int PlayerLevel() {
    return PlayerData::Instance()->userData.Level();
}

static bool IsLoggedInAs(LoginRealm realm) {
    return PlayerData::Instance()->loginData.realm == realm;
}

static bool AreFriendsAwaited() {
    const PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance();
    return friends && friends->IsFriendsRequesting;
}

// --- Gifts and prizes

void GameManager::CheckWelcomeBonus() {
    WelcomeBonusManager* bonus = WelcomeBonusManager::Get();
    if (bonus && bonus->WelcomeBonusEnabled && bonus->EligibleForWelcomeBonus && IsScreenFree())
        bonus->ShowWelcomeBonus();
}

bool GameManager::CanSeeWelcomeBonus() const {
    const WelcomeBonusManager* bonus = WelcomeBonusManager::Get();
    return bonus && bonus->WelcomeBonusEnabled && bonus->StillValuableForLevel(PlayerLevel());
}

void GameManager::CheckFirstSessionGift() {
    if (!*FirstSessionGiftAvailable || !IsScreenFree() || !HasLearntAll()) return;
    *FirstSessionGiftAvailable = false;
    const bool isCash = *DailyBonusType == vazizo::session_state::daily_bonus_enum::cash;
    UIRoot::Instance()->ShowDailyBonusPanel(Translate("gift_first_session_gift"), "", *DailyBonusQuantity, isCash, 2);
}

void GameManager::CheckRewardedLinksPopup() {
    VazizoRewardedLinks* links = VazizoRewardedLinks::Instance();
    if (!links || !links->showPopupAction || !IsScreenFree()) return;
    links->showPopupAction();
    links->ClearShowPopupAction();
}

// --- The social network

void GameManager::CheckFacebookLoginPrize() {
    if (!*FacebookLoginPrize || !IsScreenFree()) return;
    UIRoot* root = UIRoot::Instance();
    root->ShowAcquisitionFeedback(Translate("gift_facebook_login_title"), "", std::exchange(*FacebookLoginPrize, {}),
                                  0);
    root->AddAcquisitionExtraCallback();
}

// Puts the social network's name on the shirt, unless the player has written something there.
void GameManager::CheckFacebookLoginName() {
    constexpr int kShirtSlot = 2;
    const std::string& name = PlayerData::Instance()->userData.diplay_name;
    if (!*FacebookLoginName || name.empty()) return;
    PlayerCustomizationDataManager* equipment = PlayerCustomizationDataManager::Get();
    if (equipment && equipment->OverrideWritingsIfDefault(kShirtSlot, 0, name))
        PlayerCustomizationDataHolder::Get()->SendPlayerDataToServer();
    *FacebookLoginName = false;
}

void GameManager::CheckFacebookInviteLogin() {
    if (GameFeatureFlags::FacebookInviteLoginPanelDisabled()) *ShowFacebookInviteLogin = false;
    if (!*ShowFacebookInviteLogin || !IsScreenFree() || !HasLearntAll()) return;
    *ShowFacebookInviteLogin = false;
    if (!IsLoggedInAs(LoginRealm::guest)) return;
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnUIFacebookIncentivizationPopup();
    UIRoot::Instance()->ShowFacebookInviteLoginPanel();
}

void GameManager::CheckFacebookInvitePrize() {
    if (FacebookInviteRewardList->empty() || !IsScreenFree()) return;
    UIRoot::Instance()->ShowFacebookInviteRewardPanel(*FacebookInviteRewardList);
    FacebookInviteRewardList->clear();
}

void GameManager::CheckInviteFriends() {
    if (!*ShowFacebookFriendsInvite || !IsScreenFree() || !HasLearntAll() || IsLoggedInAs(LoginRealm::guest)) return;
    if (!ServerConnection::Instance()->IsConnected() || AreFriendsAwaited()) return;
    *ShowFacebookFriendsInvite = false;
    const PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance();
    auto mayBeAsked = [&](const FacebookUser& other) { return friends->CanInteractWithFriend(other.name); };
    if (friends && std::ranges::any_of(friends->GetInvitableList(), mayBeAsked))
        UIRoot::Instance()->ShowFriendsInvitePanel("Popup");
}

// --- New versions

void GameManager::CheckUpdateConfigNeeded() {
    ServerConnection* connection = ServerConnection::Instance();
    if (!connection->configurationNeedUpdate || *ConfigurationManager::IsUploadingConfig) return;
    if (!IsScreenFree() || !HasLearntToShoot()) return;
    ConfigurationManager::Instance()->CheckConfigurationFile();
    connection->configurationNeedUpdate = false;
}

static bool IsNews(const VersionChange& change, int least, int most) {
    const bool hasBounds = least != INT_MIN || most != INT_MAX;
    return hasBounds && change.newValue > change.oldValue && change.newValue >= least && change.newValue <= most;
}

static bool Applies(const WhatsNewConfigRulesData& rules) {
    const engine::DateTime now = engine::DateTime::Now();
    if (PlayerLevel() < rules.playerMinLevel || PlayerLevel() > rules.playerMaxLevel) return false;
    if (now < rules.startDate.value_or(now) || now > rules.endDate.value_or(now)) return false;
    const auto &client = *WhatsNewData::clientVersion, &config = *WhatsNewData::configVersion;
    return client && config &&
           (IsNews(*client, rules.clientMinVersion, rules.clientMaxVersion) ||
            IsNews(*config, rules.configMinVersion, rules.configMaxVersion));
}

void GameManager::CheckWhatsNewPopup() {
    if (*WhatsNewPopupShown || !TutorialManager::Get() || !IsIdleOnMainPage()) return;
    const auto rules = ConfigurationManager::Instance()->GetWhatsNewRules();
    if (!rules || !Applies(*rules)) return;
    UIRoot::Instance()->ShowWhatsNewPopup(rules);
    *WhatsNewPopupShown = true;
}

void GameManager::ShowUpgradeInvitation(bool skippable) {
    UIRoot::Instance()->ShowUpgradeGamePanel(skippable, Translate("upgrade_title"), Translate("upgrade_prize_descr"),
                                             Translate("upgrade_footer"),
                                             ConfigurationManager::Instance()->GetUpgradeCashReward(), true, 3);
}

void GameManager::CheckUpgradeGameInvite() {
    if (!*UpgradeGameInvite || !IsScreenFree() || !HasLearntToShoot()) return;
    ShowUpgradeInvitation(true);
    *UpgradeGameInvite = false;
}

void GameManager::CheckUpgradeGamePrize() {
    if (!*UpgradeGamePrize || !IsScreenFree() || !HasLearntToShoot()) return;
    UIRoot::Instance()->ShowAcquisitionFeedback(Translate("upgrade_prize_title"), "",
                                                std::exchange(*UpgradeGamePrize, {}), 3);
}

void GameManager::CheckUpgradeInfoPanel() {
    if (!*ShowUpgradeInfoPanel || !IsScreenFree() || !HasLearntAll()) return;
    if (IsLoggedInAs(LoginRealm::facebook) && AreFriendsAwaited()) return;
    *ShowUpgradeInfoPanel = false;
    engine::Settings::Shared().SetText("last_upgrade_info_shown", PluginsUtils::GetVersionString());
    engine::Settings::Shared().Save();
}

// --- Competitions

void GameManager::CheckCompetitionPrize() {
    if (!*CompetitionAwardResultList || !IsScreenFree() || IsLearningTimedBags()) return;
    static constexpr ResultType kOrder[] = {ResultType::world_t, ResultType::country_t, ResultType::league_t};
    auto& results = **CompetitionAwardResultList;
    std::ranges::stable_sort(results, {}, [](const auto& result) { return std::ranges::find(kOrder, result.type); });
    UIRoot::Instance()->ShowCompetitionPrizePanel(results);
    CompetitionAwardResultList->reset();
}

void GameManager::CheckShowLastCompetitionLeagueResult() {
    if (!*ShowLastCompetitionLeagueResult || !IsScreenFree() || IsLearningTimedBags()) return;
    constexpr int kLeagueBoard = 0;
    UIRoot::Instance()->ShowLeaderboardLastResultsPanel(kLeagueBoard);
    *ShowLastCompetitionLeagueResult = false;
}

void GameManager::CheckLeaguePromo() {
    if (IsScreenFree() && !IsLearningTimedBags()) *LeaguePromoIdx = -1;
}

// --- Offers

static bool HasUrgentNews() {
    VazizoNewsfeed* news = VazizoNewsfeed::Instance();
    return news && (news->isWaitingForUrgentToAppear || news->isShowingNewsfeed() ||
                    (news->ParametersCheckIsAllowed() && news->AreThereShowableUrgents()));
}

void GameManager::CheckPromotionPopup() {
    const bool isDue = TimeManager::time() >= showPromotionPopupTimer;
    if (*ServerConnection::UseOfflineBackend && isDue && OfflinePromoManager::CanAttemptShow() &&
        OfflinePromoManager::TryShowNext()) {
        ResetShowPromotionPopup();
        *CanShowLuckyShotAvailable = false;
        return;
    }
    if (*ShowUpgradeInfoPanel || !IsScreenFree() || !HasLearntAll() || HasUrgentNews() || !isDue) return;
    VazizoPromotions* promotions =
        PlayerData::Instance()->loginData.offlineMode ? nullptr : VazizoPromotions::Instance();
    const std::string promoId = promotions ? promotions->GetNextShowablePromoPopup() : "";
    if (promoId.empty()) return;
    ResetShowPromotionPopup();
    promotions->ShowPromoPanel(promoId);
    *CanShowLuckyShotAvailable = false;
}

void GameManager::ResetShowPromotionPopup() {
    showPromotionPopupTimer = TimeManager::time() + ConfigurationManager::Instance()->GetPromotionPopUpCooldownTime();
}

void GameManager::CheckRateIt() {
    if (UIFader::IsActive() || !IsNothingOpen() || !HasLearntAll()) return;
    if (const auto* ads = ZazivoDuradAri::Instance(); ads && ads->InterstitialWasShownAfterLastMatch()) return;
    if (ZororuVuruRu* rating = ZororuVuruRu::Instance()) rating->ShowPopupOnConditions();
}

// --- The wheel and the lucky shot

static bool MayOfferFreeGame() {
    return !*GameManager::ShowUpgradeInfoPanel && PlayerLevel() >= *PlayerData::MORE_UNLOCK_LEVEL && IsIdleOnMainPage();
}

static engine::Routine OfferFreeGame(void (*show)()) {
    co_await engine::Seconds(0.6f);
    if (!*GameManager::ShowUpgradeInfoPanel && IsNothingOpen() && IsOnMainPage()) {
        show();
        co_await engine::Seconds(0.15f);
    }
    UIRoot::SetInputsEnabled(true);
}

engine::Routine GameManager::FreeSpinCoroutineOnStart() {
    return OfferFreeGame([] { UIRoot::Instance()->ShowWheelPanel(); });
}

engine::Routine GameManager::FreeLuckyShotCoroutineOnStart() {
    return OfferFreeGame([] { UIRoot::Instance()->ShowLuckyShotPopup(false); });
}

bool GameManager::CanSeeLuckyShot() const {
    return ConfigurationManager::Instance()->LuckyShotIsEnabled() &&
           PlayerLevel() >= *LuckyShotManager::LS_UNLOCK_LEVEL && HasLearntAll();
}

void GameManager::CheckLuckyShot() {
    if (!*CanShowLuckyShotAvailable || !MayOfferFreeGame()) return;
    *CanShowLuckyShotAvailable = *CanShowFreeSpinAvailable = false;
    UIRoot::SetInputsEnabled(false);
    freeGameOffer_ = StartRoutine(FreeLuckyShotCoroutineOnStart());
}

void GameManager::CheckFreeSpin() {
    if (!*CanShowFreeSpinAvailable || !MayOfferFreeGame()) return;
    *CanShowFreeSpinAvailable = false;
    UIRoot::SetInputsEnabled(false);
    freeGameOffer_ = StartRoutine(FreeSpinCoroutineOnStart());
}

// --- Achievements and free kicks

void GameManager::CheckAchiFeedbacks() {
    *CanShowAchiUI = IsNothingOpen() && menus::IsOnline();
}

void GameManager::CheckAttackerDefenderUnlock(bool /*showDebug*/) {
    if (*ShowUpgradeInfoPanel || !UIRoot::InputsEnabled() || *CanShowFreeSpinAvailable) return;
    if (PlayerLevel() < ConfigurationManager::Instance()->GetAttackerDefenderUnlockLevel()) return;
    if (engine::Settings::Shared().GetInt("AttackerDefenderUnlockShown") == 0) attackerDefenderUnlockLaunched = true;
}
