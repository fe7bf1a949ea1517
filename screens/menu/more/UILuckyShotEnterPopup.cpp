#include "screens/menu/more/UILuckyShotEnterPopup.h"

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "career/modes/UIStartPageMenu.h"
#include "config/ConfigurationManager.h"
#include "core/math/VoskEasing.h"
#include "core/text/StringUtils.h"
#include "economy/bags/BagData.h"
#include "economy/goods/PrizeData.h"
#include "economy/goods/RezideDoVeda.h"
#include "economy/timedbags/TimedBagData.h"
#include "economy/types.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/storage/Settings.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "progression/minigames/LuckyShotManager.h"
#include "ui/motion/UIElasticInAndOut.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UISound.h"

using engine::Settings;

DESCRIBE(UILuckyShotEnterPopup, UIWindow) {
    FIELDS(headerSection, titleSection, playButtonSection, backgroundSection, prizeSection, contentToRotate, no_prizes,
           backButtonAnimation, halfRotationTime);
    METHODS(Signal_OnPlayRelease, UpdateInterface, SetupGraphicForFree, SetupGraphicForPremium,
            ChangeFromFreeToPremium);
}

static std::string FlipSeenKey() {
    return PlayerData::Instance()->userData.id + "_shot_hspak";
}

void UILuckyShotEnterPopup::OnShow() {
    const LuckyShotManager& luckyShot = *LuckyShotManager::Instance();
    UISound::Panel();
    returningHome_ = false;
    isFreeShotAvailable_ = luckyShot.FreeShotAvailable();
    contentToRotate->SetLocalScale(engine::Vector3::One());
    Enter();

    const bool hasPrizes = luckyShot.AreTherePrizesAvailable();
    Show(no_prizes, !hasPrizes);
    if (!hasPrizes) {
        SetupGraphicForPremium();
        Show(playButtonSection, false);
    } else if (isFreeShotAvailable_) {
        Settings::Shared().SetInt(FlipSeenKey(), 0);
        SetupGraphicForFree();
    } else if (Settings::Shared().GetInt(FlipSeenKey(), 0) != 1 && luckyShot.HasPreviousPrizeConfigurationId()) {
        return ChangeFromFreeToPremium();
    } else {
        SetupGraphicForPremium();
    }
    backButtonAnimation->StartAnimation();
    SetupPrizesLogic(false);
}

// --- The free and the golden look

std::array<ConfigurableSection*, 5> UILuckyShotEnterPopup::InitSections() const {
    return {headerSection, titleSection, playButtonSection, backgroundSection, prizeSection};
}

void UILuckyShotEnterPopup::SetupGraphicForFree() {
    for (ConfigurableSection* section : InitSections()) section->SetupForFree();
}

void UILuckyShotEnterPopup::SetupGraphicForPremium() {
    for (ConfigurableSection* section : InitSections()) section->SetupForPremium();
}

void UILuckyShotEnterPopup::RefreshPrices() {
    if (!isFreeShotAvailable_ && !flip_.IsRunning() && !no_prizes->IsActiveSelf()) SetupGraphicForPremium();
}

engine::Routine UILuckyShotEnterPopup::RotateAnimation() {
    SetupGraphicForFree();
    SetupPrizesLogic(true);
    Show(playButtonSection, false);  // its price comes with the golden prizes
    backButtonAnimation->ResetPosition(true);
    co_await engine::Seconds(1.2);
    UISound::Play("free_golden_switch");
    co_await Squeeze(1, 0);
    SetupGraphicForPremium();
    SetupPrizesLogic(false);
    co_await Squeeze(0, 1);
    Settings::Shared().SetInt(FlipSeenKey(), 1);
    LuckyShotManager::Instance()->OnFlipAnimationSeen();
    backButtonAnimation->StartAnimation();
}

engine::Routine UILuckyShotEnterPopup::Squeeze(float from, float to) {
    for (float time = 0; time < halfRotationTime; time += engine::Time::Delta()) {
        contentToRotate->SetLocalScale(
            {Vosk::Math::VoskEasing::EaseOutQuad(time, from, to - from, halfRotationTime), 1, 1});
        co_await engine::NextFrame();
    }
    contentToRotate->SetLocalScale({to, 1, 1});
}

// --- Prizes

void UILuckyShotEnterPopup::SetupPrizesLogic(bool showPreviousPrizes) {
    for (int index = 0; PrizeUiData * ring : prizeSection->prizes) {
        const PrizeData* prize = LuckyShotManager::Instance()->GetPrizeData(index++, showPreviousPrizes);
        Show(ring, prize != nullptr);
        if (!prize) continue;
        ShowPrize(*ring, *prize);
        if (ring != prizeSection->prizes.back()) Show(ring->targetInner, !prize->collected);
    }
}

void UILuckyShotEnterPopup::ShowPrize(PrizeUiData& ring, const PrizeData& prize) {
    using Kind = vazizo::user_info_update::type_enum;
    BagUiData look;
    if (prize.prizeType == Kind::timed_bag) look = GetBagUiData(prize.bagId).value_or(look);
    if (prize.prizeType == Kind::cash) look = {Translate("shop_bt_cash"), UIData::Get()->hardCurrencyIcons[2]};
    if (prize.prizeType == Kind::coins) look = {Translate("shop_bt_coins"), UIData::Get()->softCurrencyIcons[2]};
    ring.prizeText->SetText(Vosk::Core::StringUtils::FormatGroupSeparator(prize.prizeAmount) + " " + look.bagName);
    ring.prizeImage->SetSprite(look.bagSprite);
    Show(ring.prizeImage, look.bagSprite != nullptr);
    Show(ring.collected, prize.collected);
    Show(ring.notCollected, !prize.collected);
}

std::optional<UILuckyShotEnterPopup::BagUiData> UILuckyShotEnterPopup::GetBagUiData(int id) {
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    const auto bag = configuration.GetBagInfo(id);
    const auto timedBag = configuration.GetTimedBagInfo(id);
    if (!bag && !timedBag) return {};
    const BagCategory category = bag ? bag->category : timedBag->Category;
    auto named = [&](const char* key) { return BagUiData{Translate(key), UIData::Get()->GetBagSprite(category)}; };
    if (bag) {
        if (category == BagCategory::common) return named("menu_promo_premium_bag");
        if (category == BagCategory::premium) return named("menu_promo_champion_bag");
        if (category == BagCategory::vip) return named("menu_promo_vip_bag");
        return {};
    }
    if (category == BagCategory::timedCommon) return named("timed_bag_timedcommon");
    if (category == BagCategory::timedPremium) return named("timed_bag_timedpremium");
    if (category == BagCategory::timedVip) return named("timed_bag_timedvip");
    return BagUiData{{}, UIData::Get()->GetBagSprite(category)};
}

// --- Leaving

void UILuckyShotEnterPopup::Signal_OnPlayRelease() {
    if (!Press(Gate::None)) return;
    returningHome_ = false;
    if (!isFreeShotAvailable_ && PlayerData::Instance()->premiumLuckyShotOwned < 1)
        return GameManager::Instance()->BuyProductByPurchaseId(RezideDoVeda::GetLuckyShotProductId());
    Close();
    *UIStartPageMenu::luckyShotDeclined = false;
}

void UILuckyShotEnterPopup::Signal_OnCloseRelease() {
    if (!Press(Gate::None)) return;
    returningHome_ = true;
    Close();
    if (isFreeShotAvailable_ && *UIStartPageMenu::canBeSetAsDeclined) *UIStartPageMenu::luckyShotDeclined = true;
}

void UILuckyShotEnterPopup::OnLeft() {
    Remove();
    if (returningHome_)
        LuckyShotManager::Instance()->QuitLuckyShot(false, false);
    else
        LuckyShotManager::Instance()->OnEnterChallenge();
}
