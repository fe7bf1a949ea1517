#include "app/state/AppState.h"

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

#include "engine/base/Hash.h"
#include "engine/base/Text.h"

namespace StateManagement {

static constexpr std::string_view kStateNames[] = {"Undefined",
                                                   "ApplicationLoading",
                                                   "ConnectingToServer",
                                                   "LoginPage",
                                                   "CannotConnect",
                                                   "OfflineMainPage",
                                                   "OfflinePractice",
                                                   "OfflineOptionsPage",
                                                   "ShootingRaceTutorial",
                                                   "MainPage",
                                                   "TiersPage_ShootingRace",
                                                   "TiersPage_FreeKicks",
                                                   "MatchMakingPage",
                                                   "RewardPage",
                                                   "UserProfilePanel",
                                                   "Shop",
                                                   "Customize_Hub",
                                                   "Customize_Skills",
                                                   "Customize_Balls",
                                                   "Customize_Equipments",
                                                   "OpenBagPage",
                                                   "PomPickerPage",
                                                   "FreeCoins",
                                                   "Options",
                                                   "SpinAndWin",
                                                   "Leaderboard",
                                                   "LeaderboardInfoLeague",
                                                   "Social_Friends",
                                                   "Social_Gift",
                                                   "Social_Inbox",
                                                   "ChallengeTiersPage",
                                                   "CareerPage",
                                                   "CareerTierPanel",
                                                   "CareerUnlockedPopup",
                                                   "LuckyShotReadyPopup",
                                                   "SpecialEventComingSoonPopup",
                                                   "SpecialEventEnterPopup",
                                                   "SpecialEventEnterPage",
                                                   "SpecialEventProgressPage",
                                                   "SpecialEventProgressPage_WithLeaderboard",
                                                   "SpecialEventCupRewardPage",
                                                   "SpecialEventEndPage",
                                                   "SpecialEventEndBufferPage",
                                                   "SpecialEventChampionshipInfoPopup",
                                                   "SpecialEventVipPassPanel",
                                                   "Ingame_ShootingRace",
                                                   "Ingame_FreeKicks_Striker",
                                                   "Ingame_FreeKicks_Goalkeeper",
                                                   "Ingame_Minigame_Striker",
                                                   "Ingame_Minigame_Crossbar",
                                                   "Ingame_Minigame_BoxTakedown",
                                                   "Ingame_Minigame_Goalkeeper",
                                                   "Ingame_RewardAnimation",
                                                   "Ingame_Pause",
                                                   "Ingame_LuckyShot"};
static_assert(std::size(kStateNames) == static_cast<size_t>(State::Ingame_LuckyShot) + 1);

static std::string StateName(State state) {
    return std::string(kStateNames[static_cast<size_t>(state)]);
}

std::string StepDescription::ToString() const {
    return minor ? StateName(major) + AppState::STR_SEPARATOR + *minor : StateName(major);
}

AppState::AppState(std::string_view text) {
    if (text.empty())
        throw std::invalid_argument(
            "stringState must contain a valid AppState description so it cannot be null or empty");
    std::vector<std::string> parts = engine::Split(text, STR_SEPARATOR);
    auto name = std::ranges::find(kStateNames, parts[0]);
    if (name == std::end(kStateNames))
        throw std::invalid_argument(
            "stringState must contain a valid AppState description, so the major state part must be a valid \"State\" "
            "enum");
    major_ = static_cast<State>(name - kStateNames);
    steps_.push_back(parts.size() > 1 ? Minor(parts[1]) : std::nullopt);
}

bool AppState::SetMinorState(Minor name) {
    if (name == MinorState()) return false;
    steps_.push_back(std::move(name));
    return true;
}

Minor AppState::GetPreviousStep(int distance) const {
    return PreviousStepDescription(distance).minor;
}

Minor AppState::GetStepFromBeginning(int index) const {
    return index < GetStepsCount() ? steps_[std::max(index, 0)] : std::nullopt;
}

AppState::Step AppState::PreviousStepDescription(int distance) const {
    int index = GetCurrentStepIdx() - std::abs(distance);
    return index >= 0 ? Step{major_, steps_[index]} : Step{};
}

std::vector<AppState::Step> AppState::AllStepDescriptions() const {
    std::vector<Step> all;
    for (const Minor& step : steps_) all.push_back({major_, step});
    return all;
}

int AppState::GetHashCode() const {
    return engine::Hash32(StateName(major_) + MinorState().value_or(""));
}

std::string AppState::StringDump() const {
    std::string dump = StateName(major_) + ": ";
    for (size_t i = 0; i < steps_.size(); ++i) dump += (i ? " > " : "") + steps_[i].value_or("*");
    return dump;
}

}  // namespace StateManagement
