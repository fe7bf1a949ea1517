#pragma once
// The locker room: striker and keeper, and three buttons for the panels of skills, balls and kits. A panel opens once
// the two figures have run off the screen.
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/PerRun.h"
#include "ui/shell/UI3DManagerBase.h"
#include "ui/UIMenuPage.h"

class PlayerStatsIndicatorUI;
enum class CharacterFilterFlag;
namespace engine {
class Text;
}

class UIHubPage : public UIMenuPage {
public:
    // Set by other pages before they come here
    static inline engine::PerRun<std::string> panelToShow;  // "skills", "balls" or "kits"
    static inline engine::PerRun<bool> forcePanel;          // that panel opens when the page is shown next
    static inline engine::PerRun<int> itemToShowInPanel{-1};
    static inline engine::PerRun<bool> enterWithPopup, forceReShow, NoEnterAnim;
    static inline engine::PerRun<bool> goingToCustomizePanel;  // one of the three panels is opening
    bool goToBallPageImmediate = false, goToSkillsPageImmediate = false, goToKitsPageImmediate = false;
    int showBallAtBeginning = -1;

    // Set by the scene; a badge is the parent of its text.
    engine::Ref<engine::Text> tfTitle, tfStatsButtonLabel, tfBallsButtonLabel, tfKitsButtonLabel;
    engine::Ref<engine::Text> badgeStatsText, badgeBallsText, badgeKitsText;
    engine::Ref<PlayerStatsIndicatorUI> statsIndicator;
    engine::Color lightColor;

    void Signal_OnShow() override;
    void Signal_OnHide() override;
    void ChangePanel();
    void EnableElementsAfterPanel();  // after the panel of skills or balls has closed
    void SetupBadge();
    void UIHubPage_OnAnimationEnded(UI3DManagerBase* sender, const UI3DManagerBase::OnAnimationEndedEventArgs& args);

    void Signal_OnSkillsRelease() { OpenEntry("skills"); }
    void Signal_OnBallsRelease() { OpenEntry("balls"); }
    void Signal_OnKitsRelease() { OpenEntry("kits"); }
    void Signal_OnKitsRelease(CharacterFilterFlag wantedCharacter);
    void Signal_OnHomeRelease();
    void Signal_OnShopRelease();
    void Signal_OnCustomizeRelease() {}
    void PlayWithFriendsClick();

    void OnHomeClick(FooterBar*) override { Signal_OnHomeRelease(); }
    void OnFriendClick(FooterBar*) override { PlayWithFriendsClick(); }
    void OnShopClick(FooterBar*) override;

    void OnFrame() override;

private:
    std::optional<FooterBar::FooterStatus> FooterStatus() const override { return FooterBar::FooterStatus::customize; }
    void OnLeaving(const std::string& pageName) override;
    bool IsBlocked() const;
    void BeginEntry();
    const char* TakeImmediateEntry();
    void OpenEntry(const char* entry);

    bool checkIfEnterFinished_ = true;  // the page's enter animation still runs
};
