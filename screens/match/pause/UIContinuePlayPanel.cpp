#include "screens/match/pause/UIContinuePlayPanel.h"

#include "app/GameManager.h"
#include "app/Translate.h"
#include "career/CareerStageData.h"
#include "engine/ui/Text.h"
#include "match/GameplayManager.h"
#include "progression/minigames/BoxTakedownChallengeManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/match/pause/UIOptionsPopupIngame.h"
#include "screens/match/pause/UIPausePopup.h"
#include "screens/match/pause/UIQuitConfirmPopup.h"
#include "stage/crowd/CrowdManager.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIContinuePlayPanel, UIWindow) {
    FIELDS(tfTitle, tfDescr, tfContinueValue, timeInterfaceRoot, lifeInterfaceRoot, redBoxInterfaceRoot, extraTimeText,
           extraLifeText, extraChanceText);
    METHODS(Signal_OnContinueRelease, OnTryAgainRefillProductPurchased);
}

// Seconds, lives or shots.
static float RefillAmount() {
    const auto& stage = GameManager::Instance()->CurrentCareerStageData;
    return stage ? stage->tryAgainValue : 5;
}

template <class Popup>
static void CloseIfOpen(const UIScreen& screen, void (Popup::*close)()) {
    if (screen.IsActive()) (screen.Object()->Get<Popup>()->*close)();
}

void UIContinuePlayPanel::OnShow() {
    const UIRoot& root = *UIRoot::Instance();
    Owner().SetSiblingIndex(root.IngamePage.Object()->SiblingIndex() + 1);  // the shop may open over it
    const auto& stage = GameManager::Instance()->CurrentCareerStageData;
    SetupUIForGameType(static_cast<LoseReason>(*lastLoseReason), engine::ToInt(RefillAmount()),
                       stage ? engine::ToInt(stage->tryAgainCost) : 0);
    CloseIfOpen(root.PausePopupInstance, &UIPausePopup::RemovePopup);
    CloseIfOpen(root.OptionsIngamePopupInstance, &UIOptionsPopupIngame::Signal_BtCloseRelease);
    CloseIfOpen(root.QuitConfirmPopupInstance, &UIQuitConfirmPopup::Signal_BtKeepPlayingRelease);
    Enter();
}

void UIContinuePlayPanel::OnHide() {
    UIRoot::Instance()->IngamePage->HideNotices();
}

void UIContinuePlayPanel::OnLeft() {
    UIRoot::Instance()->RemoveContinuePlayPanel();
}

void UIContinuePlayPanel::SetupUIForGameType(LoseReason loseReason, int amountRefilled, int price) {
    constexpr const char* titles[] = {"time_out_popup_title", "noshots_popup_title", "challenge_boxes_failed"};
    tfTitle->SetKey(titles[loseReason]);
    tfDescr->SetKey(loseReason == TimeLimit ? "time_out_popup_desc" : "noshots_popup_desc");
    ShowNumber(tfContinueValue, price);
    Show(timeInterfaceRoot, loseReason == TimeLimit);
    Show(lifeInterfaceRoot, loseReason == LifeLimit);
    Show(redBoxInterfaceRoot, loseReason == RedBoxDown);
    extraTimeText->SetText("+" + Translate("time_second_single_text", amountRefilled));
    extraLifeText->SetText(engine::Str("+", amountRefilled));
    extraChanceText->SetText("+ 1\n" + Translate("extra_chance"));
}

void UIContinuePlayPanel::SetupUIForGameType(bool isLifeBased, int amountRefilled, int price) {
    SetupUIForGameType(isLifeBased ? LifeLimit : TimeLimit, amountRefilled, price);
    const StateData& match = GameplayManager::Get()->GetStateData();
    if (match.miniGameType != MiniGameType::BoxTakedown ||
        match.miniGameData.boxTakedownConfig.RuleType != BoxTakedownRuleType::KeepRedsUp)
        return;
    tfTitle->SetKey("challenge_boxes_failed");
    tfDescr->SetKey("noshots_popup_desc");
}

void UIContinuePlayPanel::Signal_OnContinueRelease() {
    const bool isSold = !Owner().IsActive() || UIRoot::Instance()->WaitingPanel.IsActive();  // or about to be
    if (!isSold && Press()) GameManager::Instance()->BuyProductByPurchaseId(tryAgainProductId);
}

void UIContinuePlayPanel::Signal_OnCloseRelease() {
    if (!Press()) return;
    GameplayManager::Get()->ShowEndMinigame(0);
    Close();
}

void UIContinuePlayPanel::OnTryAgainRefillProductPurchased() {
    UIRoot& root = *UIRoot::Instance();
    if (Refill()) root.IngamePage->ShowTimeCountdown();
    root.RemoveWaitingPanel();
    Close();
    if (CrowdManager* crowd = CrowdManager::Get()) crowd->OnPlayerScored();
    UISound::Play("menu_button_collect");
}

bool UIContinuePlayPanel::Refill() {
    GameplayManager& manager = *GameplayManager::Get();
    StateData& match = manager.GetStateData();
    UIIngamePage& page = *UIRoot::Instance()->IngamePage;
    const int amount = engine::ToInt(RefillAmount());
    if (match.miniGameType == MiniGameType::Goalkeeper) {
        page.UpdateShotCountGfx(amount);
        page.UpdateShotCount(amount);
    } else if (*lastLoseReason == LifeLimit) {
        page.UpdateLifes(amount);
    } else if (*lastLoseReason == TimeLimit) {
        match.miniGameData.timeLimit = match.miniGameData.timeRemaining = RefillAmount();
        match.miniGameData.timeOffset = manager.GetMatchTime();
    } else {
        BoxTakedownChallengeManager* boxes = BoxTakedownChallengeManager::Instance();
        if (!boxes || match.miniGameType != MiniGameType::BoxTakedown) return false;
        boxes->OnTryAgain();
    }
    return true;
}
