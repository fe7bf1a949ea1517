#include "social/network/UIInvitePanelBox.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/native/WhatsappUtils.h"
#include "engine/draw/Material.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "social/friends/FriendRules.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"
#include "ui/widgets/ShowInfoBalloon.h"

DESCRIBE(UIInvitePanelBox) {
    FIELDS(WhatsappBackground, WhatsappIcon, WhatsappText, DescriptionFirstText, DescriptionValueText,
           DescriptionSecondText, WhatsappBalloon, DescriptionObject, DescriptionIconContainer, whatsappEnabledColor,
           whatsappDisabledColor);
    METHODS(Signal_OnFacebookClick, Signal_OnWhatsappClick);
}

void UIInvitePanelBox::OnEnable() {
    SetupButtons();
    SetupDescriptionText();
}

void UIInvitePanelBox::SetupButtons() {
    const bool isInstalled = WhatsappUtils::IsAppInstalled();
    const engine::Color ink = isInstalled ? engine::Color::White() : engine::Color{0.75f, 0.75f, 0.75f, 1};
    SetGreyscaleLevel(*WhatsappBackground->OwnMaterial(), isInstalled ? 0 : 1);
    WhatsappIcon->SetColor(ink);
    WhatsappText->SetColor(ink);
    WhatsappBackground->SetColor(isInstalled ? whatsappEnabledColor : whatsappDisabledColor);
}

void UIInvitePanelBox::SetGreyscaleLevel(engine::Material& material, float level) {
    material.Set("_EffectAmount", level);
}

// The coins and their picture stand where the text has its "$".
void UIInvitePanelBox::SetupDescriptionText() {
    const std::string text = Translate("friends_invite_reward_facebook");
    Show(DescriptionObject, !text.empty());
    if (text.empty()) return;
    const std::vector<std::string> parts = engine::Split(text, '$');
    const bool hasValue = parts.size() > 1;
    DescriptionFirstText->SetText(parts[0]);
    Show(DescriptionValueText, hasValue);
    Show(DescriptionIconContainer, hasValue);
    Show(DescriptionSecondText, hasValue);
    if (!hasValue) return;
    ShowNumber(DescriptionValueText, social::ReferralCoins());
    DescriptionSecondText->SetText(parts[1]);
}

void UIInvitePanelBox::Signal_OnFacebookClick() {
    UISound::Click();
    PlayWithFriendsManager::Get()->InviteFriendsByNativeSelector();
}

void UIInvitePanelBox::Signal_OnWhatsappClick() {
    constexpr const char* kHint = "friends_invite_whatsapp_install";
    UISound::Click();
    if (WhatsappUtils::IsAppInstalled()) {
        WhatsappUtils::OpenApp(Translate("whatsapp_text") + " " + ConfigurationManager::Instance()->GetWhatsappUrl());
        if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnWhatsappInviteSent();
    } else if (WhatsappBalloon) {
        WhatsappBalloon->Toggle(kHint);
    } else {
        UIRoot::Instance()->ShowToast(kHint, engine::Color::White(), engine::Color{0, 0, 0, 0.5f});
    }
}
