// Bookkeeping of rewards, leaderboards and promotions, and messages to the open screens.
#include <algorithm>
#include <span>

#include "app/GameManager.h"
#include "app/HeldMoney.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/native/PluginsUtils.h"
#include "customization/types.h"
#include "economy/goods/ProductData.h"
#include "engine/device/DeviceProfile.h"
#include "engine/storage/Settings.h"
#include "net/ServerConnection.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "protocol/leaderboard.h"
#include "services/notices/NotificationData.h"
#include "services/notices/NotificationsManager.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIPanel.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"

using namespace engine;

// --- Rewards

static bool HasAmount(const GameManager::Prize& prize) {
    return prize && prize->Amount() > 0;
}

bool GameManager::MustDelayUserInfoUpdate() {
    return *CompetitionAwardResultList || *FirstSessionGiftAvailable || HasAmount(*UpgradeGamePrize) ||
           HasAmount(*FacebookLoginPrize) || !FacebookInviteRewardList->empty();
}

void GameManager::CheckUserInfoUpdateDataDelayed() {
    ServerConnection* connection = ServerConnection::Instance();
    if (!connection || MustDelayUserInfoUpdate()) return;
    for (const auto& update : std::exchange(*userInfoUpdateDataDelayed, {})) connection->UserInfoUpdated(update);
}

void GameManager::OnWelcomeBonusReceived(int amount, const std::string& prizeType) {
    if (prizeType == "cash" || prizeType == "coins")
        *WelcomeBonusPrize = std::make_shared<HeldMoney>(prizeType == "cash", amount, true);
}

void GameManager::OnConsolationPrizeReceived(const vazizo::user_info_update* updateData) {
    if (!updateData) return;
    UIRoot::Instance()->ShowAcquisitionFeedback(
        Translate("consolation_prize_title"), Translate("consolation_prize_desc"),
        static_cast<int>(updateData->delta_amount), updateData->type == PlayerData::UpdateType::cash, 3, true, false);
}

// --- Leaderboards

static const std::string& SignedInId() {
    return PlayerData::Instance()->userData.id;
}

void GameManager::OnLeaderboardDataReceived(const vazizo::leaderboard& data) {
    savedLeaderboardsData_ = data;
    savedLeaderboardUserId_ = SignedInId();
    savedLeaderboardDataCompetitionId_ = ServerConnection::Instance()->CompetitionId;
}

const vazizo::leaderboard* GameManager::GetSavedLeaderboardData() const {
    bool isCurrent = savedLeaderboardUserId_ == SignedInId() &&
                     savedLeaderboardDataCompetitionId_ == ServerConnection::Instance()->CompetitionId;
    return savedLeaderboardsData_ && isCurrent ? &*savedLeaderboardsData_ : nullptr;
}

// `first` and `last` return the first and the last rank that win the prize of a step, 1 to 4.
template <class Getter, class... Board>
static int AwardIndex(int rank, Getter first, Getter last, Board... board) {
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    for (int step = 1; step <= 4; ++step)
        if ((configuration.*first)(board..., step) <= rank && rank <= (configuration.*last)(board..., step))
            return step - 1;
    return -1;
}

int GameManager::GetLeaderboardWorldAwardIdx(int rank) const {
    return AwardIndex(rank, &ConfigurationManager::GetLeaderboardWorldPrizePlacementMin,
                      &ConfigurationManager::GetLeaderboardWorldPrizePlacementMax);
}

int GameManager::GetLeaderboardCountryAwardIdx(int rank) const {
    return AwardIndex(rank, &ConfigurationManager::GetLeaderboardCountryPrizePlacementMin,
                      &ConfigurationManager::GetLeaderboardCountryPrizePlacementMax);
}

int GameManager::GetLeaderboardFriendsAwardIdx(int rank) const {
    return AwardIndex(rank, &ConfigurationManager::GetLeaderboardFriendsPrizePlacementMin,
                      &ConfigurationManager::GetLeaderboardFriendsPrizePlacementMax);
}

int GameManager::GetLeaderboardLeagueAwardIdx(int league, int rank) const {
    return AwardIndex(rank, &ConfigurationManager::GetLeaderboardLeaguePrizePlacementMin,
                      &ConfigurationManager::GetLeaderboardLeaguePrizePlacementMax, league);
}

std::optional<vazizo::leaderboard_award> GameManager::GetLeaderboardAward(
    const vazizo::leaderboard_result* result) const {
    using Board = vazizo::leaderboard_result::result_type;
    if (!result) return vazizo::leaderboard_award{};
    const int rank = static_cast<int>(result->rank);
    int index = -1;
    if (result->type == Board::friends_t) index = GetLeaderboardFriendsAwardIdx(rank);
    if (result->type == Board::country_t) index = GetLeaderboardCountryAwardIdx(rank);
    if (result->type == Board::world_t) index = GetLeaderboardWorldAwardIdx(rank);
    if (result->type == Board::league_t) index = GetLeaderboardLeagueAwardIdx(static_cast<int>(result->league), rank);
    if (index < 0 || index >= std::ssize(result->award)) return {};
    return result->award[index];
}

static constexpr const char* kLastCompetitionKey = "last_competition_match_played";

bool GameManager::PlayedInCurrentCompetition() const {
    return Settings::Shared().GetInt(kLastCompetitionKey, -1) == int64_t{ServerConnection::Instance()->CompetitionId};
}

void GameManager::SetPlayedInCurrentCompetition() {
    Settings::Shared().SetInt(kLastCompetitionKey, static_cast<int>(ServerConnection::Instance()->CompetitionId));
}

// --- Flags and dates

static int ReadMark(const std::string& name) {
    return Settings::Shared().GetInt(SignedInId() + name, -1);
}

static void SaveMark(const std::string& name, int value) {
    Settings::Shared().SetInt(SignedInId() + name, value);
    Settings::Shared().Save();
}

// A date is saved as one number for each part: the first three parts, or all six.
static constexpr std::pair<const char*, int DateTime::Parts::*> kDateMarks[] = {
    {"_year", &DateTime::Parts::year}, {"_month", &DateTime::Parts::month}, {"_day", &DateTime::Parts::day},
    {"_hour", &DateTime::Parts::hour}, {"_min", &DateTime::Parts::minute},  {"_secs", &DateTime::Parts::second}};

static bool ReadDateMarks(const std::string& name, int count, DateTime& date) {
    DateTime::Parts parts;
    for (const auto& [suffix, part] : std::span(kDateMarks, count)) parts.*part = ReadMark(name + suffix);
    return parts.year > 0 && DateTime::Make(parts, date);
}

static void SaveDateMarks(const std::string& name, int count) {
    const DateTime::Parts now = DateTime::Now().GetParts();
    for (const auto& [suffix, part] : std::span(kDateMarks, count)) SaveMark(name + suffix, now.*part);
}

bool GameManager::GetLastFacebookFriendsInviteDate(DateTime& date) const {
    return ReadDateMarks("_friends_invited", 3, date);
}

void GameManager::SaveLastFacebookFriendsInviteDate() {
    SaveDateMarks("_friends_invited", 3);
}

bool GameManager::FacebookInviteLoginAlreadyShown(int level) const {
    return ReadMark(Str("_fb_InviteLogin_", level)) == 1;
}

void GameManager::SetFacebookInviteLoginAlreadyShown(int level) {
    SaveMark(Str("_fb_InviteLogin_", level), 1);
}

bool GameManager::GetPromoStartDate(const std::string& promoId, DateTime& date) const {
    return ReadDateMarks(promoId + "_startdate", 6, date);
}

void GameManager::SavePromoStartDate(const std::string& promoId) {
    SaveDateMarks(promoId + "_startdate", 6);
}

int GameManager::GetPromoStartLevel(const std::string& promoId) const {
    return ReadMark(promoId + "_startlevel");
}

void GameManager::SavePromoStartLevel(const std::string& promoId) {
    SaveMark(promoId + "_startlevel", PlayerData::Instance()->userData.Level());
}

static std::string TriggerMark(const std::string& promoId, int level) {
    return Str(promoId, "_rewardtrigger_", level);
}

bool GameManager::PromoRewardTriggerDone(const std::string& promoId, int level) const {
    return ReadMark(TriggerMark(promoId, level)) == 1;
}

void GameManager::SavePromoRewardTriggerDone(const std::string& promoId, int level) {
    SaveMark(TriggerMark(promoId, level), 1);
}

// --- Promotions

// The player levels at which the promotion gives a reward.
static std::vector<int> RewardLevels(const std::string& promoId, int startLevel) {
    std::vector<int> levels;
    for (const std::string& trigger : Split(ConfigurationManager::Instance()->GetPromoRewardTriggers(promoId), ','))
        if (int offset; Parse(trigger, offset)) levels.push_back(startLevel + offset);
    return levels;
}

bool GameManager::IsPromoAlreadyPurchased(const std::string& promoId) const {
    const auto product = ConfigurationManager::Instance()->GetProductInfo(promoId);
    return product && PlayerData::Instance()->OwnProduct(product->productId);
}

bool GameManager::IsPromoResumableForRewardTrigger(const std::string& promoId) const {
    const int reached = PlayerData::Instance()->userData.Level();
    return std::ranges::any_of(RewardLevels(promoId, GetPromoStartLevel(promoId)), [&](int level) {
        return reached < level || (reached == level && !PromoRewardTriggerDone(promoId, level));
    });
}

bool GameManager::CheckPromoRewardTrigger() const {
    const std::string& promoId = *PromoPackName;
    const int reached = PlayerData::Instance()->userData.Level();
    return !promoId.empty() && std::ranges::count(RewardLevels(promoId, GetPromoStartLevel(promoId)), reached) > 0 &&
           !PromoRewardTriggerDone(promoId, reached);
}

void GameManager::OnResetPromotions() {
    for (const std::string& promoId : ConfigurationManager::Instance()->extraProductsList) {
        Settings::Shared().Delete(SignedInId() + promoId + "_startdate_year");
        if (const int start = GetPromoStartLevel(promoId); start > 0)
            for (int level : RewardLevels(promoId, start))
                Settings::Shared().Delete(SignedInId() + TriggerMark(promoId, level));
    }
}

float GameManager::GetPromoElapseTime() const {
    const float left = *PromoDataReceiveTime - PluginsUtils::GetNativeRealtimeSinceStartup() + *PromoDuration;
    return *PromoDuration < 1 || left < 0 ? -1 : left;
}

void GameManager::TriggerLevelUpPromotionEvents() {
    RaiseLevelUpPromotionEvents(PlayerData::Instance()->userData.Level() + 1);
}

// --- Screens

static void TellOpenScreens(std::string_view message) {
    const UIManager* screens = UIManager::Get();
    if (!screens || !screens->ActivePage()) return;
    screens->ActivePage()->Owner().Send(message);
    if (UIPopup* popup = screens->FrontPopup()) popup->Owner().Send(message);
    if (const UIRoot* root = UIRoot::Instance())
        for (const auto& panel : std::vector(root->GetActivePanelList()))
            if (panel) panel->Owner().Send(message);
}

void GameManager::UpdateUiForPromo() {
    TellOpenScreens("OnUpdatePromo");
}

void GameManager::UpdateUiForJuskPromo() {
    TellOpenScreens("OnUpdateUiForJuskPromo");
}

void GameManager::OnChangeLanguage() {
    if (!UIManager::Get()) return;
    if (ServerConnection* connection = ServerConnection::Instance()) connection->ChangeLocaleRequest();
    TellOpenScreens("OnChangeLanguage");
}

bool GameManager::CanIgnorePanel() const {
    const NotificationsManager* notices = NotificationsManager::Instance();
    return notices && (notices->IsShowingNotificationOfType(NotificationType::FriendOnline) ||
                       notices->IsShowingNotificationOfType(NotificationType::FriendChallange));
}

std::string GameManager::GetCustomizeUICategoryName(EquipmentUICategories cat) {
    switch (cat) {
        case EquipmentUICategories::style:
            return Translate("items_cat_style");
        case EquipmentUICategories::outfit:
            return Translate("items_cat_outfits");
        case EquipmentUICategories::addon:
            return Translate("items_cat_addons");
    }
    return {};
}

std::string GameManager::GetGameVersionString() {
    const ServerConnection* connection = ServerConnection::Instance();
    const int build = *ServerConnection::CLIENT_VERSION;
    // Isolated as left-to-right text: its parts keep their order inside Persian text, too.
    return Str("\u2066", PluginsUtils::GetVersionString(), " - ", build, " - (", PluginsUtils::GetVersionType(), "-M",
               ConfigurationManager::Instance()->GetClientVersionId(build), ") - ",
               connection->currentServerData.display_name, connection->currentServerID, " - ",
               DeviceProfile::Current().processor, " (CFG:", ConfigurationManager::GetUsedConfigurationVersion(),
               ")\u2069");
}
