#pragma once
// Small types of the connection. They are here so that headers needn't include a whole class for them. Some classes
// have aliases, such as ServerConnection::ClientState.
#include <string>

#include "engine/base/EnumNames.h"

enum class ClientState { Offline = -1, Connecting, Logging, Matching, Playing, Rematching, Offgame };

// Why a login runs.
enum class ConnectionSituation {
    None = -1,
    Facebook,
    FacebookPrize,
    FacebookFromOptions,
    FacebookFromShare,
    Guest,
    Google,
    Tessaron
};

// Kinds of match that leave a record, so that a match is reported later if the app was killed during it.
enum class PendingMatch { Bot, Minigame };

enum class EndGameStatus { Invalid = -1, Winner, Looser, Draw };

// How the last match ended for the player.
struct EndGameResult {
    using EndGameStatus = ::EndGameStatus;

    EndGameStatus status = EndGameStatus::Winner;
    int playerPoints = 0, opponentPoints = 0;

    void Reset() { *this = {EndGameStatus::Invalid, 0, 0}; }
    bool GetGameWon() const { return status == EndGameStatus::Winner; }
    bool GetGameLost() const { return status == EndGameStatus::Looser; }
    void SetMatchWon() { status = EndGameStatus::Winner; }
    void SetMatchLost() { status = EndGameStatus::Looser; }
    void SetMatchDraw() { status = EndGameStatus::Draw; }
    void SetMatchWon(int player, int opponent) { *this = {EndGameStatus::Winner, player, opponent}; }
    void SetMatchLost(int player, int opponent) { *this = {EndGameStatus::Looser, player, opponent}; }
    void SetMatchDraw(int points) { *this = {EndGameStatus::Draw, points, points}; }
    void SetScores(int player, int opponent) { *this = {status, player, opponent}; }
    std::string ToString() const;
};

template <>
struct engine::EnumNames<ClientState> {
    static constexpr EnumName<ClientState> names[] = {
        {"Offline", ClientState::Offline}, {"Connecting", ClientState::Connecting},
        {"Logging", ClientState::Logging}, {"Matching", ClientState::Matching},
        {"Playing", ClientState::Playing}, {"Rematching", ClientState::Rematching},
        {"Offgame", ClientState::Offgame}};
};
template <>
struct engine::EnumNames<EndGameStatus> {
    static constexpr EnumName<EndGameStatus> names[] = {{"Invalid", EndGameStatus::Invalid},
                                                        {"Winner", EndGameStatus::Winner},
                                                        {"Looser", EndGameStatus::Looser},
                                                        {"Draw", EndGameStatus::Draw}};
};
