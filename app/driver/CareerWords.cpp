// The driver's words for the career.
#include "app/GameManager.h"
#include "career/CareerManager.h"
#include "engine/program/Driver.h"
#include "ui/UIRoot.h"

namespace {

// As a tap on its pad would, however far the player has come.
const engine::DriverStep stageStep("stage", [](engine::Driver&, engine::Words& words) {
    *GameManager::isInCareerMode = true;
    UIRoot::Instance()->ShowCareerTierPanel(CareerManager::Instance()->GetStageData(engine::ToInt(words.Number())));
});

}  // namespace
