#pragma once
// The main page's buttons for the career and the kinds of match; the main page handles their clicks. The extra button
// leads to the mini-games, or directly to a free spin or lucky shot if there is one.
#include <memory>
#include <optional>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "screens/menu/main/FreeSpinCountdown.h"

namespace engine {
class Button;
class ClipPlayer;
class Sprite;
class Text;
class UIImage;
}  // namespace engine

class UIStartPageMenu : public engine::Component {
public:
    // The first is set when the extra button has opened a free play. If the player then leaves it unused, it counts as
    // declined, and the button doesn't offer it again.
    static inline engine::PerRun<bool> canBeSetAsDeclined, spinDeclined, luckyShotDeclined;

    // Set by the scene
    std::vector<engine::Ref<engine::ClipPlayer>> buttonsBgAnimations;
    engine::Ref<engine::Button> btCareer, btShootingRace, btFreeKicks, btSpecial;
    engine::Ref<engine::SceneObject> SpecialBadgeGo, newLevelCareerLabelGo;
    engine::Ref<engine::Text> TfSpecialBadge, tfNewCareerLevelLabel, tfMoreTitle, tfMoreSubtitle;
    engine::Ref<engine::UIImage> moreBtBackground;
    std::shared_ptr<const engine::Sprite> baseBg, luckyShotBg, spinBg;

    void EnterStartPageMenu();
    void InitGameModeButtons(std::optional<bool> connected = {});
    void StartMenuEnterAnim();
    void StartMenuExitAnim();
    void UpdateMinigamesBadge();
    void UpdateMoreBtStatus();
    void UpdateFreeSpinCountdownSubtitle();
    void SetupRandomAnimationsTimes();
    void ShowAttackerDefenderUnlockAnim() {}

    void Signal_OnPlayCareerRelease();
    void Signal_OnPlayFreeKicksRelease();
    void Signal_OnPlayShootingRaceRelease();
    void Signal_OnPlay1VS1Release();
    void Signal_OnTeamRelease();
    void Signal_OnExtraRelease();
    void Signal_LoginFacebook();
    void LoginWithFacebookWithPrize();

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    enum class Extra { More, Spin, LuckyShot };
    void ReadSwitches();
    void SetupLabels();
    bool HasNewChapters() const;
    int CountFreePlays() const;
    void ShowExtra(Extra extra, const char* titleKey);
    void ShowSubtitle(bool shown);

    engine::Ref<engine::ClipPlayer> menuAnim_;
    bool isConnected_ = false, spinEnabled_ = false, luckyShotEnabled_ = false;
    int gamesBeforeCanShowNotice_ = 3;
    Extra extra_ = Extra::More;
    FreeSpinCountdown countdown_;
};
