#include "screens/menu/rewards/UIFreeCashButton.h"

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "net/ServerConnection.h"
#include "screens/menu/main/MenuActions.h"
#include "screens/menu/rewards/UIFreeCashPopup.h"
#include "ui/motion/UIPlayAnimWithFrequence.h"
#include "ui/Show.h"
#include "ui/UIPanel.h"
#include "ui/UIRoot.h"

DESCRIBE(UIFreeCashButton) {
    FIELDS(button, raysRoot, tfCollect, parentUiElement, anim, playAnimWithFrequence);
    METHODS(Signal_OnFreeCoinsRelease, Signal_onNormal, Signal_onOver, Signal_onDisabled);
}

void UIFreeCashButton::OnFrame() {
    if (ServerConnection::Instance()->state == ClientState::Connecting) return;
    const bool isGuest = PlayerData::Instance()->loginData.realm == vazizo::create_session::realm_enum::guest;
    const bool ready = menus::IsOnline() && (GameManager::Instance()->IsFreeCoinsBonusReady(false) ||
                                             (isGuest && UIFreeCashPopup::OffersLoginPrize()));
    const size_t panels = UIRoot::Instance()->GetActivePanelList().size();
    if (panels == activePanelsCount_ && ready == isBonusReady_ && !forceUpdateStatus_) return;
    activePanelsCount_ = panels;
    isBonusReady_ = ready;
    forceUpdateStatus_ = false;
    SetupGfx();
    SetBounceRhythm();
}

void UIFreeCashButton::SetupGfx() {
    Show(tfCollect, isBonusReady_);
    const bool isCovered = parentUiElement && activePanelsCount_ > (parentUiElement->Get<UIPanel>() ? 1u : 0u);
    anim->Stop();
    anim->Sample({}, 0);
    if (isBonusReady_ && !isCovered) anim->Play();
}

void UIFreeCashButton::SetBounceRhythm() {
    const float first = isBonusReady_ ? 4 : 15, following = isBonusReady_ ? 10 : 25;  // seconds
    UIPlayAnimWithFrequence& bounce = *playAnimWithFrequence;
    if (bounce.firstTimeFreqMin == first) return;
    bounce.firstTimeFreqMin = bounce.firstTimeFreqMax = first;
    bounce.timeFreqMin = bounce.timeFreqMax = following;
    bounce.OnSetTimeFreqValues();
}

void UIFreeCashButton::SetLively(bool lively) {
    Show(raysRoot, lively);
    playAnimWithFrequence->SetEnabled(lively);
}

void UIFreeCashButton::Signal_OnFreeCoinsRelease() {
    if (Press(Gate::Inputs)) UIRoot::Instance()->ShowFreeCashPopup(false);
}
