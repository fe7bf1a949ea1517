#include "economy/timedbags/UITimedBagItem.h"

#include "app/GameUtils.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/text/StringUtils.h"
#include "economy/timedbags/TimedBagData.h"
#include "economy/timedbags/TimedBagManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Type.h"
#include "engine/ui/UIImage.h"
#include "progression/tutorial/TutorialManager.h"
#include "screens/match/results/UIRewardPage.h"
#include "screens/menu/main/UIMainPage.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/text/RtlTextEx.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UITimedBagItem) {
    FIELDS(state, placeholder, buttonFx, readyParticles, tfTitle, tfFooter, tfLocked, tfInfo, tfTimer, tfTapToUnlock,
           tfUnlockButtonLabel, tfPayToOpenButtonCostValue, icoImage, currencyIcon, bg);
    FIELDS(readyFeedback, btUnlock, btPayToOpen, btOpen, btInfo, bgTimer, TapToUnlockBalloon, UnlockedFeedback);
    FIELDS(BgColorLock, BgColorOpening, BgColorReady, TfColorReady, TfColorStrokeReady, TfColorLocked,
           TfColorStrokeTimer);
    METHODS(Signal_OnBagUnlockRelease, Signal_OnPayToOpenBagRelease, Signal_OnOpenCompleteBagRelease,
            Signal_OnInfoRelease, Signal_OnPlusOneCheatRelease, Signal_OnPlusFiveCheatRelease);
}

void UITimedBagItem::OnCreate() {
    if (!Get<Graphic>()) Owner().AddComponent<UIImage>()->SetColor(Color::Clear());  // all of it can be tapped
}

void UITimedBagItem::OnFrame() {
    if (localTimedBag) Show(readyParticles, !UIRoot::Instance()->GetFrontPanel(false));
}

void UITimedBagItem::OnDisable() {
    Show(UnlockedFeedback, false);  // it would start again with the page
}

// ---- Contents

void UITimedBagItem::Setup(const std::shared_ptr<TimedBag>& bag, bool updatingForLanguage) {
    localTimedBag = bag;
    Show(placeholder, !bag);
    Show(state, bag != nullptr);
    if (!bag) return ShowText(placeholder->FindChild("bg/tfTitle")->Get<Text>(), Translate("timed_bags_free_slot"));

    Show(buttonFx, false);
    ShowText(tfFooter, Translate(bag->state == TimedBagState::collected ? "menu_locked" : "timed_bag_open"));
    ShowText(tfUnlockButtonLabel, Translate("timed_bag_unlock"));
    ShowNumber(tfPayToOpenButtonCostValue, bag->data->MaxPriceToOpen());
    ShowText(tfTitle, Translate("timed_bag_ready"));
    SetupStatus(updatingForLanguage, true);

    bg->touchable = false;
    for (Graphic* graphic : bgTimer->GetAllBelow<Graphic>(true)) graphic->touchable = false;
    if (Graphic* own = Get<Graphic>()) own->touchable = true;
}

void UITimedBagItem::SetupStatus(bool updating, bool canShowFeedback) {
    if (!localTimedBag) return;
    TimedBagManager& bags = *TimedBagManager::Get();
    const bool isLocked = localTimedBag->state == TimedBagState::collected;
    const bool isWaiting = localTimedBag->state == TimedBagState::waiting;
    const bool isReady = localTimedBag->state == TimedBagState::ready;
    const bool isUnlocking = bags.IsThereBagOpening();

    if (!isWaiting) Show(UnlockedFeedback, false);
    if (!feedbackShown_ && canShowFeedback && !isLocked) {
        feedbackShown_ = bags.CurrentBagTimer() > 0;
        Show(UnlockedFeedback, isWaiting);
    }
    icoImage->SetSprite(UIData::Get()->GetBagSprite(localTimedBag->data->Category));

    Show(btPayToOpen, isWaiting && !IsBlockedByTutorial());
    Show(btUnlock, isLocked && !isUnlocking);
    Show(btInfo, !isWaiting);
    Show(btOpen, isReady);
    Show(readyFeedback, isReady);
    Show(bgTimer, isWaiting);
    Show(TapToUnlockBalloon, false);
    Show(tfTitle, !isWaiting);
    Show(tfFooter, !isWaiting);
    Show(tfLocked, false);
    for (RtlTextEx* text : {tfTitle, tfInfo}) {
        text->Set<&TextStyle::size>(32);
        text->SetColor(Color::White());
    }
    AnimateIcon(isReady, updating);

    if (isReady)
        ShowReady();
    else if (isWaiting)
        ShowWaiting();
    else
        ShowLocked(isUnlocking);
}

void UITimedBagItem::AnimateIcon(bool isReady, bool quietly) {
    ClipPlayer& motion = *icoImage->Get<ClipPlayer>();
    if (!isReady) return GameUtils::Reset(motion);
    motion.Play();
    if (!quietly && !UIRoot::Instance()->OpenBagMenu.IsActive()) UISound::Play("lucky_ball_ready");
}

void UITimedBagItem::ShowReady() {
    bg->SetColor(BgColorReady);
    tfTitle->SetText(Translate("timed_bag_ready"));
    tfTitle->SetColor(TfColorReady);
    tfTitle->SetOutlineColor(TfColorStrokeReady);
    tfFooter->SetText(Translate("timed_bag_open"));
    Show(tfInfo, false);
}

void UITimedBagItem::ShowWaiting() {
    bg->SetColor(BgColorOpening);
    UpdateTextOnOpening();
    Show(tfInfo, true);
    tfInfo->SetText(Translate("timed_bag_opennow"));
}

// "20m", where a clock that runs says "20m 00s".
static std::string WholeTime(int seconds) {
    if (seconds >= 3600 || (seconds > 60 && seconds % 60 != 0))
        return UIRoot::SecondsToTimeString(static_cast<float>(seconds));
    const std::string unit = seconds < 60 ? "second" : "minute";
    const std::string text = Translate("time_" + unit + "_text", seconds < 60 ? seconds : seconds / 60);
    return Vosk::Core::StringUtils::IsPersianLanguage() ? text + " " + Translate("time_word_" + unit) : text;
}

void UITimedBagItem::ShowLocked(bool isAnotherUnlocking) {
    const TimedBagData& data = *localTimedBag->data;
    bg->SetColor(BgColorLock);
    tfTitle->SetText(WholeTime(data.TimeMax));
    tfTitle->SetOutlineColor(TfColorStrokeTimer);

    RtlTextEx& origin = *(isAnotherUnlocking ? tfInfo : tfFooter);
    origin.SetText(Str(Translate("timed_bags_find_in_tier"), " ", data.TierId));
    origin.SetColor(Color::White());
    Show(tfInfo, isAnotherUnlocking);
    Show(tfFooter, !isAnotherUnlocking);
    Show(tfLocked, isAnotherUnlocking);
    tfLocked->SetText(Translate("timed_bag_locked"));
    tfLocked->SetColor(TfColorLocked);

    const bool alwaysInvites = ConfigurationManager::Instance()->GetGeneralParameter("tapToUnlockAlwayActive", false);
    Show(TapToUnlockBalloon, alwaysInvites || !isAnotherUnlocking);
    ShowText(tfTapToUnlock, Translate("timed_bag_taptounlock"));
    feedbackShown_ = false;
}

void UITimedBagItem::UpdateTextOnOpening() {
    TimedBagManager& bags = *TimedBagManager::Get();
    if (bags.CurrentBagTimer() < 0 || !bags.IsThereBagOpening()) return tfTimer->SetText("--:--:--");
    tfTimer->SetText(UIRoot::SecondsToTimeString(bags.CurrentBagTimer()));
    ShowNumber(tfPayToOpenButtonCostValue, bags.CurrentOpeningPrice());
}

// ---- When taps are accepted

bool UITimedBagItem::AcceptsInput() {
    return UIRoot::InputsEnabled() && UIRoot::IsInputValid();
}

bool UITimedBagItem::IsFirstBagPending() {
    const TutorialManager* tutorial = TutorialManager::Get();
    return tutorial && TimedBagManager::Get()->FullSlotsNumber() > 0 &&
           !tutorial->GetStateDone(TutorialStates::OpenTimedBagsTutorial);
}

bool UITimedBagItem::IsBlockedByTutorial() const {
    const TutorialManager* tutorial = TutorialManager::Get();
    return tutorial && tutorial->ShouldBlockTutorialBagCooldownClick(localTimedBag.get());
}

bool UITimedBagItem::CanInteractWithTimedBagFlow() const {
    return localTimedBag && IsFirstBagPending() &&
           !(localTimedBag->state == TimedBagState::waiting && IsBlockedByTutorial());
}

static void WakeMenusForBag() {
    UIRoot::SetInputsEnabled(true);
    if (UIMainPage* page = UIRoot::Instance()->MainPage) page->ToggleLoading(false);
}

void UITimedBagItem::ApplyTimedBagTutorialInputBypass() {
    WakeMenusForBag();
    TutorialManager::Get()->EnsureTimedBagFlowOnMainMenu();
}

bool UITimedBagItem::PassesGate() const {
    if (!CanInteractWithTimedBagFlow()) return AcceptsInput();
    ApplyTimedBagTutorialInputBypass();
    return true;
}

// ---- Touches

void UITimedBagItem::OnPointerClick(PointerEvent&) {
    if (!localTimedBag || IsBlockedByTutorial()) return;
    const TimedBagState bagState = localTimedBag->state;
    if (CanInteractWithTimedBagFlow())
        return bagState == TimedBagState::ready ? OpenReadyTimedBagFlow() : OpenTimedBagTutorialFlow();
    if (!AcceptsInput()) return;

    if (bagState == TimedBagState::ready)
        Signal_OnOpenCompleteBagRelease();
    else if (bagState == TimedBagState::waiting)
        Signal_OnPayToOpenBagRelease();
    else if (TimedBagManager::Get()->IsThereBagOpening())
        Signal_OnInfoRelease();
    else
        Signal_OnBagUnlockRelease();
}

void UITimedBagItem::OpenTimedBagTutorialFlow() {
    UISound::Click();
    TimedBagManager::Get()->currentSelectedBag = localTimedBag;
    WakeMenusForBag();
    UIRoot::Instance()->ShowInfoTimedBagPanel(localTimedBag, this);
}

void UITimedBagItem::OpenReadyTimedBagFlow() {
    UISound::Click();
    TimedBagManager::Get()->currentSelectedBag = localTimedBag;
    TimedBagManager::Get()->openBag();
}

void UITimedBagItem::Signal_OnBagUnlockRelease() {
    if (!localTimedBag) return;
    if (localTimedBag->state == TimedBagState::collected && CanInteractWithTimedBagFlow())
        return OpenTimedBagTutorialFlow();

    const UIRoot& root = *UIRoot::Instance();
    const bool resultsWait = root.RewardPage && root.RewardPage->loadingBG && root.RewardPage->loadingBG->IsActive();
    if (!AcceptsInput() || TimedBagManager::Get()->IsThereBagOpening() || resultsWait) return;
    UISound::Click();
    if (root.RewardPage.IsActive())
        root.RewardPage->ToggleLoading(true);
    else if (root.MainPage.IsActive())
        root.MainPage->ToggleLoading(true);
    TimedBagManager::Get()->SendStartTimedBag(localTimedBag);
}

void UITimedBagItem::Signal_OnOpenCompleteBagRelease() {
    if (!localTimedBag || localTimedBag->state != TimedBagState::ready) return;
    if (UIManager::Get()->ActivePageName() != "OpenBagPage" && PassesGate()) OpenReadyTimedBagFlow();
}

void UITimedBagItem::Signal_OnPayToOpenBagRelease() {
    if (!localTimedBag || IsBlockedByTutorial()) return;
    TimedBagManager& bags = *TimedBagManager::Get();
    bags.EnsureOpeningTimerForBag(localTimedBag);
    if (bags.CurrentBagTimer() < 0 || !PassesGate()) return;
    UISound::Click();
    bags.currentSelectedBag = localTimedBag;
    UIRoot::Instance()->ShowInfoTimedBagPanel(localTimedBag, this);
}

void UITimedBagItem::Signal_OnInfoRelease() {
    if (localTimedBag && (CanInteractWithTimedBagFlow() || AcceptsInput())) OpenTimedBagTutorialFlow();
}

void UITimedBagItem::Signal_OnPlusOneCheatRelease() {
    UISound::Click();
}
