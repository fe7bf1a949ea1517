#pragma once
// The opponent of the running or the last match, a player or a bot. Either may be shown with the profile of another
// player, the "fake avatar". Ids and names are empty where there is none.
#include <memory>
#include <optional>
#include <string>

#include "core/Manager.h"
#include "match/types.h"
#include "protocol/Record.h"

struct BotRequiredInformations;
struct MatchOutcome;
namespace engine {
class Sprite;
}

struct OtherUserRepresentation {
    bool isBot = false;
    std::string UserId, FakeAvatarId;
    std::string RealDisplayName, FakeAvatarDisplayName;
    int Level = 0;
    int BotAvatarIndex = 0;  // among PlayerAvatars
    AISkillLevel BotAiSkillLevel{};

    bool HasFakeAvatar() const { return !FakeAvatarId.empty(); }
};

class OtherUserDataStorage : public Manager<OtherUserDataStorage> {
public:
    using Picture = std::shared_ptr<const engine::Sprite>;

    // An empty name and a level of 0 are replaced by random ones, the level by GetRandomBotLevel(levelLock).
    void SetBotOpponent(const std::string& fakeAvatarId, std::string displayName, int botLevel,
                        std::string_view difficulty, int levelLock);
    void SetRealOpponent(const std::string& userId, const std::string& fakeAvatarId, const std::string& displayName,
                         const std::string& fakeDisplayName, int level);
    void Clear();
    void MatchEnded();  // stores the outcome

    // Each returns nullptr until it is known.
    const OtherUserRepresentation* GetCurrentOpponent() const { return opponent_ ? &*opponent_ : nullptr; }
    const MatchOutcome* GetLastMatchOutcome() const { return matchOutcome_.get(); }
    const vazizo::user_data* GetUserData() const { return userData_ ? &*userData_ : nullptr; }
    Picture GetUserSprite() const { return userSprite_; }

    bool CurrentOpponentHasFakeAvatar() const { return opponent_ && opponent_->HasFakeAvatar(); }
    std::string GetRealOpponentId() const;
    std::string GetOpponentIdForServer() const;
    std::string GetOpponentIdForImage() const;
    std::string GetOpponentDisplayName() const;
    int GetOpponentLevel() const { return opponent_ ? opponent_->Level : 0; }
    std::string GetFakeAvatarId() const;  // a bot's, shortened for his profile; empty if it needn't be shortened
    bool TryGetBotAvatar(std::string_view userId, Picture& sprite) const;

    // Gets his public record: made up for a bot, else requested from the server. Once for each opponent.
    void ComputeUserData();
    void OnUserDataReceived(const vazizo::user_data& record);  // ignores records of other players
    void ComputeUserDataResponse(const vazizo::user_data& record);
    BotRequiredInformations BuildCurrentBotInfo() const;

    // Gets his picture, and passes it to the match.
    void DownloadUserSprite();
    void OnOpponentImageReceived(const Picture& sprite, const std::string& url);
    void OnOpponentImageFailedReceived(const std::string& url);

private:
    void ForgetDetails();
    void TakeSprite(const Picture& sprite);
    void RequestSprite(const std::string& url, bool isPermanent, int textureSize);

    std::optional<OtherUserRepresentation> opponent_;
    std::shared_ptr<const MatchOutcome> matchOutcome_;
    vazizo::Nested<vazizo::user_data> userData_;
    Picture userSprite_;
    std::string serverRequestedUserId_, serverRequestedSpriteId_;  // of requests without an answer yet
};
