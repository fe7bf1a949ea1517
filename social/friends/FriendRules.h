#pragma once
// Functions that the screens and notices about friends share.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Routine.h"
#include "protocol/forward.h"

struct FacebookUser;
struct TierData;

namespace social {

std::string IdOf(const vazizo::friend_info& info);  // the user id; may be empty
vazizo::friend_online OnlineEvent(const vazizo::friend_info& info);

// Names as they are shown. Text tags in them have no effect.
bool IsGuestName(std::string_view name);
std::string ShownName(const std::string& name);  // without the number at its end, except for a guest
std::string FirstName(const std::string& name);
std::string Folded(std::string_view name);  // for searching

bool ServerCanBeAsked();         // if not, shows the player a network error
engine::Routine AwaitFriends();  // ends when the list of friends has arrived, or after five seconds
bool IsInMenusOrPractice();
bool MayTellWhoIsOnline();

// ==== Challenges

vazizo::match_request MatchRequest(const std::string& opponentId, const std::string& opponentName, int tierId);
std::shared_ptr<const TierData> TierOf(const vazizo::match_request& request);  // or nullptr
bool CanPayFee(const vazizo::match_request& request);
void TellNotChallengeable();
// Opens the page where the player chooses a tier. `placement` is for the analytics.
void ChooseTierAgainst(const vazizo::friend_info& info, const std::string& backTo, bool fromOnlineNotice,
                       const std::string& placement);

// ==== Invitations

std::vector<FacebookUser> RestedInvitables();
std::vector<FacebookUser> Draw(std::vector<FacebookUser> users, int count);  // `count` of them at random, or all
void SortByName(std::vector<FacebookUser>& users);
void StartInviteCooldown(const FacebookUser& user);  // the caller saves the settings
int ReferralCoins();

}  // namespace social
