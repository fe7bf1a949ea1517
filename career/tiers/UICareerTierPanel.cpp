#include "career/tiers/UICareerTierPanel.h"

#include <utility>

#include "app/GameManager.h"
#include "career/CareerManager.h"
#include "career/map/UICareer3DPage.h"
#include "career/tiers/MiniGameTier.h"
#include "career/tiers/UITierItem.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "net/ServerConnection.h"
#include "stage/lighting/StageGraphicManager.h"
#include "ui/Show.h"
#include "ui/UIFader.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UICareerTierPanel, UIWindow) {
    FIELDS(localTierItem, btPlay, tfPlayButtonLabel, LowerPoint, HigherPoint, cam);
    METHODS(OnShow, OnForcedRemove, Signal_OnPlayCareerTierRelease, Signal_OnContinueRelease, Signal_OnBtCloseRelease,
            ClosePopupInternalDelayed);
}

void UICareerTierPanel::OnShow(std::shared_ptr<CareerStageData> stage) {
    UISound::Panel();
    GameAudioManager::Instance()->PlaySound("menu_congratulation_panel", 0.3f);  // quiet: it plays before each match
    Setup(std::move(stage));
    Enter();
}

void UICareerTierPanel::Setup(std::shared_ptr<CareerStageData> stage) {
    internalStageData_ = std::move(stage);
    localTierItem->SetupForCareer(internalStageData_);
    localTierItem->SetBtnsEnabled(true);
    dirtyLayout_ = true;
    tfPlayButtonLabel->SetKey("menu_play");
}

void UICareerTierPanel::SetupObjectiveState(engine::SceneObject& objective, bool completed) {
    Show(objective.FindChild("starOn"), completed);
    Show(objective.FindChild("starOff"), !completed);
    if (engine::SceneObject* ground = objective.FindChild("bg_part"))
        ground->Get<engine::UIImage>()->SetColor(completed ? objectiveCompletedColor : objectiveUncompletedColor);
}

void UICareerTierPanel::OnFrame() {
    if (!std::exchange(dirtyLayout_, false)) return;
    engine::SceneObject& button = btPlay->Owner();
    const engine::Vector3 top = HigherPoint->Position();
    const float pixels = cam->WorldToScreen(top).y - cam->WorldToScreen(LowerPoint->Position()).y;
    button.SetPosition({button.Position().x, top.y, 0});
    button.Get<engine::RectTransform>()->SetSizeDeltaY(pixels / Owner().GetAbove<engine::Canvas>()->ScaleFactor());
    button.SetLocalPosition({button.LocalPosition().x, button.LocalPosition().y, 0});
}

// --- Playing

void UICareerTierPanel::Signal_OnPlayCareerTierRelease() {
    if (!Press(Gate::Valid, "")) return;
    CareerManager::Instance()->StageStarsBeforeGame = internalStageData_->stars;
    if (internalStageData_->stageType == CareerStageTypes::multi)
        localTierItem->Signal_OnPressed();
    else if (internalStageData_->stageType == CareerStageTypes::single && internalStageData_->minigameData)
        LoadMiniGame();
}

void UICareerTierPanel::LoadMiniGame() {
    UIRoot::Instance()->RemoveCareerTierPanel();
    CareerManager& career = *CareerManager::Instance();
    career.NextStageWas = career.GetNextStageId(internalStageData_.get());
    career.NextStageWasLocked = !internalStageData_->AlreadyPlayed() || career.NextStageWas < 0;

    GameManager& game = *GameManager::Instance();
    game.CurrentCareerStageData = internalStageData_;
    game.SetGameplayTypeForOffgame(GameplayTypes::Practice);
    game.CurrentTierId = 1;
    UIFader::FadeToBlack(0);
    StageGraphicManager::Instance()->LoadStage("Stage_02", true, true, true, &StartGamePlay);
}

void UICareerTierPanel::StartGamePlay() {
    GameManager& game = *GameManager::Instance();
    game.SetupForOffgame(false, false);
    ServerConnection::Instance()->SetCurrentState(ClientState::Playing);
    game.StartGameplay(MiniGameTier(*game.CurrentCareerStageData), 1);
    UIManager::Get()->GoToPage("IngamePage");
}

// --- Closing

void UICareerTierPanel::Signal_OnContinueRelease() {
    if (Press(Gate::Valid, "menu_button_collect")) Close();
}

void UICareerTierPanel::OnLeft() {
    UIRoot::Instance()->RemoveCareerTierPanel();
    *UICareer3DPage::canTap = true;
}
