#include "screens/menu/debug/UICalibrationsPage.h"

#include "app/GameManager.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/Text.h"
#include "net/ServerConnection.h"
#include "ui/Show.h"
#include "ui/UISound.h"

using SwapLogic = TurnManager::TurnSwapLogic;

DESCRIBE(UICalibrationsPage) {
    FIELDS(powerBarCheck, remoteServerCheck, alternatePalyers, dpiSlider, blockSlider, blockSlider2,
           attackerAnimSpeedSlider, defenderAnimSpeedSlider, powerAccuracySlider, lateralDirectionSlider,
           directionAccuracySlider, backboardRestitutionSlider, gaussianStrengthSlider, powerBar,
           startGaussianStrength);
    METHODS(OnEnter, OnBackButtonAction, Signal_BtBackRelease, Signal_OnBtResetRelease, Signal_TrailCheckRelease,
            Signal_GaussianCheckRelease, Signal_AlternatePlayersRelease, Signal_UseDebugRTTRelease,
            Signal_PowerBarCheckRelease, Signal_UseRemoteServerRelease);
    METHODS(DpiMultiplierChange, Signal_OnBlockSliderChange, Signal_OnBlockSlider2Change,
            Signal_OnAtkAnimSpeedSliderChange, Signal_OnDefAnimSpeedSliderChange, Signal_OnPowerAccuracyChange,
            Signal_OnDirectionAccuracyChange, Signal_OnLateralStrengthChange, Signal_OnGaussianStrengthChange,
            Signal_OnBackboardRestitutionChange);
}

static bool IsOnServer(ServerCategory category) {
    return ServerConnection::Instance()->currentServerData.category == category;
}

void UICalibrationsPage::OnCreate() {
    Show(alternatePalyers, false);
}

void UICalibrationsPage::OnEnter() {
    const SwapLogic logic = TurnManager::Instance()->SwapLogic();
    startTurnAlternate_ = logic == SwapLogic::Alternate;
    SetBackboardBounciness(logic == SwapLogic::OnlyPlayer ? lastBackboardBouncinessValue_ : backboardDefaultValue);
    powerBarCheck->SetIsOn(powerBar && powerBar->IsActiveSelf());
    remoteServerCheck->SetIsOn(IsOnServer(ServerCategory::Development));
    alternatePalyers->SetIsOn(startTurnAlternate_);
    ShowSliders();
}

void UICalibrationsPage::ShowSliders() {
    dpiSlider->SetValue(*DpiMultiplier);
    blockSlider->SetValue(*BlockWindowMin);
    blockSlider2->SetValue(*BlockWindowMax);
    for (const Slider& slider :
         {dpiSlider, blockSlider, blockSlider2, attackerAnimSpeedSlider, defenderAnimSpeedSlider, powerAccuracySlider,
          lateralDirectionSlider, directionAccuracySlider, backboardRestitutionSlider})
        ShowValue(slider);
    Signal_OnGaussianStrengthChange();
}

float UICalibrationsPage::ShowValue(const Slider& slider, bool normalized) {
    const int hundredths = engine::ToInt(std::round(100 * (normalized ? slider->NormalizedValue() : slider->Value())));
    slider->Owner().FindChild("Value")->Get<engine::Text>()->SetText(
        engine::Str(hundredths / 100, ".", hundredths / 10 % 10, hundredths % 10));
    return slider->Value();
}

// Materials are shared, so the board gets one of its own. Few stages have a board.
void UICalibrationsPage::SetBackboardBounciness(float bounciness) {
    const engine::SceneObject* board = engine::World::Find("backboard_collider");
    engine::Collider* collider = board ? board->Get<engine::Collider>() : nullptr;
    if (!collider || !collider->material) return;
    auto material = std::make_shared<engine::PhysicsMaterial>(*collider->material);
    material->bounciness = bounciness;
    collider->material = material;
}

void UICalibrationsPage::Signal_OnBackboardRestitutionChange() {
    SetBackboardBounciness(lastBackboardBouncinessValue_ = ShowValue(backboardRestitutionSlider));
}

SwapLogic UICalibrationsPage::GetTurnLogicCalibration() const {
    return alternatePalyers->IsOn() ? SwapLogic::Alternate : SwapLogic::Together;
}

void UICalibrationsPage::Click() {
    UISound::Click();
}

void UICalibrationsPage::Signal_BtBackRelease() {
    Click();
    GameManager::GoToPage("MainPage");
}

void UICalibrationsPage::Signal_PowerBarCheckRelease() {
    Click();
    Show(powerBar, powerBarCheck->IsOn());
}

void UICalibrationsPage::Signal_UseRemoteServerRelease() {
    if (remoteServerCheck->IsOn() == IsOnServer(ServerCategory::Development)) return;  // OnEnter() has set it
    Click();
    ServerConnection::Instance()->ChangeHost(IsOnServer(ServerCategory::Local) ? ServerCategory::Development
                                                                               : ServerCategory::Local);
    *GameManager::changedHost = true;
}

void UICalibrationsPage::Signal_OnBtResetRelease() {
    Click();
    Show(powerBar, true);
    powerBarCheck->SetIsOn(true);
    TurnManager::Instance()->SetSwapLogic(startTurnAlternate_ ? SwapLogic::Alternate : SwapLogic::Together);
    *DpiMultiplier = DEFAULT_DPI_MULTIPLIER;
    *BlockWindowMin = DEFAULT_BLOCK_WINDOW_MIN;
    *BlockWindowMax = DEFAULT_BLOCK_WINDOW_MAX;
    backboardRestitutionSlider->SetValue(backboardDefaultValue);
    Signal_OnBackboardRestitutionChange();
    gaussianStrengthSlider->SetValue(startGaussianStrength);
    ShowSliders();
}
