#pragma once
// Between choosing a match and playing it: the opponent is looked for and revealed, both fees fly into the jackpot, the
// stadium loads, and the server is told that the field is ready.
#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"
#include "ui/UIMenuPage.h"

namespace engine {
class Animator;
class ClipPlayer;
class Sprite;
class Text;
class Texture;
}  // namespace engine
namespace vazizo {
struct game_starting;
}
class UIFloatingImageController;
class UIMatchCard;
class UIMatchHeader;
struct TierData;

class UIMatchMakingPage : public UIMenuPage {
public:
    using Picture = std::shared_ptr<const engine::Sprite>;

    static inline engine::PerRun<bool> isRematching;             // against the same opponent again
    static inline engine::PerRun<bool> justExitFromMatchMaking;  // a match that starts now is ignored
    static inline engine::PerRun<bool> BackToCareer;             // a friend was challenged from the career
    static inline engine::PerRun<bool> MatchingAborted;          // the opponent has left before the match
    static inline engine::PerRun<bool> matchedOpponent;          // the opponent has been revealed
    static inline engine::PerRun<std::string> StageToLoad;       // for a match of a special event
    static inline engine::PerRun<bool> StageIsExternal;          // it comes with a package

    // Set by the scene
    engine::Ref<engine::SceneObject> backButton, progressPanelContainer;
    engine::Ref<UIMatchHeader> header;
    engine::Ref<UIMatchCard> playerCard, opponentCard;
    engine::Ref<engine::Text> tfError, tfJackpot, tfPlayerFee, tfOpponentFee, tfEligibleForLeaderboardWinnings;
    engine::Ref<engine::Animator> anim;
    engine::Ref<engine::ClipPlayer> opponentPanelAnim, jackpotCoinsAnim;
    engine::Ref<UIFloatingImageController> playerCoinsAnim, opponentCoinsAnim;

    void Signal_OnShow() override;
    void Signal_OnHide() override;
    void ForceClose();

    // Called by ServerConnection
    void OnOpponentChoosen(const vazizo::game_starting& data);
    void IsEligibleForLeaderboardWinnings(int /*value*/) {}
    void AbortMatching();
    void AbortMatchingCallback();
    void GoToPageInternal(const std::string& pageName) override;  // at once
    void SetErrorText(const std::string& text, const engine::Color& color, bool loadingVisible);

    void OnPlayerAvatarReceived();
    void SetupAvatarImage(const Picture& picture);
    void SetupOpponentAvatarImage(const Picture& picture);
    void OnOpponentImageReceived(const Picture& picture, const std::string& url);
    void OnOpponentImageReceived(const std::shared_ptr<engine::Texture>& texture, const std::string& url);
    void OnOpponentImageFailedReceived(const std::string& url);

    void Signal_OnBackRelease();
    void OnSoftCurrencyPlusRelease();
    void OnHardCurrencyPlusRelease() { OnSoftCurrencyPlusRelease(); }

    void OnFrame() override;

private:
    void ResetTimeline();
    void SetupOpponentSlot();
    void SetupStakes();
    void SetupEventProgress();
    void FetchOpponentAvatar();
    void RequestOpponentAvatar(const std::string& url, bool permanent, int textureSize);
    engine::Routine Signal_OnBackReleaseDelayed(float delay);
    static std::string BackDestination(bool wasChallenge);

    void UpdateAvatarTimeout();
    void UpdateReveal();
    void UpdateStadium();
    void StartFee();
    void UpdateCoins();
    void StartCoins();
    void StopCoins();
    void ShowFeePaid(float share);
    bool HasFinished(const char* state) const;
    void StartMatch();

    std::shared_ptr<const TierData> tierData_;
    engine::Ref<engine::SceneObject> specialProgressPanel_;
    uint64_t coinsOnEnter_ = 0;
    int pendingTierId_ = 0;  // the tier whose stadium is to be loaded
    bool feeStart_ = false, coinsAnimStarted_ = false;
    // Game time; -1: that step isn't running.
    double opponentAvatarRequestTime_ = -1, opponentDataReceivedTime_ = -1, coinsAnimStartTime_ = -1;
    double startMatchTimer_ = -1;
    float loadStadiumCountdown_ = -1;  // seconds
};
