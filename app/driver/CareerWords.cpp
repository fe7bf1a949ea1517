// The driver's words for the career.
#include "career/CareerManager.h"
#include "career/map/Career3DManager.h"
#include "career/map/Career3DStageHandler.h"
#include "career/map/QuantizedDragMovementFollower.h"
#include "career/map/UICareer3DPage.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/program/Driver.h"
#include "ui/UIRoot.h"

namespace {

// As a tap on its pad would, however far the player has come.
const engine::DriverStep stageStep("stage", [](engine::Driver&, engine::Words& words) {
    *UICareer3DPage::canTap = false;
    UIRoot::Instance()->ShowCareerTierPanel(CareerManager::Instance()->GetStageData(engine::ToInt(words.Number())));
});

// A finger on that stage's pad, which must be on the map.
const engine::DriverStep padStep("pad", [](engine::Driver& driver, engine::Words& words) {
    const Career3DManager* map = Career3DManager::Get();
    const engine::Ref<Career3DStageInstance> pad =
        map->career3DStageHandler->GetInGameStage(engine::ToInt(words.Number()));
    const engine::Vector3 point = map->career3DCamera->Get<engine::Camera>()->WorldToScreen(pad->Owner().Position());
    engine::Input::Press(0, {point.x, point.y});
    driver.Run(0.05);
    engine::Input::Release(0, {point.x, point.y});
    driver.Run(0.05);
});

}  // namespace
