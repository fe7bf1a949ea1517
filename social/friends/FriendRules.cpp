#include "social/friends/FriendRules.h"

#include <algorithm>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/GameUtils.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "career/tiers/TierData.h"
#include "career/tiers/UIChallengeTiersPage.h"
#include "config/ConfigurationManager.h"
#include "economy/types.h"
#include "engine/scene/Time.h"
#include "engine/text/TextTags.h"
#include "engine/text/Unicode.h"
#include "net/ServerConnection.h"
#include "screens/menu/main/MenuActions.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

std::string social::IdOf(const vazizo::friend_info& info) {
    return info.user_id.value_or("");
}

vazizo::friend_online social::OnlineEvent(const vazizo::friend_info& info) {
    vazizo::friend_online event;
    event.user_id = IdOf(info);
    event.display_name = info.display_name.value_or("");
    return event;
}

// --- Names

bool social::IsGuestName(std::string_view name) {
    return name.starts_with(ServerConnection::Instance()->guestPrefix);
}

static std::string WithoutNumber(const std::string& name) {
    const std::string& separator = ConfigurationManager::Instance()->GetUsernameLimitCharacters();
    return social::IsGuestName(name) ? name : GameUtils::GetSubstringBeforeLastOcurrenceOf(name, separator);
}

std::string social::ShownName(const std::string& name) {
    return engine::NeutraliseTags(WithoutNumber(name));
}

std::string social::FirstName(const std::string& name) {
    const std::string whole = WithoutNumber(name);
    return engine::NeutraliseTags(whole.substr(0, whole.find(' ')));
}

// Latin, Greek and Cyrillic capitals become small letters, and the yeh and kaf of Arabic keyboards the Persian ones.
// Zero-width non-joiners are removed, because not everybody types them.
std::string social::Folded(std::string_view name) {
    std::u32string letters = engine::ToUtf32(name);
    std::erase(letters, U'\u200C');
    for (char32_t& c : letters) {
        auto within = [c](char32_t first, char32_t last) { return c >= first && c <= last; };
        if (within(U'A', U'Z') || (within(U'À', U'Þ') && c != U'×') || within(U'Α', U'Ω') || within(U'А', U'Я'))
            c += U'a' - U'A';
        if (c == U'\u064A') c = U'\u06CC';
        if (c == U'\u0643') c = U'\u06A9';
    }
    return engine::ToUtf8(letters);
}

// --- Conditions

bool social::ServerCanBeAsked() {
    if (menus::HasInternet() && ServerConnection::Instance()->CanSendRequest()) return true;
    GameManager::Instance()->OnNetworkNotReachable();
    return false;
}

engine::Routine social::AwaitFriends() {
    constexpr float kPatience = 5;
    for (float waited = 0; PlayWithFriendsManager::Get()->IsFriendsRequesting && waited < kPatience;
         waited += engine::Time::UnscaledDelta())
        co_await engine::NextFrame();
}

bool social::IsInMenusOrPractice() {
    return GameManager::Instance()->IsOffgame() || GameManager::Instance()->IsInPracticeGameplay();
}

bool social::MayTellWhoIsOnline() {
    const std::string page = UIManager::Get()->ActivePageName();
    return page != "RewardPage" && page != "ChallengeTiersPage" &&
           PlayWithFriendsManager::Get()->CanShowPlayWithFriendsPanel();
}

// --- Challenges

vazizo::match_request social::MatchRequest(const std::string& opponentId, const std::string& opponentName, int tierId) {
    vazizo::match_request request;
    request.opponent_id = opponentId;
    request.opponent_name = opponentName;
    request.tier_id = tierId;
    return request;
}

std::shared_ptr<const TierData> social::TierOf(const vazizo::match_request& request) {
    return ConfigurationManager::Instance()->tiersData.Get(request.tier_id);
}

bool social::CanPayFee(const vazizo::match_request& request) {
    const auto tier = TierOf(request);
    return tier && PlayerData::Instance()->CanAfford(CurrencyType::SoftCurrency, tier->entryFee);
}

void social::TellNotChallengeable() {
    UIRoot::Instance()->ShowFeedbackMessage(Translate("friend_not_challengeable_title"),
                                            Translate("friend_not_challengeable_descr"), 0.58f);
}

void social::ChooseTierAgainst(const vazizo::friend_info& info, const std::string& backTo, bool fromOnlineNotice,
                               const std::string& placement) {
    GameManager& game = *GameManager::Instance();
    game.ChallengingFriendInfo = std::make_shared<vazizo::friend_info>(info);
    game.ChallengingFromOnlineNotif = fromOnlineNotice;
    *UIChallengeTiersPage::backTo = backTo;
    if (auto* analytics = placement.empty() ? nullptr : VazizoAnalyticsEvents::Instance())
        analytics->OnUIFacebookChallengeClick(placement);
    GameManager::GoToPage("ChallengeTiersPage");
}

// --- Invitations

std::vector<FacebookUser> social::RestedInvitables() {
    const PlayWithFriendsManager& friends = *PlayWithFriendsManager::Get();
    std::vector<FacebookUser> users = friends.GetInvitableList();
    std::erase_if(users, [&](const FacebookUser& user) { return !friends.CanInteractWithFriend(user.name); });
    return users;
}

std::vector<FacebookUser> social::Draw(std::vector<FacebookUser> users, int count) {
    std::vector<FacebookUser> drawn;
    while (!users.empty() && std::ssize(drawn) < count) {
        const auto next = users.begin() + engine::Random::Shared().Range(0, static_cast<int>(users.size()));
        drawn.push_back(std::move(*next));
        users.erase(next);
    }
    return drawn;
}

void social::SortByName(std::vector<FacebookUser>& users) {
    std::ranges::stable_sort(users, {}, [](const FacebookUser& user) { return engine::ListingKey(user.name); });
}

void social::StartInviteCooldown(const FacebookUser& user) {
    const int seconds = ConfigurationManager::Instance()->GetGeneralParameter("inviteFriendCooldown", 10080);
    PlayWithFriendsManager::Get()->SetFriendCooldown(user.name,
                                                     engine::DateTime::Now() + engine::TimeSpan::FromSeconds(seconds));
}

int social::ReferralCoins() {
    return ConfigurationManager::Instance()->GetGeneralParameter("facebookReferralRewardCoins", 0);
}
