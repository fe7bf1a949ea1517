#include "promotions/game/panels/WhatsNewPopup.h"

#include "app/GameManager.h"
#include "app/Translate.h"
#include "core/native/PluginsUtils.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "promotions/game/panels/WhatsNewData.h"
#include "screens/menu/main/MenuActions.h"
#include "screens/menu/main/UIHubPage.h"
#include "screens/menu/main/UIMainPage.h"
#include "services/platform/ZororuVuruRu.h"
#include "ui/Show.h"
#include "ui/UIFader.h"
#include "ui/UIRoot.h"

using namespace engine;

DESCRIBE(WhatsNewPopup, UIWindow) {
    FIELDS(tfTitle, tfDescription, tfButton, headers, btClose, collectParticles);
    METHODS(Setup, Signal_OnContinueRelease);
}

void WhatsNewPopup::Setup(std::shared_ptr<WhatsNewConfigRulesData> rules) {
    rules_ = std::move(rules);
    continues_ = false;
    tfTitle->SetText(Translate(rules_->titleId.empty() ? "whats_new_title" : rules_->titleId, rules_->updateVersion));
    tfDescription->SetText(rules_->descriptionId.empty() ? ""
                                                         : Translate(rules_->descriptionId, rules_->updateVersion));
    tfButton->SetText(Translate(rules_->buttonId.empty() ? "menu_continue" : rules_->buttonId));
    const SceneObject* named =
        rules_->headerPrefabName.empty() ? nullptr : headers->FindChild(rules_->headerPrefabName);
    for (SceneObject* header : headers->Children()) header->SetActive(header == (named ? named : headers->Child(0)));
    Show(btClose, rules_->canClose);
    Show(collectParticles, false);
}

void WhatsNewPopup::Signal_OnContinueRelease() {
    if (!Press()) return;
    continues_ = true;
    Show(collectParticles, rules_->showCollectParticles);
    CloseAfter(rules_->secondsBeforePopupClosing);
}

void WhatsNewPopup::Signal_OnCloseRelease() {
    if (rules_->canClose) UIWindow::Signal_OnCloseRelease();
}

static void OpenHubAt(const std::string& panel) {
    *UIHubPage::panelToShow = panel;
    *UIHubPage::forcePanel = !panel.empty();
    GameManager::GoToPage("HubPage");
}

static void GoToWhatIsNew(const WhatsNewConfigRulesData& rules) {
    using enum WhatsNewData::ActionContinue;
    UIRoot& root = *UIRoot::Instance();
    switch (rules.actionContinue) {
        case Close:
            return;
        case OpenShop:
            return menus::OpenShop(true, rules.extraDataButton);
        case OpenCustomize:
            return OpenHubAt("");
        case OpenLuckyShot:
            return root.ShowLuckyShotPopup(false);
        case OpenSpinAndWin:
            return root.ShowWheelPanel();
        case OpenBalls:
            return OpenHubAt("balls");
        case OpenSkills:
            return OpenHubAt("skills");
        case OpenKits:
            return menus::OpenShop(true, "Kits");
        case OpenCareer:
            return root.MainPage->PlayCareerClick();
        case OpenUrl:
            if (rules.extraDataButton.starts_with("https://")) PluginsUtils::OpenUrl(rules.extraDataButton);
            return;
        case OpenStorePage:
            return PluginsUtils::OpenUrl(ZororuVuruRu::Instance()->storeAddress);
    }
}

void WhatsNewPopup::OnLeft() {
    constexpr float kFadeSeconds = 0.25f;
    Remove();
    if (!continues_) return;
    if (!rules_->fadeToBlackBeforeAction) return GoToWhatIsNew(*rules_);
    UIFader::FadeInAndOut(0, kFadeSeconds, kFadeSeconds, [rules = rules_](bool) { GoToWhatIsNew(*rules); });
}
