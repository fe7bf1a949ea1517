#include "screens/menu/more/UIMainMorePopup.h"

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "progression/minigames/LuckyShotManager.h"
#include "screens/menu/main/UIMainPage.h"
#include "ui/Show.h"
#include "ui/text/CountdownShower.h"
#include "ui/UIFader.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIMainMorePopup, UIWindow) {
    FIELDS(spinAndWinContainer, SpecialBadgeGo, spinTimeLeft, TfSpecialBadge, luckyShotContainer,
           premiumLuckyShotCountGo, lockedObj, tfLuckyShotTitle, tfLuckyShotTimer, tfPremiumLuckyShotCount,
           tfLuckyShotCountdown, luckyShotButton, luckyShotBg);
    METHODS(Signal_OnSpinAndWinRelease, Signal_OnPracticeRelease, Signal_OnLuckyShotRelease,
            Signal_OnLuckyShotLockedRelease);
}

void UIMainMorePopup::OnShow() {
    Show(spinAndWinContainer, ConfigurationManager::Instance()->SpinAndWinIsEnabled());
    ShowLuckyShot();
    UISound::Panel();
    freeSpin_.Reset();
    Enter();
}

void UIMainMorePopup::OnHide() {
    CheckPadlockAnim();
    if (LuckyShotManager* luckyShot = LuckyShotManager::Instance()) luckyShot->OnLuckyShotStatusUpdate.Remove(this);
}

void UIMainMorePopup::OnLeft() {
    UIRoot::Instance()->RemoveMainMorePopup();
}

void UIMainMorePopup::OnFrame() {
    if (*GameManager::FreeSpinAvailable)
        spinTimeLeft->SetText(BuildFreeSpinCountdownText(0));
    else
        UpdateFreeSpinCountdownLabel();
    const int spins = PlayerData::Instance()->dailySpinOwned + *GameManager::FreeSpinAvailable;
    Show(SpecialBadgeGo, spins > 0);
    ShowNumber(TfSpecialBadge, spins);
}

// --- The lucky shot

void UIMainMorePopup::ShowLuckyShot() {
    const bool unlocked = GameManager::Instance()->CanSeeLuckyShot();
    Show(luckyShotContainer, unlocked || ConfigurationManager::Instance()->LuckyShotIsEnabled());
    Show(lockedObj, !unlocked);
    luckyShotButton->interactable = unlocked;
    for (engine::Graphic* part :
         std::initializer_list<engine::Graphic*>{luckyShotBg, tfLuckyShotTimer, tfLuckyShotTitle})
        part->SetColor(part->GetColor().WithAlpha(unlocked ? 1 : 0.25f));
    if (!unlocked) {
        Show(premiumLuckyShotCountGo, false);
        return ShowLuckyShotNote(Translate("unlocks_at_level", *LuckyShotManager::LS_UNLOCK_LEVEL));
    }
    engine::Event<>& status = LuckyShotManager::Instance()->OnLuckyShotStatusUpdate;
    status.Remove(this);
    status.Add(this, &UIMainMorePopup::OnLuckyShotStatusUpdate);
    SetOwnedPremiumShot();
    ShowLuckyShotTime("\n");
}

void UIMainMorePopup::OnLuckyShotStatusUpdate() {
    ShowLuckyShotTime(" ");
}

void UIMainMorePopup::ShowLuckyShotTime(std::string_view beforeTime) {
    const LuckyShotManager& luckyShot = *LuckyShotManager::Instance();
    if (luckyShot.FreeShotAvailable()) return ShowLuckyShotNote(Translate("lucky_shot_free_ready"));
    const float left = luckyShot.GetRemainingTime();
    tfLuckyShotCountdown->useActiveText = true;
    tfLuckyShotCountdown->SetRemainigTime(left < 0.5f ? 1 : left,
                                          engine::Str(Translate("lucky_shot_free_in"), beforeTime, "$"));
}

void UIMainMorePopup::ShowLuckyShotNote(const std::string& note) {
    tfLuckyShotCountdown->Reset();
    tfLuckyShotCountdown->useActiveText = false;
    tfLuckyShotTimer->SetText(note);
}

void UIMainMorePopup::SetOwnedPremiumShot() {
    const int shots = PlayerData::Instance()->premiumLuckyShotOwned + LuckyShotManager::Instance()->FreeShotAvailable();
    Show(premiumLuckyShotCountGo, shots > 0);
    ShowNumber(tfPremiumLuckyShotCount, shots);
}

void UIMainMorePopup::CheckPadlockAnim() {
    engine::ClipPlayer& padlock = *lockedObj->Get<engine::ClipPlayer>();
    if (!padlock.IsPlaying()) return;
    padlock.Stop();
    padlock.Sample({}, 0);
}

// --- Buttons

void UIMainMorePopup::Signal_OnCloseRelease() {
    if (Press()) Close();
}

void UIMainMorePopup::LeaveFor(const std::function<void(UIMainPage&)>& action) {
    if (!Press(Gate::Valid, "")) return;
    if (const UIScreenOf<UIMainPage>& page = UIRoot::Instance()->MainPage; page.IsActive()) action(*page);
    Close();
}

void UIMainMorePopup::Signal_OnSpinAndWinRelease() {
    LeaveFor(&UIMainPage::OnSpinWinClick);
}

void UIMainMorePopup::Signal_OnPracticeRelease() {
    LeaveFor([](UIMainPage& page) { page.PlayPracticeClick(); });
    if (UIFader::IsActive()) OnLeft();  // the screen is black: otherwise it would still show over the pitch
}

void UIMainMorePopup::Signal_OnLuckyShotRelease() {
    LeaveFor(&UIMainPage::OnLuckyShot);
}

void UIMainMorePopup::Signal_OnLuckyShotLockedRelease() {
    engine::ClipPlayer& padlock = *lockedObj->Get<engine::ClipPlayer>();
    if (Press(Gate::Valid, "") && !padlock.IsPlaying()) padlock.Play();
}
