#include "career/modes/UIUnlockPanel.h"

#include "app/Translate.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "screens/match/results/UIRewardPage.h"
#include "screens/menu/main/MenuActions.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIUnlockPanel, UIWindow) {
    FIELDS(tfTitle, tfDescr, tfShareFacebook, tfShareTweet, tfContinue, ShopBallItemPrefab, Item1Root, Item2Root,
           collectFxPlaceholder, collectFxPrefab, continueBtn, shareOnFacebookBtn, shareOnTwitterBtn, internalAnim);
    METHODS(Signal_OnContinueRelease, Signal_ShareOnFacebookRelease, Signal_ShareOnTweetRelease);
}

void UIUnlockPanel::OnCreate() {
    collectFx_ = menus::Instantiate(collectFxPrefab, collectFxPlaceholder);
    Show(collectFx_, false);
    menus::Instantiate(ShopBallItemPrefab, Item1Root)->SetName("item1");
    menus::Instantiate(ShopBallItemPrefab, Item2Root)->SetName("item2");
}

void UIUnlockPanel::OnShow() {
    ShowText(tfTitle, Translate("unlock_title"));
    ShowText(tfDescr, Translate("unlock_descr"));
    ShowText(tfContinue, Translate("menu_continue"));
    ShowText(tfShareFacebook, Translate("menu_share"));
    ShowText(tfShareTweet, Translate("menu_share"));
    Show(continueBtn, true);
    if (internalAnim) {
        internalAnim->Find()->speed = 0;
        internalAnim->Sample({}, 0);
        internalAnim->Play();
    }
    UISound::Play("menu_congratulation_panel");
    Enter();
    StartRoutine(HoldContinueBack());
}

engine::Routine UIUnlockPanel::HoldContinueBack() {
    while (UIRoot::Instance()->waitConnectionPanelGo.IsActive()) co_await engine::NextFrame();
    Show(continueBtn, false);
    co_await engine::Seconds(1.4);
    Show(continueBtn, !exiting);
}

void UIUnlockPanel::Signal_OnContinueRelease() {
    if (!Press(Gate::None)) return;
    UISound::Play("menu_button_collect");
    ShowAnew(collectFx_);
    Show(continueBtn, false);
    CloseAfter(0.5f);
}

void UIUnlockPanel::Signal_ShareOnFacebookRelease() {
    UISound::Click();
    shareOnFacebookBtn->interactable = false;
}

void UIUnlockPanel::Signal_ShareOnTweetRelease() {
    UISound::Click();
    shareOnTwitterBtn->interactable = false;
}

void UIUnlockPanel::OnBackButtonAction() {
    if (shareOnFacebookBtn->Owner().IsActiveSelf())
        Signal_OnContinueRelease();
    else
        Signal_OnCloseRelease();
}

void UIUnlockPanel::OnLeft() {
    Remove();
    if (const auto& page = UIRoot::Instance()->RewardPage; page.IsActive()) page->OnLevelUpCompleted();
}
