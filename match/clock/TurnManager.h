#pragma once
// The match's clock: whose turn it is, and how long the turn or the whole match still lasts. It also holds what the
// screens show of the opponent. On the match manager's own object.
#include <memory>
#include <string>
#include <string_view>

#include "engine/scene/Component.h"

namespace engine {
class Sprite;
}

class TurnManager : public engine::Component {
public:
    // Only the player; turns of a fixed length; both at once against one timer; one shoots and one keeps goal.
    enum class TurnSwapLogic { OnlyPlayer, Alternate, Together, AttackerDefender };
    enum class TurnType { Undefined = -1, Player, Opponent };
    using Picture = std::shared_ptr<const engine::Sprite>;
    static constexpr int kUnknownClientVersion = -1;

    static TurnManager* Instance();

    // ==== Turns

    TurnSwapLogic turnSwapLogic = TurnSwapLogic::Together;  // set before a match
    float turnTime = 10;                                    // seconds of an alternating turn

    TurnSwapLogic SwapLogic() const { return turnSwapLogic; }
    void SetSwapLogic(TurnSwapLogic logic) { turnSwapLogic = logic; }
    static TurnSwapLogic DefaultSinglePlayerLogic() { return TurnSwapLogic::AttackerDefender; }
    static TurnSwapLogic DefaultMultiplayerLogic() { return TurnSwapLogic::Together; }

    void StartTurn();                           // starts the clock
    void ResetTurn() { gameStarted_ = false; }  // then nothing happens when the time runs out
    void ResetTurnTimer() { turnTimer_ = turnTime; }
    void SwitchTurn();
    bool IsTurnStarted() const { return turnTimer_ > 0 && gameStarted_; }
    TurnType CurrentTurn() const { return currentTurn_; }
    bool IsMyTurn(int role) const;  // a GameManager::PlayerRole

    // ==== Time, in seconds

    float RemainingTime() const;                            // of the turn or the match; -1 when the player is alone
    float MatchDuration() const { return matchDuration_; }  // seconds that a full time bar stands for
    void SetMatchDuration(float milliseconds) { matchDuration_ = togheterTime_ = milliseconds / 1000; }
    float TogheterTime() const { return togheterTimer_; }
    void SetTogheterTime(float seconds) { togheterTimer_ = togheterTime_ = seconds; }
    void ExtendTime(int extraTime);  // the bar is full again

    // ==== The player and the opponent

    std::string playerId = "none", realOpponentId = "none";
    std::string opponentName = "Opp. name";
    int opponentLevel = 0, visibleOpponentLevel = 0;
    Picture opponentAvatarSprite;

    const std::string& PlayerId() const { return playerId; }
    void SetPlayerId(std::string id) { playerId = std::move(id); }
    const std::string& RealOpponentId() const { return realOpponentId; }
    void SetRealOpponentId(std::string id) { realOpponentId = std::move(id); }
    const std::string& OpponentName() const { return opponentName; }
    void SetOpponentName(std::string name) { opponentName = std::move(name); }
    int OpponentLevel() const { return opponentLevel; }
    void SetOpponentLevel(int level) { opponentLevel = level; }
    int VisibleOpponentLevel() const { return visibleOpponentLevel; }
    void SetVisibleOpponentLevel(int level) { visibleOpponentLevel = level; }
    const Picture& OpponentAvatarSprite() const { return opponentAvatarSprite; }
    void SetOpponentAvatarSprite(Picture picture) { opponentAvatarSprite = std::move(picture); }
    int GetOpponentClientVersion() const { return opponentClientVersion_; }
    void SetOpponentClientVersion(std::string_view text);

    engine::SceneObject* PlayerGO() const { return playerRef_; }
    engine::SceneObject* OpponentGO() const { return opponentRef_; }
    engine::SceneObject* PlayerBallGO() const { return playerBallRef_; }
    engine::SceneObject* OpponentBallGO() const { return opponentBallRef_; }
    engine::SceneObject* BallRef() const;  // the ball of the side whose turn it is
    static std::string CurrentBallTag() { return {}; }

    // Called by name, as messages.
    void OnLevelStarted() { currentTurn_ = TurnType::Player; }
    void OnShootBall(int role);

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

private:
    bool SharesTime() const;

    TurnType currentTurn_ = TurnType::Undefined;
    bool gameStarted_ = false;
    float turnTimer_ = -1, togheterTimer_ = -1;  // time left
    float togheterTime_ = 120;                   // full length at the start of a match
    float matchDuration_ = -1;
    int opponentClientVersion_ = kUnknownClientVersion;
    engine::Ref<engine::SceneObject> playerRef_, opponentRef_, playerBallRef_, opponentBallRef_;
};
