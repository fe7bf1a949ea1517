#include "customization/balls/UIUpgradeCard.h"

#include "app/GameManager.h"
#include "app/GameUtils.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "core/math/VoskEasing.h"
#include "core/text/StringUtils.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "net/ServerConnection.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"
#include "ui/widgets/UICardBar.h"

DESCRIBE(UIUpgradeCard) {
    FIELDS(bar, tfName, tfLevel, tfUpgradeButtonLabel, tfUpgradeButtonCost, icoImage, currencyIcon, UpgradeButton,
           upgradeArrow, upgradeFX, levelAnim, IsToken);
}

void UIUpgradeCard::ResetEffects() {
    Show(upgradeFX, false);
    ShowText(tfUpgradeButtonLabel, Translate("stat_upgrade"));
    GameUtils::Reset(*levelAnim);
}

void UIUpgradeCard::ShowPrice(CurrencyType currency, int price) {
    const UIData& pictures = *UIData::Get();
    currencyIcon->SetSprite(currency == CurrencyType::HardCurrency ? pictures.hardCurrencyBaseIcon
                                                                   : pictures.softCurrencyBaseIcon);
    ShowText(tfUpgradeButtonCost, Vosk::Core::StringUtils::FormatGroupSeparator(price));
}

void UIUpgradeCard::ShowUpgradeButton(bool available, bool animate) {
    Show(UpgradeButton, available);
    Show(upgradeArrow, available);
    upgradeArrow->SetLocalScale(engine::Vector3::One());
    UpgradeButton->Get<engine::CanvasGroup>()->SetAlpha(1);
    if (!available) return;
    bar->ShowReady();
    engine::ClipPlayer& entry = *UpgradeButton->Get<engine::ClipPlayer>();
    entry.Stop();
    entry.Sample("token_upgrade_show", animate ? 0 : 1);
    if (!animate) return;
    ShowAnew(UpgradeButton);  // restarts its TouchDelay: no touch may pay a price that wasn't seen yet
    entry.Play("token_upgrade_show");
    UISound::Play("menu_stats_upgrade_ready");
}

bool UIUpgradeCard::MayUpgrade(bool underPopups) const {
    const UIScreen& shop = UIRoot::Instance()->ShopScrollerPage;
    const UIPopup* front = UIManager::Get()->FrontPopup();
    return canUpgradeButton && !(IsToken && shop.IsActive()) &&
           (underPopups || !front || &front->Owner() == shop.Object());
}

bool UIUpgradeCard::PressUpgrade(CurrencyType currency, int price) {
    UISound::Click();
    if (PlayerData::Instance()->CanAfford(currency, price)) {
        UISound::Play("menu_stats_upgrade_pressed");
        canUpgradeButton = false;
        ShowAnew(upgradeFX);
        return true;
    }
    const UIRoot& root = *UIRoot::Instance();
    if (!root.ShopScrollerPage.IsActive()) {
        *UIShopScrollerPage::shopOpenedFromFooter = false;
        if (root.OpenBagMenu.IsActive()) UIOpenBagPage::ToggleTapListeners(false);
    }
    GameManager::Instance()->OpenShopFor(currency);
    return false;
}

engine::Routine UIUpgradeCard::EmptyBar(float arrowSeconds, float barSeconds) {
    co_await engine::RealSeconds(0.13);
    for (float left = 0.2f; left > 0; left -= engine::Time::UnscaledDelta()) {
        UpgradeButton->Get<engine::CanvasGroup>()->SetAlpha(left * 5);
        co_await engine::NextFrame();
    }
    Show(UpgradeButton, false);
    for (float t = 0; t < arrowSeconds; t += engine::Time::UnscaledDelta()) {
        upgradeArrow->SetLocalScale(engine::Vector3::One() *
                                    Vosk::Math::VoskEasing::EaseInBounce(t, 1, -1, arrowSeconds));
        co_await engine::NextFrame();
    }
    ShowUpgradeButton(false, false);
    co_await bar->Drain(barSeconds);
}

engine::Routine UIUpgradeCard::RaiseLevel() {
    levelAnim->Rewind();
    levelAnim->Play();
    co_await engine::RealSeconds(0.2);
    UISound::Play("menu_number_stats");
    ShowNumber(tfLevel, Level());
    co_await engine::RealSeconds(std::max(levelAnim->Find()->Length() - 0.7f, 0.0f));
}

engine::Routine UIUpgradeCard::AwaitAnswer() {
    constexpr float kPatience = 15;  // seconds
    if (!IsWaitingForAnswer()) co_return;
    struct Waiting {  // its destructor also runs when the card is destroyed
        Waiting() { UIRoot::Instance()->ShowWaitingPanel(Translate("feedback_please_wait")); }
        ~Waiting() {
            if (UIRoot* root = UIRoot::Instance()) root->RemoveWaitingPanel();
        }
    } waiting;
    for (float t = 0; t < kPatience && IsWaitingForAnswer() && ServerConnection::Instance()->IsConnected();
         t += engine::Time::UnscaledDelta())
        co_await engine::NextFrame();
}
