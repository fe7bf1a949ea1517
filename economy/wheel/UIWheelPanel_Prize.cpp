// From the end of a spin until the wheel can be spun again.
#include <utility>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "core/text/StringUtils.h"
#include "economy/bags/SpinAndWinBagReward.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/currency/UICoinsFeedback.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/wheel/UISpinAndWinWheel.h"
#include "economy/wheel/UIWheelItem.h"
#include "economy/wheel/UIWheelLights.h"
#include "economy/wheel/UIWheelPanel.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/audio/AudioSource.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "net/LoginManager.h"
#include "progression/achievements/AchievementsManager.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using engine::Seconds;
using Vosk::Core::StringUtils;

const SpinAndWinData::SpinPrize& UIWheelPanel::PrizeUnderPointer() const {
    return wheel->GetWheelItems()[wheel->CurrentIdx()]->GetSpinPrize();
}

void UIWheelPanel::OnWheelEnd() {
    pointerAnim->Play();
    sequence_ = StartRoutine(EndOfSpin());
}

engine::Routine UIWheelPanel::EndOfSpin() {
    const engine::Ref<UIWheelItem> slot = wheel->GetWheelItems()[wheel->CurrentIdx()];
    prizeCollected_ = false;
    ReportStep("SpinEnded");
    Show(arcGlow, true);
    Show(spinGlow, false);
    wheelAudio->Stop();
    UISound::Play("menu_roulette_end");
    slot->PlayBlinkAnim();
    starFx->Play();
    Lights().StartTurnOnAllLights();
    UISound::Play("menu_roulette_win");
    co_await Seconds(1.5);

    SendShotAchievementEvent();
    ReportStep("PrizeFeedback");
    FillPrizePopup();
    Show(prizeAnim, true);
    prizeAnim->Play("wheel_prize_panel_enter");
    PrizeFx().Play();
    co_await Seconds(0.25);
    slot->PlayZoomAnim();
    co_await Seconds(0.75);
    slot->StopBlinkAnim();
    while (!prizeCollected_) co_await engine::NextFrame();
    co_await Seconds(1);
    prizeAnim->Play("wheel_prize_panel_exit");
    co_await Seconds(0.75);

    Show(prizeAnim, false);
    Show(arcGlow, false);
    ReportStep("GoldSpinWaiting");
    Lights().StartCircularEffect(0.08f);
    co_await ChooseNextFace();
}

engine::Routine UIWheelPanel::ChooseNextFace() {
    if (freeSpin_ && !*GameManager::FreeSpinAvailable) {
        co_await Seconds(0.16);
        StartPanelRot(false);
        co_await Seconds(0.32);
    }
    spinRequested_ = false;
    spinBtnScale_ = 1;
    UnfreezeButtons();
    UpdateInterface();
    const bool freeOneWaits =
        *GameManager::FreeSpinAvailable && !freeSpin_ && PlayerData::Instance()->dailySpinOwned < 1;
    if (std::exchange(freeSpinAvailableAfterGoldSpinCredit_, false) || freeOneWaits) StartPanelRot(true);
}

void UIWheelPanel::FillPrizePopup() {
    const SpinPrize& prize = PrizeUnderPointer();
    const std::string value =
        engine::Replace(Translate("spin_prize_feedback_value"), "$Q", StringUtils::FormatGroupSeparator(prize.amount));
    tfPrizeValue->SetText(engine::Replace(value, "$D", PrizeLabel(prize)));
    prizeIcon->SetSprite(prize.Icon());
    prizeIcon->SetColor(engine::Color::White());
    Show(btCollect, prize.IsMoney());
    Show(btOpen, !prize.IsMoney());
}

std::string UIWheelPanel::PrizeLabel(const SpinPrize& prize) {
    static constexpr struct {
        const char *type, *one, *many;
    } kLabels[] = {{"coins", "menu_coin", "menu_coins"},
                   {"cash", "menu_cash", "menu_cash"},
                   {"bucks", "menu_cash", "menu_cash"},
                   {"bag_common", "menu_promo_premium_bag", "menu_promo_premium_bags"},
                   {"bag_premium", "menu_promo_champion_bag", "menu_promo_champion_bags"},
                   {"bag_vip", "menu_promo_vip_bag", "menu_promo_vip_bags"},
                   {"timed_bag_common", "timed_bag_timedcommon", "menu_standard_bags"},
                   {"timed_bag_premium", "timed_bag_timedpremium", "menu_standard_bags"},
                   {"timed_bag_vip", "timed_bag_timedvip", "menu_standard_bags"}};
    for (const auto& label : kLabels)
        if (prize.type == label.type) return Translate(prize.amount < 2 ? label.one : label.many);
    return {};
}

engine::ParticleSystem& UIWheelPanel::PrizeFx() const {
    const SpinPrize& prize = PrizeUnderPointer();
    return *(prize.type == "coins" ? coinsFx : prize.IsMoney() ? cashFx : prize.Bag() ? bagFx : starFx);
}

void UIWheelPanel::SendShotAchievementEvent() const {
    AchievementsManager* achievements = AchievementsManager::Instance();
    if (!achievements) return;
    const SpinPrize& prize = wantedSpinPrize_;
    achievements->AchievementEvent("spin", {{"isGold", !freeSpin_},
                                            {"amount", prize.amount},
                                            {"cat", prize.cat},
                                            {"importantPrize", prize.importantPrize},
                                            {"isBag", prize.isBag},
                                            {"type", prize.type},
                                            {"bagCategory", static_cast<int>(prize.spinAndWinBagReward->bagCategory)},
                                            {"isTimed", prize.spinAndWinBagReward->IsTimed}});
}

// --- Collecting the prize

void UIWheelPanel::Collect() {
    prizeCollected_ = true;
    UISound::Play("menu_button_collect");
    CurrencyBarManager::Get()->SetUpdateInterfaceEnabled(true);
    UIManager::Get()->Owner().Broadcast("UpdateInterface");
    Show(btCollect, false);
    Show(btOpen, false);
}

void UIWheelPanel::Signal_OnCollectPrizeRelease() {
    if (prizeCollected_ || !Press(Gate::Valid, "")) return;
    Collect();
    collectFx->Play();
    SendFlyers();
}

// The number in the picture's name tells how many fly.
void UIWheelPanel::SendFlyers() const {
    UICoinsFeedback* flyers = UICoinsFeedback::Instance();
    if (!flyers) return;
    flyers->CollectedColor(prizeIcon);
    const std::string name = prizeIcon->GetSprite()->Name();
    int count = 0;
    for (char letter : name)
        if (letter >= '0' && letter <= '9') count = count * 10 + letter - '0';
    if (name.find("coins") != std::string::npos)
        flyers->SpawnCoins(count + 2, prizeIcon->Owner().Position(), 0.1f);
    else if (name.find("cash") != std::string::npos)
        flyers->SpawnCash(count, prizeIcon->Owner().Position(), 0.1f);
}

void UIWheelPanel::Signal_OnOpenBagReleaseRelease() {
    if (prizeCollected_ || !Press()) return;
    Collect();
    sequence_.Stop();
    Show(prizeAnim, false);
    SpinAndWinBagReward& reward = *wantedSpinPrize_.spinAndWinBagReward;
    *UIOpenBagPage::FromSpinAndWin = true;
    UIOpenBagPage::SetOpenSingleBagMode();
    *UIShopPopup::SelectedBagCategory = reward.bagCategory;
    *UIOpenBagPage::LastSpinEnadWinBagReward = std::move(reward);
    GameManager::GoToPage("OpenBagPage");
    ClosePopupInternal();
}

void UIWheelPanel::Signal_OnFacebookShareRelease() {
    if (Press()) StartRoutine(Share());
}

std::string UIWheelPanel::ShareMessage() const {
    const SpinPrize& prize = wantedSpinPrize_;
    std::string label = prize.IsMoney() ? PrizeLabel(prize) : "";
    if (prize.type.starts_with("bag_"))
        label = Translate(engine::Str("menu_", prize.type == "bag_common" ? "standard" : prize.type.substr(4),
                                      prize.amount == 1 ? "_bag" : "_bags"));
    return engine::Replace(Translate("fb_share_spin_and_win"), "$n",
                           StringUtils::FormatGroupSeparator(prize.amount) + " " + label);
}

engine::Routine UIWheelPanel::Share() {
    const std::string message = ShareMessage();
    Collect();
    co_await Seconds(1.5);
    const engine::Ref<engine::Button> collect = btCollect;
    if (ZireriZadoruzi* network = ZireriZadoruzi::Instance(); network && network->IsLoggedIn()) {
        network->SafeFeed(message, [collect](bool posted) { Show(collect, !posted); });
        co_return;
    }
    UIRoot::Instance()->PrepareShareForFacebookAcquisition(true, message, "won_spin_prize");
    LoginManager::Instance()->LoginWithFacebook(ConnectionSituation::FacebookFromShare, [collect](bool success) {
        Show(collect, true);
        if (!success) UIRoot::Instance()->PrepareShareForFacebookAcquisition(false, {}, "won_spin_prize");
    });
    UIRoot::Instance()->ShowWaitConnectionPanel(false);
}
