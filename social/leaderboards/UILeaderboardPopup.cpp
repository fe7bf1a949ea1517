#include "social/leaderboards/UILeaderboardPopup.h"

#include <algorithm>
#include <set>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/resources/ResourcesUnloaderManager.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "net/ServerConnection.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "social/friends/FriendRules.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/leaderboards/UIBoardEmblem.h"
#include "social/leaderboards/UILeaderboardList.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"
#include "ui/widgets/ButtonStateSwapper.h"

using Board = LeaderboardCategories;
using Entries = UILeaderboardList::Entries;

DESCRIBE(UILeaderboardPopup, UIWindow) {
    FIELDS(list, emblem, ScrollerRoot, tfTitle, tfNoResults, tfCompetitionEnd, btLeagueTab, btFriendsTab, btCountryTab,
           btWorldTab, btInfo, btLastWeek, btInviteFriends, noResultsGo, challengeSentFxPrefab, prizes);
    METHODS(Signal_OnBackRelease, Signal_OnLeagueTabRelease, Signal_OnFriendsTabRelease, Signal_OnCountryTabRelease,
            Signal_OnWorldTabRelease, Signal_OnInfoRelease, Signal_OnLastWeekResultsRelease,
            Signal_OnInviteFriendsRelease, OnLeaderboardLastWeekPanelAppeared, OnStartRemoveLastWeekResultPanel,
            OnLastWeekResultPanelRemoved, ResetLastSavedScrollerItemIdx, SaveLastSavedScrollerItemIdx,
            IsPageEnterAnimDone);
}

// A leaderboard's rows, and the notice above them if there is one.
struct UILeaderboardPopup::Listing {
    Entries rows;
    std::optional<vazizo::leaderboard_entry> own;
    std::string noResultsKey;
    bool invites = false;
};

namespace {

struct BoardRows {
    const Entries &top, &own;
};

BoardRows RowsOf(const vazizo::leaderboard& data, Board board) {
    switch (board) {
        case Board::League:
            return {data.top_league_leaderboard, data.user_league_leaderboard};
        case Board::Friends:
            return {data.top_friends_leaderboard, data.user_friends_leaderboard};
        case Board::Country:
            return {data.top_country_leaderboard, data.user_country_leaderboard};
        default:
            return {data.top_world_leaderboard, data.user_world_leaderboard};
    }
}

bool IsOnSocialNetwork() {
    return PlayerData::Instance()->loginData.realm == vazizo::create_session::realm_enum::facebook;
}

vazizo::leaderboard_entry FriendInfoToLeaderboardEntry(const vazizo::friend_info& info) {
    vazizo::leaderboard_entry entry;
    entry.user_id = info.user_id;
    entry.facebook_id = info.facebook_id;
    entry.display_name = info.display_name;
    entry.level = info.level;
    return entry;
}

void AppendUnrankedFriends(Entries& rows, const std::vector<vazizo::friend_info>& friends) {
    std::set<std::string> listed;
    for (const vazizo::leaderboard_entry& row : rows) listed.insert(row.user_id.value_or(""));
    for (const vazizo::friend_info& info : friends) {
        const std::string id = info.user_id.value_or("");
        if (listed.insert(id.empty() ? info.facebook_id : id).second)
            rows.push_back(FriendInfoToLeaderboardEntry(info));
    }
}

}  // namespace

// --- Showing and hiding

void UILeaderboardPopup::Signal_OnShow() {
    const ConfigurationManager& tables = *ConfigurationManager::Instance();
    const bool hasFriends = tables.IsLeaderboardFriendsEnabled(), hasWorld = tables.IsLeaderboardWorldEnabled();
    Show(btFriendsTab, hasFriends);
    Show(btWorldTab, hasWorld);
    Show(prizes, leaderboards::WeeksAreSettled());
    Show(btLastWeek, leaderboards::WeeksAreSettled());
    *UserLeagueIdx = PlayerData::Instance()->userData.league;
    lastCountdown_ = -1;

    changeTabForBestResults_ = false;
    if (!std::exchange(isInitialized_, true)) board_ = GetSavedLeaderboardCategoryTab();
    if ((board_ == Board::World && !hasWorld) || (board_ == Board::Friends && !(hasFriends && IsOnSocialNetwork())))
        board_ = Board::Country;

    UISound::Panel();
    TellPage("OnBigPanelAppearing");
    startRemoveMsgSent_ = false;
    Enter();
    if (*NoEnterAnim) Anim()->Play("PopupEnter", 0, 1);
    SetupBoard();
    RaisePromotionEvent(VazizoPromoEventIds::EVENT_ENTER_LEADERBOARDS);
}

void UILeaderboardPopup::OnEntered() {
    TellPage("OnLeaderboardPopupAppeared");
}

void UILeaderboardPopup::ClosePopupInternal() {
    if (exiting) return;
    SaveLastSavedScrollerItemIdx();
    StopFill();
    startRemoveMsgSent_ = true;
    TellPage("OnStartRemoveBigPanel");
    UISound::Panel();
    Close();
}

void UILeaderboardPopup::OnLeft() {
    RaisePromotionEvent(VazizoPromoEventIds::EVENT_LEAVE_LEADERBOARDS);
    Remove();
    if (auto* unloader = ResourcesUnloaderManager::Get()) unloader->RequestUnloadUnusedAssetsNow();
}

void UILeaderboardPopup::Signal_OnHide() {
    SaveLastSavedScrollerItemIdx();
    StopFill();
    data_.reset();
    *NoEnterAnim = false;
    UIRoot& root = *UIRoot::Instance();
    root.RemoveLeaderboardLastResultsPanel();
    root.RemoveUserInfoPanel(true);
    root.RemoveLeaderboardInfoLeaguePanel();
    root.RemoveLeaderboardInfoPanel();
}

void UILeaderboardPopup::OnDisable() {
    if (!std::exchange(startRemoveMsgSent_, true)) TellPage("OnStartRemoveBigPanel");
    TellPage("OnBigPanelRemoved");
}

void UILeaderboardPopup::OnFrame() {
    if (lastCountdown_ >= 0 && engine::Time::Now() - lastCountdown_ <= 1) return;
    lastCountdown_ = engine::Time::Now();
    const float left = leaderboards::WeeksAreSettled() ? GameManager::Instance()->TimeToNextCompetition() : -1;
    tfCompetitionEnd->SetText(
        left < 0 ? "" : Translate("ranking_season_ends_in", GameManager::GetTimeString(std::floor(left))));
}

// --- Choosing the leaderboard

Board UILeaderboardPopup::GetSavedLeaderboardCategoryTab() {
    if (savedBoard_ == Board::NONE) {
        savedBoard_ = ConfigurationManager::Instance()->IsLeaderboardWorldEnabled() ? Board::World : Board::Country;
        changeTabForBestResults_ = true;
    }
    return savedBoard_;
}

void UILeaderboardPopup::LeaderboardDataResponse(const vazizo::leaderboard& data) {
    data_ = data;
    waitingForData_ = false;
    const std::optional<Board> best =
        std::exchange(changeTabForBestResults_, false) ? BoardWithBestPrize() : std::nullopt;
    if (!best) return ShowEmblem();
    board_ = savedBoard_ = *best;
    if (Owner().IsActive() && !exiting) SetupBoard();
}

// Where the player wins most; nullopt if that is the world's leaderboard, or if the best two are equal.
std::optional<Board> UILeaderboardPopup::BoardWithBestPrize() const {
    auto worth = [this](Board board) -> int64_t {
        const Entries& own = RowsOf(*data_, board).own;
        if (own.empty() || (board == Board::Friends && !IsOnSocialNetwork()) ||
            (board == Board::World && !ConfigurationManager::Instance()->IsLeaderboardWorldEnabled()))
            return -1;
        return leaderboards::WorthOfRank(board, static_cast<int>(own[0].league), static_cast<int>(own[0].rank));
    };
    std::array boards{Board::League, Board::Friends, Board::Country, Board::World};
    std::ranges::sort(boards, std::greater(), worth);
    if (boards[0] == Board::World || worth(boards[0]) == worth(boards[1])) return std::nullopt;
    return boards[0];
}

void UILeaderboardPopup::SwitchTo(Board board) {
    board_ = savedBoard_ = board;
    ResetLastSavedScrollerItemIdx();
    SetupBoard();
}

void UILeaderboardPopup::SetupBoard() {
    btLeagueTab->SetSelected(board_ == Board::League);
    btFriendsTab->SetSelected(board_ == Board::Friends);
    btCountryTab->SetSelected(board_ == Board::Country);
    btWorldTab->SetSelected(board_ == Board::World);
    ShowEmblem();
    tfTitle->SetText(Translate(leaderboards::BoardKey(board_)));
    SetupPrizesSection();
    StopFill();
    fill_ = StartRoutine(FillScroller());
}

// Neutral until the server's answer names the league and the country.
void UILeaderboardPopup::ShowEmblem() const {
    if (!data_) return emblem->Setup(board_);
    emblem->Setup(board_, static_cast<int>(data_->league),
                  data_->country.value_or(PlayerData::Instance()->userData.country_code));
}

void UILeaderboardPopup::SetupPrizesSection() {
    for (int step = 1; step <= leaderboards::kPrizeSteps; ++step) {
        const leaderboards::Prize prize = leaderboards::PrizeOf(board_, static_cast<int>(*UserLeagueIdx), step);
        engine::SceneObject& row = *prizes->Owner().FindChild(engine::Str("prize", step));
        row.SetActive(prize.lastRank > 0);
        row.FindChild("tfNum")->Get<engine::Text>()->SetText(prize.firstRank == prize.lastRank
                                                                 ? engine::Str(prize.firstRank)
                                                                 : engine::Str(prize.firstRank, "-", prize.lastRank));
        row.FindChild("layoutGroup/tfLabel")
            ->Get<engine::Text>()
            ->SetText(Vosk::Core::StringUtils::FormatGroupSeparator(prize.amount));
        Show(row.FindChild("layoutGroup/icons/icon_cash"), prize.isCash);
        Show(row.FindChild("layoutGroup/icons/icon_coin"), !prize.isCash);
    }
}

// --- Filling the list

engine::Routine UILeaderboardPopup::FillScroller() {
    btInfo->interactable = data_ || board_ != Board::League;
    ShowNoResults({});
    list->BeginFill();
    co_await engine::NextFrame();
    co_await AwaitData();
    while (entering) co_await engine::NextFrame();
    if (!data_) {
        list->GiveUp();
        co_return;
    }
    btInfo->interactable = true;
    if (std::exchange(*UserLeagueIdx, data_->league) != data_->league) SetupPrizesSection();
    const PlayWithFriendsManager& friends = *PlayWithFriendsManager::Get();
    const bool lacksFriends = board_ == Board::Friends && friends.IsFriendsRequesting;
    const Listing listing = ListBoard();
    ShowNoResults(listing);
    co_await list->Fill(listing.rows, listing.own, board_ == Board::Friends, savedPosition_);

    if (!lacksFriends) co_return;
    while (friends.IsFriendsRequesting) co_await engine::NextFrame();
    SaveLastSavedScrollerItemIdx();
    SetupBoard();  // their answer was late
}

engine::Routine UILeaderboardPopup::AwaitData() {
    constexpr float kAnswerSeconds = 10;
    if (!data_) {
        // The leaderboard of a week that is over doesn't change any more.
        const GameManager& game = *GameManager::Instance();
        const vazizo::leaderboard* kept = leaderboards::WeeksAreSettled() && game.TimeToNextCompetition() < 2
                                              ? game.GetSavedLeaderboardData()
                                              : nullptr;
        waitingForData_ = true;
        if (kept)
            LeaderboardDataResponse(*kept);
        else
            ServerConnection::Instance()->GetLeaderboardRequest();
        const double asked = engine::Time::SinceStartup();
        do co_await engine::NextFrame();  // at least once: the answer may have begun another fill
        while (waitingForData_ && engine::Time::SinceStartup() - asked <= kAnswerSeconds);
        waitingForData_ = false;
    }
    if (board_ == Board::Friends) co_await social::AwaitFriends();
}

void UILeaderboardPopup::StopFill() {
    fill_.Stop();
    list->GiveUp();
    waitingForData_ = false;
}

UILeaderboardPopup::Listing UILeaderboardPopup::ListBoard() const {
    const BoardRows board = RowsOf(*data_, board_);
    Listing listing{.rows = board.top};
    if (!board.own.empty()) listing.own = board.own[0];
    const auto player = std::ranges::find_if(board.top, UILeaderboardList::IsPlayer);
    if (board_ == Board::Friends && !listing.own && player != board.top.end()) listing.own = *player;
    const bool hasPlayed = listing.own.has_value();
    if (!hasPlayed) listing.noResultsKey = "ranking_no_results";
    if (board_ != Board::Friends) return listing;

    static const std::vector<vazizo::friend_info> nobody;
    const PlayWithFriendsManager* manager = PlayWithFriendsManager::Instance();
    const std::vector<vazizo::friend_info>& friends = manager ? manager->GetFriendsList() : nobody;
    if (std::ranges::all_of(board.top, UILeaderboardList::IsPlayer)) {  // the player isn't listed alone
        if (board.top.size() == 1) listing = {};
        listing.invites = friends.empty();
        listing.noResultsKey = engine::Str("ranking_no_results_", listing.invites ? "invite" : "challenge", "_friends",
                                           hasPlayed ? "" : "_not_won");
    }
    AppendUnrankedFriends(listing.rows, friends);
    return listing;
}

void UILeaderboardPopup::ShowNoResults(const Listing& listing) {
    constexpr float kListTop = -282, kListTopBelowNotice = -362;
    const bool shown = !listing.noResultsKey.empty();
    Show(noResultsGo, shown);
    Show(btInviteFriends, listing.invites);
    if (shown) tfNoResults->SetText(Translate(listing.noResultsKey));
    const float gained = prizes->Owner().IsActiveSelf() ? 0 : prizes->Height();
    ScrollerRoot->SetOffsetMax({ScrollerRoot->OffsetMax().x, (shown ? kListTopBelowNotice : kListTop) + gained});
}

void UILeaderboardPopup::SaveLastSavedScrollerItemIdx() {
    if (!list->IsFilling() && !list->ShownEntries().empty()) savedPosition_ = list->Position();
}

void UILeaderboardPopup::UpdateFriendStatus(const vazizo::friend_info& info) {
    list->UpdateFriendStatus(info);
}

void UILeaderboardPopup::OnLeaderboardLastWeekPanelAppeared() {
    list->ShowRows(false);
}

void UILeaderboardPopup::OnStartRemoveLastWeekResultPanel() {
    list->ShowRows(true);
}

void UILeaderboardPopup::StartChallengeSentFxPrefab(const engine::Vector3& position) {
    UISound::Play("menu_selected_opponent");
    const engine::Ref<engine::SceneObject> sparks = engine::World::Clone(*challengeSentFxPrefab, &Owner());
    sparks->SetPosition(position);
    StartRoutine([](engine::Ref<engine::SceneObject> effect) -> engine::Routine {
        co_await engine::Seconds(4);
        if (effect) effect->Destroy();
    }(sparks));
}

// --- Buttons

void UILeaderboardPopup::Signal_OnBackRelease() {
    if (Press()) ClosePopupInternal();
}

void UILeaderboardPopup::Signal_OnLeagueTabRelease() {
    if (Press()) SwitchTo(Board::League);
}

void UILeaderboardPopup::Signal_OnCountryTabRelease() {
    if (Press()) SwitchTo(Board::Country);
}

void UILeaderboardPopup::Signal_OnWorldTabRelease() {
    if (Press()) SwitchTo(Board::World);
}

void UILeaderboardPopup::Signal_OnFriendsTabRelease() {
    if (!Press()) return;
    ZireriZadoruzi* network = ZireriZadoruzi::Instance();
    if (!IsOnSocialNetwork())
        UIRoot::Instance()->ShowFacebookInviteLoginPanel();
    else if (network && !network->CheckPermission("user_friends"))
        network->RequestPermission({}, "user_friends");
    else
        SwitchTo(Board::Friends);
}

void UILeaderboardPopup::Signal_OnInfoRelease() {
    if (!Press()) return;
    if (board_ == Board::League)
        UIRoot::Instance()->ShowLeaderboardInfoLeaguePanel();
    else
        UIRoot::Instance()->ShowLeaderboardInfoPanel(static_cast<int>(board_));
}

void UILeaderboardPopup::Signal_OnLastWeekResultsRelease() {
    if (!waitingForData_ && Press()) UIRoot::Instance()->ShowLeaderboardLastResultsPanel(static_cast<int>(board_));
}

void UILeaderboardPopup::Signal_OnInviteFriendsRelease() {
    if (!Press(Gate::None)) return;
    UIRoot::Instance()->ShowFriendsInvitePanel("LeaderboardPopup");
    ClosePopupInternal();
}
