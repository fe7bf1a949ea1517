// The driver's words for the career.
#include "career/CareerManager.h"
#include "career/map/Career3DManager.h"
#include "career/map/Career3DStageHandler.h"
#include "career/map/QuantizedDragMovementFollower.h"
#include "career/map/UICareer3DPage.h"
#include "career/tiers/UITierItem.h"
#include "career/tiers/UITiersScroller.h"
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/program/Driver.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/ScreenView.h"
#include "ui/scrollers/ScrollerController.h"
#include "ui/UIRoot.h"

namespace {

// Opens the stage's card as a tap on its pad would, also for a locked stage.
const engine::DriverStep stageStep("stage", [](engine::Driver&, engine::Words& words) {
    *UICareer3DPage::canTap = false;
    UIRoot::Instance()->ShowCareerTierPanel(CareerManager::Instance()->GetStageData(engine::ToInt(words.Number())));
});

// Taps the stage's pad, which must be on the map.
const engine::DriverStep padStep("pad", [](engine::Driver& driver, engine::Words& words) {
    const Career3DManager* map = Career3DManager::Get();
    const int stage = words.AtEnd() ? CareerManager::Instance()->GetCurrentStageId() : words.Count();
    const engine::Ref<Career3DStageInstance> pad = map->career3DStageHandler->GetInGameStage(stage);
    const engine::Vector3 point = map->career3DCamera->Get<engine::Camera>()->WorldToScreen(pad->Owner().Position());
    engine::Input::Press(0, {point.x, point.y});
    driver.Run(0.05);
    engine::Input::Release(0, {point.x, point.y});
    driver.Run(0.05);
});

// Turns the carousel to the league's card with its arrows, and taps the card.
const engine::DriverStep leagueStep("league", [](engine::Driver& driver, engine::Words& words) {
    int league = 0;
    engine::Parse(driver.ReadText(words), league);
    UITiersScroller* carousel = engine::World::FindFirst<UITiersScroller>();
    if (!carousel || league < 1 || league > std::ssize(carousel->scrollerEntries))
        throw engine::StepFailure("there is no card of that league");
    for (int away = league - 1 - carousel->scrollerController->GetActualItemIdx(); away != 0;
         away += away < 0 ? 1 : -1) {
        const bool toTheLeft = (away < 0) != carousel->scrollerController->mirrorHorizontal;
        toTheLeft ? carousel->Signal_OnLeftRelease() : carousel->Signal_OnRightRelease();
        driver.Run(0.5);
    }
    std::optional<engine::Vector2> point;
    driver.Until(3, [&](std::string& reason) {
        point = engine::ScreenView::TouchPoint(carousel->CurrentCard()->button->Owner(), reason);
        return point && !engine::EventSystem::IsStrayTap(*point);
    });
    driver.Tap(*point);
});

}  // namespace
