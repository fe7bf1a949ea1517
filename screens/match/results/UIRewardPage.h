#pragma once
// The results of a match. The page settles prize and experience when it shows, presents them one after the other, and
// then offers the next steps. Source files by theme: _Timeline, _Actions, _Events.
#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/Math.h"
#include "engine/draw/effects/Curve.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"
#include "ui/UIMenuPage.h"

namespace engine {
class Animator;
class Button;
class ClipPlayer;
class ParticleSystem;
class Text;
class UIImage;
}  // namespace engine
namespace vazizo {
struct user_data;
}
class MedalAnimationHandler;
class TimedBag;
class UIChatMenu;
class UIFloatingImageController;
class UIMatchCard;
class UIMatchHeader;
class UIRewardBag;
class UIRewardElements;
class UISpecialEventProgressPanel;
struct TierData;

class UIRewardPage : public UIMenuPage {
public:
    template <class T>
    using Ref = engine::Ref<T>;
    using Object = Ref<engine::SceneObject>;

    static inline engine::PerRun<bool> CanUnloadBundles;  // outfits may be unloaded when the page is left
    static inline engine::PerRun<bool> justReturned;      // from opening a bag: the presentation goes on where it was

    // ==== Set by the scene

    Ref<engine::Animator> anim;
    Ref<UIMatchHeader> header;
    Ref<UIMatchCard> playerCard, opponentCard;
    Object versusImg;
    Ref<engine::Button> opponentProfileButton;
    Object healthBarAnchor, progressPanelContainer, loadingBG;

    Object jackpotGo, coinsIco;
    Ref<engine::Text> tfJackpot;
    Ref<UIFloatingImageController> coinsAnim;

    Ref<engine::ClipPlayer> winnerPlayerAnimation, winnerRaysPlayerAnimation;
    Object winnerMatchPlace, winnerMiniGamePlace;  // where the player's winner sign stands
    Ref<engine::ClipPlayer> winnerOpponentAnimation, winnerRaysOpponentAnimation;
    Ref<engine::ParticleSystem> winnerFx;

    Object expBar;
    Ref<engine::UIImage> expBarImage;
    engine::Curve expBarCurve{0, 1};
    Object flyerExp, flyerLevelUp;
    Ref<UIRewardBag> timedBag;

    Object shareGo, playAgainGo, rematchGo;
    Object onwardGo;  // the main button after a refused rematch
    Ref<engine::Button> shareOnFacebookBtn, shareOnTwitterBtn;
    Object btBackStandard, FooterBarCareer;
    Ref<engine::Button> btBackCareer, continueCareerButton;
    Object balloonPlayerRematch, balloonOpponentRematch, balloonOpponentRefused;
    Ref<UIChatMenu> chatMenu;

    // ==== Showing and hiding: UIRewardPage.cpp

    void Signal_OnShow() override;
    void Signal_OnHide() override;
    void OnOpponentInfoReceived(const vazizo::user_data& userData);
    void OnPlayerDataReceived();
    void SetupElements(bool /*hideWon*/) {}  // called when a timed bag has changed; not needed here
    void SetupLevelVisibility(bool visible);
    static std::string ReverseRange(const std::string& range);  // "3 - 12" into "12 - 3"

    // ==== Buttons, and functions for other classes: UIRewardPage_Actions.cpp

    void ShowRematch();
    void ShowPlayAgain();
    void ShowBackBtn();

    void Signal_OnRematchRelease();
    void OnRematchOpponentRequested();
    void OnRematchOpponentRefused();
    void Signal_OnPlayAgainRelease();
    void Signal_OnCareerTryAgainRelease();
    void Signal_OnNextMatchRelease();
    void LaunchGameplay();  // starts the mini-game again in a moment

    bool CanUseHomeButton() const;
    void Signal_OnBackReleaseNew();
    void Signal_OnHomeRelease();
    void Signal_OnFriendRelease();
    void Signal_OnCustomizeRelease();
    void Signal_OnShopRelease();
    void OnSoftCurrencyPlusRelease();
    void OnHardCurrencyPlusRelease() { OnSoftCurrencyPlusRelease(); }
    void GoToOpenBagPage(const std::shared_ptr<TimedBag>& bag);

    void Signal_OnOpponentProfileRelease();
    void Signal_OnOpponentInfoRelease();
    void Signal_OnFacebookShareRelease();
    void Signal_OnTwitterShareRelease();
    void Signal_OnChatScrollerItemChanged(int index);
    void Signal_OnBalloonChatRelease() {}
    void OnShowingChat();
    void OnHidingChat();

    void ToggleLoading(bool value);
    void ResetComingBackFromShop();
    void OnLevelUpCompleted() { levelUpCompleted_ = true; }
    void OnCollectLevelUpReward(int amount, bool isCash);  // `isCash` is true for coins, in spite of its name

    void OnHomeClick(FooterBar* sender) override;
    void OnFriendClick(FooterBar* sender) override;
    void OnCustomizeClick(FooterBar* sender) override;
    void OnShopClick(FooterBar* sender) override;

    // ==== Special events: UIRewardPage_Events.cpp

    void ForceClose();
    void OnPopupOpened();
    void OnPopupClosed();
    void ExtraLifeInTournamentPopupShown() { extraLifeInTournamentPopupShown_ = true; }
    void ExtraLifeRewardSuccess();
    void OnVipPassBought();
    void ActiveEventUpdate();

    void OnFrame() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    std::optional<FooterBar::FooterStatus> FooterStatus() const override { return FooterBar::FooterStatus::otherPage; }

    void EnterMenus();
    void ShowFooters() const;
    void SetupCurrencyBar();
    void SettlePrize();
    void SetupCards();
    void SetupResult();
    void SetupMiniGameResult();
    void ShowScore(int player, int opponent);
    void BeginPresentation();
    void ResumePresentation();
    void ComputeExperience();
    static float ExperienceShare(int gained);  // 0 to 1: how full the bar is with `gained` more points
    void ReportMatch();
    void PromptSocialNetwork() const;
    void TriggerEndMatchPromotionEvents() const;
    void DecideTimedBag();
    void EnableCurrencyBar();
    static void UnloadOutfits();
    void DeclineRematch() const;
    bool ExpectsOneMoreVictory() const;

    // UIRewardPage_Timeline.cpp
    static void Replay(engine::ClipPlayer& clips, float speed = 1);  // shows it, from the start of its clip
    void UpdateWinner();
    void ShowMoods() const;  // of the footballers
    void UpdateFee();
    void EndFee();
    void ScheduleLevelUp();
    bool UpdateLevelUp();  // true while the later steps must wait
    void StartBagStep();
    void ShowEndButtons();
    void InitializeExpBar();
    void SetExpBar(float share);
    void ShowExpFeedbacks();
    engine::Routine FillExperience();
    engine::Routine FillExpBar(float from, float to);

    bool IsLevelUpPopupDue() const { return levelUp_ && !levelUpPopupShown_; }
    bool IsLevelUpOver() const { return !levelUp_ || levelUpCompleted_; }
    bool IsEventProgressDue() const { return shouldShowSpecial_ && !specialShown_; }
    void ShowCareerButton();
    void HideEndButtons();
    static bool AsksForCareerLives();
    static void ShowBalloon(engine::SceneObject& balloon, const char* sound);
    static void HideBalloon(engine::SceneObject& balloon);
    void StartRefusal(float delay);
    engine::Routine ShowRefusal(float delay);
    void LeadOn();
    static void StartMiniGame();
    std::string BackDestination() const;  // empty: there is no way back yet

    void SetupEventProgress();
    void SetupEventFlags();
    void PresentEventProgress();
    void PresentEventLost();
    void UpdateEventEnd();
    void ShowEventEnded();
    void ShowEventFinished();
    void PlayEventAnimations(const char* container, const char* panel);

    std::shared_ptr<const TierData> tierData_;
    Ref<UIRewardElements> rewardElements_;
    Ref<MedalAnimationHandler> multiplayerMedals_, singleplayerMedals_;

    // The result, and what it pays
    bool won_ = true, isCareerSinglePlayer_ = false;
    uint64_t cashOnEnter_ = 0, goldOnEnter_ = 0;  // coins and cash before the prize
    int cashPrize_ = 0;                           // coins that were won, or the fee that was lost
    int expPoints_ = 0;
    bool levelUp_ = false;
    int levelUpValue_ = 0;
    float expOnEnter_ = 0, expAfter_ = 0;  // shares of the bar

    // The presentation. Times are game time, or unscaled where it is said; -1: not scheduled.
    double enterTimer_ = -1, feeTimer_ = -1, winnerFxTimer_ = -1;
    double showLevelUpFlyerTime_ = -1, showLevelUpPopupTime_ = -1;
    double winnerAnimTimer_ = -1, startGameplayTimer_ = -1;  // unscaled
    bool winnerDone_ = false, feeDone_ = false;
    bool levelUpPopupShown_ = false, levelUpCompleted_ = false;
    bool showBagStarted_ = false, showBagDone_ = false;
    bool showShareBtnsDone_ = false, careerButtonsShown_ = false;
    bool currencyBarEnabled_ = false;  // the bar updates itself again
    bool returningFromShop_ = false;
    engine::RoutineHandle expBarProgress_, refusal_;

    // The next steps
    bool canShowRematch_ = true;
    bool rematchPlayerRequested_ = false, rematchOpponentRefused_ = false, rematchStartRequested_ = false;
    bool rematchInsufficientFounds_ = false;  // the rematch is requested again when the shop has closed
    bool careerRetryRequested_ = false, careerTriedAgain_ = false;
    bool isOpeningBagPage_ = false;

    // Special events
    Ref<UISpecialEventProgressPanel> specialEventProgress_;
    bool shouldShowSpecial_ = false, specialShown_ = false, specialEventIsPlayable_ = false;
    bool eventJustLost_ = false;
    bool extraLifeInTournament_ = false, extraLifeInTournamentPopupShown_ = false;
};
