#pragma once
// Where the player is: a screen or mode, and the steps that he took inside it.
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace StateManagement {

enum class State {
    Undefined,
    ApplicationLoading,
    ConnectingToServer,
    LoginPage,
    CannotConnect,
    OfflineMainPage,
    OfflinePractice,
    OfflineOptionsPage,
    ShootingRaceTutorial,
    MainPage,
    TiersPage_ShootingRace,
    TiersPage_FreeKicks,
    MatchMakingPage,
    RewardPage,
    UserProfilePanel,
    Shop,
    Customize_Hub,
    Customize_Skills,
    Customize_Balls,
    Customize_Equipments,
    OpenBagPage,
    PomPickerPage,
    FreeCoins,
    Options,
    SpinAndWin,
    Leaderboard,
    LeaderboardInfoLeague,
    Social_Friends,
    Social_Gift,
    Social_Inbox,
    ChallengeTiersPage,
    CareerPage,
    CareerTierPanel,
    CareerUnlockedPopup,
    LuckyShotReadyPopup,
    SpecialEventComingSoonPopup,
    SpecialEventEnterPopup,
    SpecialEventEnterPage,
    SpecialEventProgressPage,
    SpecialEventProgressPage_WithLeaderboard,
    SpecialEventCupRewardPage,
    SpecialEventEndPage,
    SpecialEventEndBufferPage,
    SpecialEventChampionshipInfoPopup,
    SpecialEventVipPassPanel,
    Ingame_ShootingRace,
    Ingame_FreeKicks_Striker,
    Ingame_FreeKicks_Goalkeeper,
    Ingame_Minigame_Striker,
    Ingame_Minigame_Crossbar,
    Ingame_Minigame_BoxTakedown,
    Ingame_Minigame_Goalkeeper,
    Ingame_RewardAnimation,
    Ingame_Pause,
    Ingame_LuckyShot
};

enum class ExtraState {
    None,
    FriendOnlineNotice,
    ChallengeSentNotice,
    ChallengeAcceptedNotice,
    ChallengeRefusedNotice,
    ChallengeReceivedNotice
};

struct ExtraStateData {
    ExtraState extraState = ExtraState::None;
};

using Minor = std::optional<std::string>;  // a step may have no name

struct StepDescription {
    State major = State::Undefined;
    Minor minor;

    bool operator==(const StepDescription&) const = default;
    bool EqualsTo(State otherMajor, const Minor& otherMinor) const {
        return major == otherMajor && minor == otherMinor;
    }
    std::string ToString() const;  // "MainPage|shop"
};

class AppState {
public:
    using Step = StateManagement::StepDescription;
    static constexpr char STR_SEPARATOR = '|';

    AppState(State major, Minor minor) : major_(major), steps_{std::move(minor)} {}
    explicit AppState(std::string_view text);  // as ToString gives it; throws std::invalid_argument

    State MajorState() const { return major_; }
    const Minor& MinorState() const { return steps_.back(); }
    bool SetMinorState(Minor name);  // false when that is the last step already

    // A step that doesn't exist has no name.
    int GetStepsCount() const { return static_cast<int>(steps_.size()); }
    int GetCurrentStepIdx() const { return GetStepsCount() - 1; }
    int GetOlderStepIdx() const { return 1 - GetStepsCount(); }
    bool HasPreviousStep() const { return steps_.size() > 1; }
    bool HasBack() const { return HasPreviousStep(); }
    Minor GetPreviousStep(int distance = 1) const;
    Minor GetBack() const { return GetPreviousStep(); }
    Minor GetStepFromBeginning(int index) const;

    Step StepDescription() const { return {major_, MinorState()}; }
    Step PreviousStepDescription(int distance = 1) const;
    std::vector<Step> AllStepDescriptions() const;

    // Only the state and its last step are compared.
    bool Equals(const AppState& other) const { return EqualsTo(other.StepDescription()); }
    bool EqualsTo(const Step& step) const { return StepDescription() == step; }
    bool EqualsTo(State major, const Minor& minor) const { return EqualsTo({major, minor}); }
    int GetHashCode() const;
    std::string ToString() const { return StepDescription().ToString(); }
    std::string StringDump() const;  // "MainPage: a > * > b"

private:
    State major_ = State::Undefined;
    std::vector<Minor> steps_;  // the oldest first; never empty
};

}  // namespace StateManagement
