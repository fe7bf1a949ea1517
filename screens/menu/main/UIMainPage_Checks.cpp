// The main page's frame: the popups that wait for the player, and the way to the next page.
#include "app/GameManager.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "engine/base/Log.h"
#include "net/ServerConnection.h"
#include "progression/tutorial/TutorialManager.h"
#include "promotions/game/VazizoPromotions.h"
#include "screens/menu/main/UIMainPage.h"
#include "stage/lighting/StageGraphicManager.h"
#include "ui/UIFader.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

void UIMainPage::OnFrame() {
    DriveFreeKicksUnlock();
    if (!IsLeaving())
        RunChecks();
    else if (pageToGo_ == kPractice)
        StartPracticeWhenLoaded();
    else
        GoToPendingPage();
    if (isOffline_ && Owner().IsActive()) UpdateBtnsForConnectionState();
}

void UIMainPage::DriveFreeKicksUnlock() {
    TutorialManager* tutorial = TutorialManager::Get();
    if (!tutorial || !tutorial->IsInState(TutorialStates::FreeKicksUnlocked)) return;
    if (int step = tutorial->GetTutorialStep(); step < 0 || step > 8) return;
    tutorial->BeginFreeKicksButtonUnlockAnimation();
    if (tutorial->IsFreeKicksButtonUnlockSequenceComplete()) tutorial->AdvanceFreeKicksUnlockToPopupStep();
}

// Each check opens its popup only on a free screen, so they come one at a time, in this order.
void UIMainPage::RunChecks() {
    constexpr float kInterval = 0.2f;
    if (TimeManager::time() - upTimer_ <= kInterval || *ConfigurationManager::IsUploadingConfig) return;
    upTimer_ = TimeManager::time();

    GameManager* game = GameManager::Instance();
    UIRoot::Instance()->ShowChangeNamePanelIfNeededOnMainMenu();  // if the screen wasn't free when the page came
    game->CheckWelcomeBonus();
    game->CheckFacebookLoginPrize();
    game->CheckFacebookLoginName();
    if (VazizoPromotions* promotions = VazizoPromotions::Instance()) promotions->TriggerAbTestEvents();
    game->CheckUpdateConfigNeeded();
    game->CheckWhatsNewPopup();
    game->CheckUpgradeGameInvite();
    game->CheckUpgradeGamePrize();
    game->CheckFirstSessionGift();
    game->CheckCompetitionPrize();
    game->CheckShowLastCompetitionLeagueResult();
    game->CheckUpgradeInfoPanel();
    CheckNewsFeedUrgent(true);
    game->CheckRewardedLinksPopup();
    game->CheckPromotionPopup();
    game->CheckFacebookInviteLogin();
    game->CheckFacebookInvitePrize();
    if (game->CanSeeLuckyShot()) game->CheckLuckyShot();
    if (ConfigurationManager::Instance()->SpinAndWinIsEnabled()) game->CheckFreeSpin();
    game->CheckRateIt();
}

void UIMainPage::StartPracticeWhenLoaded() {
    GameManager* game = GameManager::Instance();
    const StageGraphicManager* stage = StageGraphicManager::Instance();
    if (stage->IsLoading()) return;
    pageToGo_.clear();
    if (!stage->IsLoaded()) {
        engine::Log::Warning("[UIMainPage] The stadium for practice could not be loaded");
        game->SetIsOffgame(true);
        UIFader::ResetFade();
        UIRoot::SetInputsEnabled(true);
        return;
    }

    const GameplayTypes wanted = *GameManager::UsePracticeSolo ? GameplayTypes::Practice : GameplayTypes::Tutorial;
    for (const auto& [id, tier] : ConfigurationManager::Instance()->tiersData)
        if (tier->gameplayType == wanted) game->CurrentTierId = tier->id;
    ServerConnection::Instance()->state = ServerConnection::ClientState::Playing;
    auto practice = std::make_shared<TierData>();
    practice->gameplayType = GameplayTypes::Practice;
    game->StartGameplay(practice, 1);
    UIManager::Get()->GoToPage("IngamePage");
}
