#pragma once
// Plays the server's part in a match against the bot. It answers by calling the connection's handlers at once, inside
// the call that brought the request.
#include <array>
#include <memory>
#include <string>
#include <string_view>

#include "engine/scene/Component.h"
#include "protocol/Record.h"

class UIIngamePage;
struct TierData;

class FakeServer : public engine::Component {
public:
    struct PlayerState {
        float lucky_ball_perc = 0;  // the chance that the next ball is lucky
        int shots_scored = 0;
        float player_start_chance_streak = 0;  // the chance to begin after a lost match
        int consecutiveLuckyBalls = 0;
        int shots_count = 0;

        explicit PlayerState(bool isBot) { Reset(isBot); }
        void Reset(bool isBot);
        bool DrawLuckyBall();  // for the next shot; never twice in a row
    };

    struct TricksProperties {
        int max_count = 4;                                           // tricks are numbered from 1 to below this
        std::array<int, 8> tricks_per_tier{3, 3, 3, 3, 3, 3, 3, 3};  // by tier id, from 1
    };

    struct LuckyBallProperties {
        static constexpr float basic_percentage = 12;  // the chance never grows beyond it
        static constexpr float decrease_fact = 0.5f;   // after a lucky ball
        static constexpr float increment_step = 2;     // after any other
        static constexpr float end_margin = 8;         // seconds; no ball is lucky in the last ones of a match
    };

    static FakeServer* Instance();

    engine::Ref<UIIngamePage> ingamePage;  // registers itself when it is shown; its counters are the score
    bool firstMatchAfterTutorial = false;  // the player begins, and no ball is lucky
    bool isExtraTime = false;
    std::string weather = "sun";
    int positionType = 0;

    void ReceiveMessages(const vazizo::req& message, bool isBot);
    void EndMatch();     // called each frame after the time of a shooting race has run out
    void EndBotMatch();  // called when the player has left the pitch and the results
    void Reset();
    void ActivateBot(bool /*activate*/) {}
    // Simulates the bot's shots in the seconds for which it was stopped; -1: two or three.
    void BotRandomPointsForMinimize(float secondsPassed);

    // Whether free kicks are decided; each side has `neededPointsToWin` of them before sudden death.
    static bool CheckPenaltyEnd(int playerPoints, int playerShotsCount, int opponentPoints, int opponentShotsCount,
                                int neededPointsToWin);

    int GetPlayerShotsScored() const { return playerState_.shots_scored; }
    int GetOpponentShotsScored() const { return opponentState_.shots_scored; }
    void SetWeatherCondition(const std::string& newWeather) { weather = newWeather; }
    void SetPositioningType(int value) { positionType = value; }
    int DeterminePlayerTurnTime() const;  // milliseconds
    void GenerateFakeUserInfo();          // makes up the bot's profile, and hands it to the connection
    static std::shared_ptr<TierData> GetTierDataFromStageName(std::string_view strStageName);

    void OnCreate() override;

private:
    struct Score {
        int player = 0, opponent = 0;
        int playerForBest = 0, opponentForBest = 0;  // without extra time
    };

    PlayerState& StateOf(bool isBot) { return isBot ? opponentState_ : playerState_; }
    Score CurrentScore() const;

    void EnterQueue();
    void SendGameStartingDelayed();
    void SendGameStartedDelayed();
    bool DoesPlayerStart() const;
    void CountShot(const vazizo::shot_outcome& outcome, bool isBot);
    void EndTurn(bool isBot);
    void SendEndMatchDelayed(bool playerWins, int playerHits, int oppHits, int playerHitsForBest, int oppHitsForBest);
    void StartExtraTime(const Score& score);
    engine::Routine SendExtraTimeDelayed();
    void ReportEnd(int stars, const Score& score, bool quit);

    PlayerState playerState_{false}, opponentState_{true};
    TricksProperties tricksProperties_;
    std::shared_ptr<TierData> tierData_;
    vazizo::Nested<vazizo::user_data> botFakeUserData_;
    bool matchOn_ = false;
    bool lastShot_ = false;   // the time is over: no turn starts any more
    int penaltiesCount_ = 0;  // turns since the roles were swapped
    int shotsToSwap_ = 1;
    double startExtraTime_ = 0;  // server time, in milliseconds
    double safeTimer_ = 0;       // game time until which the last balls may fly
};
