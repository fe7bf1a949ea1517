#include "screens/match/ingame/ScorePlusContainer.h"

#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "engine/scene/Type.h"
#include "match/GameplayManager.h"
#include "physics/ball/BallBonus.h"
#include "physics/targets/TargetBase.h"
#include "screens/match/ingame/ScorePlusItem.h"
#include "stage/camera/CameraManager.h"

using engine::Vector3;

DESCRIBE(ScorePlusContainer) {
    FIELDS(SuperchargedOrange, SuperchargedBlue, NormalOrange, NormalBlue, NormalWhite);
}

static constexpr float kBeforeHit = 1.5f;  // metres towards the camera

static Vector3 CameraPlace() {
    const CameraManager* camera = CameraManager::Instance();
    return camera ? camera->Owner().Position() : Vector3();
}

ScorePlusItem* ScorePlusContainer::ChooseLook(int points, const TargetHit& hit, bool thunder) const {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    const bool isInner = hit.target && configuration &&
                         points == configuration->GetTargetPoints(hit.target->targetType, TargetPart::Inner);
    if (thunder) return isInner ? SuperchargedOrange : SuperchargedBlue;
    return isInner ? NormalOrange : hit.target ? NormalBlue : NormalWhite;
}

void ScorePlusContainer::ShowPlayerPointsNotice(int points, int extraScore, const TargetHit& hit) {
    const BallBonus* bonus = GameplayManager::Get()->GetStateData().ballBonus;
    const bool thunder = bonus && bonus->thunderBonus, gold = bonus && bonus->goldBonus;
    const char* reason = hit.target && hit.target->Speed() > 0 ? "ingame_moving_target"
                         : gold                                ? "ingame_magicball"
                                                               : "";

    ScorePlusItem* look = ChooseLook(points, hit, thunder);
    for (ScorePlusItem* item :
         {SuperchargedOrange.Get(), SuperchargedBlue.Get(), NormalOrange.Get(), NormalBlue.Get(), NormalWhite.Get()})
        if (item) item->Owner().SetActive(item == look);
    if (look)
        look->Setup("+" + std::to_string(points + extraScore), Translate(thunder ? "ingame_supercharged" : reason),
                    Translate(thunder ? reason : ""));

    Owner().SetPosition(hit.point - (hit.point - CameraPlace()).Normalized() * kBeforeHit);
    FaceCamera();
    Owner().SetActive(false);
    Owner().SetActive(true);  // its clip plays whenever it is shown
}

void ScorePlusContainer::HidePlayerPointsNotice() {
    Owner().SetActive(false);
}

void ScorePlusContainer::OnFrame() {
    FaceCamera();
}

void ScorePlusContainer::FaceCamera() {
    Vector3 way = CameraPlace() - Owner().Position();
    way.y = 0;
    if (way.SqrLength() > 1e-6f) Owner().SetRotation(engine::Quaternion::LookRotation(way));
}
