#include "screens/menu/options/UIUpgradeGamePanel.h"

#include "app/Translate.h"
#include "core/native/PluginsUtils.h"
#include "core/text/StringUtils.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UISound.h"
#include "ui/ZidezoVuziDidezu.h"

DESCRIBE(UIUpgradeGamePanel, UIWindow) {
    FIELDS(tfTitle, tfDescr, tfPrize, tfBottomDescr, tfContinue, closeBtn, iconDanger, iconNoAccess, iconProduct,
           storeAddress);
    METHODS(OnShow, Signal_OnContinueRelease);
}

void UIUpgradeGamePanel::OnShow(bool skippable, const std::string& title, const std::string& descr,
                                const std::string& bottomDescr, int amount, bool isGold, int productIdx) {
    skippable_ = skippable;
    tfTitle->SetText(title);
    tfDescr->SetText(descr);
    tfBottomDescr->SetText(bottomDescr);
    tfPrize->SetText(engine::Str(Vosk::Core::StringUtils::FormatGroupSeparator(amount), " ",
                                 Translate(isGold ? "menu_cash" : "menu_coins"), "!"));
    const auto& icons = isGold ? UIData::Get()->hardCurrencyIcons : UIData::Get()->softCurrencyIcons;
    iconProduct->SetSprite(icons.at(static_cast<size_t>(productIdx)));
    tfContinue->SetKey(skippable ? "upgrade_update_now" : "upgrade_collect_now");
    Show(closeBtn, skippable);
    Show(iconDanger, skippable);
    Show(iconNoAccess, !skippable);
    UISound::Panel();
    Enter();
}

void UIUpgradeGamePanel::Signal_OnContinueRelease() {
    if (!Press(Gate::None)) return;
    PluginsUtils::OpenUrl(storeAddress);
    if (skippable_) Close();
}

void UIUpgradeGamePanel::OnBackButtonAction() {
    skippable_ ? Signal_OnCloseRelease() : engine::World::FindFirst<ZidezoVuziDidezu>()->QuitGame();
}
