#include "career/modes/UIUnlockGameplay.h"

#include "app/Translate.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "screens/menu/main/UIMainPage.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIUnlockGameplay, UIWindow) {
    FIELDS(tfTitle, tfUnlockedDescr, tfGameplayName, tfPlay);
    METHODS(Signal_OnPlayRelease, Signal_OnContinueRelease);
    using Words = const std::string&;
    type.Method("OnShow", static_cast<void (Self::*)(Words, Words, Words)>(&Self::OnShow));
}

void UIUnlockGameplay::OnShow(const std::string& title, const std::string& unlockedDescr,
                              const std::string& gameplayName) {
    UISound::Panel();
    UISound::Play("menu_congratulation_panel");
    ShowText(tfTitle, title);
    ShowText(tfUnlockedDescr, unlockedDescr);
    ShowText(tfGameplayName, gameplayName);
    ShowText(tfPlay, Translate("menu_play"));
    Enter();
}

void UIUnlockGameplay::Signal_OnPlayRelease() {
    UISound::Click();
    if (const auto& page = UIRoot::Instance()->MainPage; page.IsActive()) page->PlayMultiplayerFreeKicks();
}
