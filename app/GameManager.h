#pragma once
// The hub: what is played now, and whether the menus or a match are shown.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "app/types.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"

struct CareerStageData;
struct TierData;

class GameManager : public engine::Component {
public:
    using GameplayTypes = ::GameplayTypes;
    using GameplayRuleTypes = ::GameplayRuleTypes;
    enum class AttackerDefenderRoleType { Attacker, Defender, None };

    static inline engine::PerRun<bool> BotEnabled;       // the match is against the bot
    static inline engine::PerRun<bool> WaveModeEnabled;  // targets come in waves
    static inline engine::PerRun<bool> isInCareerMode, isInSpecialEventMode;
    static inline engine::PerRun<bool> CanShowLuckyShotAvailable;  // a free lucky shot waits to be offered

    // Set by the scene: shown in matches only; hidden when the menus show.
    std::vector<engine::Ref<engine::SceneObject>> IngameElementsOnOff, IngameElementsOffOnly;

    int CurrentTierId = 0;
    std::shared_ptr<const TierData> CurrentTierData;
    std::shared_ptr<CareerStageData> CurrentCareerStageData;
    int PlayerHits = 0, OpponentHits = 0;  // of the last match
    AttackerDefenderRoleType PlayerAttackerDefenderRole = AttackerDefenderRoleType::Attacker;
    AttackerDefenderRoleType OpponentAttackerDefenderRole = AttackerDefenderRoleType::Attacker;

    static GameManager* Instance();
    GameplayTypes CurrentGameplay() const { return currentGameplay_; }
    bool IsInPracticeGameplay() const {
        return currentGameplay_ == GameplayTypes::Practice || currentGameplay_ == GameplayTypes::Tutorial;
    }
    bool IsGameplayWithTime() const { return currentRule_ == GameplayRuleTypes::Timed; }
    bool IsOffgame() const { return isOffgame_; }

    bool IsFreeCoinsBonusReady(bool checkInternet) const;

    void StartGameplay(std::shared_ptr<const TierData> tierData, int roomId);
    void ResetGameplay();                             // practice anew
    void PlayFreeKicks(std::string_view skillLevel);  // at a bot of that skill, one after another
    void OnChangeLanguage();                          // tells the server, and what the player has before him
    void SetupForOffgame(bool menus, bool initialize);
    void IngameElementsHandling(bool isInGame);

    // "1:05:09:", or as a clock: "05:09.30". Seconds.
    static std::string GetLimitedTimeString(double span, bool showWeeks, bool useClockFormatIfOnlyDaytime);

    void OnCreate() override;

private:
    engine::Routine GiveFreeKicks();

    engine::RoutineHandle freeKicks_;
    GameplayTypes currentGameplay_ = GameplayTypes::Practice;
    GameplayRuleTypes currentRule_ = GameplayRuleTypes::None;
    bool isOffgame_ = true;
};
