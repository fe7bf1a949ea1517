#include "economy/balls/BallsCustomizationDataManager.h"

#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationDownloadsManager.h"
#include "economy/balls/BallCustomizationModelSO.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"
#include "physics/ball/BallGraphics.h"

DESCRIBE(BallsCustomizationDataManager) {
    FIELDS(PlayerBalls, OpponentBalls);
    METHODS(GetPlayerEquippedBall);
}

// Shows the ball's own design, or else the stand-in of its category. Returns whether it was the ball's own.
static bool ShowBallDesign(const BallJsonData& ball, const BallsCustomizationDataManager::Renderers& renderers) {
    const auto* catalogue = CharacterCustomizationManager::Get();
    if (!catalogue) return false;
    BallCustomizationModelSO* design = nullptr;
    bool isOwn = catalogue->TryGetBallCustomizationModelFallBack(ball, design);
    if (design) BallsCustomizationDataManager::UpdateBallGfx(*design, renderers);
    return isOwn;
}

static bool EquipBallDesign(const std::shared_ptr<BallJsonData>& ball,
                            const BallsCustomizationDataManager::Renderers& renderers,
                            std::shared_ptr<BallJsonData>& pending) {
    pending = nullptr;
    if (!ball) return false;
    if (ShowBallDesign(*ball, renderers)) return true;
    if (ball->HasPackage()) pending = ball;
    ball->RequestPackage();
    return false;
}

bool BallsCustomizationDataManager::EquipPlayerBall(int ballId) {
    const BallsManager* balls = BallsManager::Get();
    auto ball = balls ? balls->GetBall(ballId) : nullptr;
    if (ball) {
        equippedPlayerBall_ = ballId;
        balls->updatePlayerBallStats(ball);
    }
    return EquipBallDesign(ball ? ball->BallData : nullptr, PlayerBalls, pendingPlayerBall_);
}

bool BallsCustomizationDataManager::EquipOpponentBall(int ballId) {
    const BallsManager* balls = BallsManager::Get();
    return EquipBallDesign(balls ? balls->GetUsableBallJsonData(ballId) : nullptr, OpponentBalls, pendingOpponentBall_);
}

void BallsCustomizationDataManager::UpdateBallGfx(const BallCustomizationModelSO& design, const Renderers& balls) {
    for (BallGraphics* ball : balls)
        if (ball) ball->updateBallGraphics(design);
}

void BallsCustomizationDataManager::OnPackageLoadInRAMEnded(const std::string&) {
    if (pendingPlayerBall_) ShowBallDesign(*pendingPlayerBall_, PlayerBalls);
    if (pendingOpponentBall_) ShowBallDesign(*pendingOpponentBall_, OpponentBalls);
}

void BallsCustomizationDataManager::OnStart() {
    if (auto* downloads = CustomizationDownloadsManager::Get()) downloads->Subscribe(this);
}

void BallsCustomizationDataManager::OnEnd() {
    if (auto* downloads = CustomizationDownloadsManager::Get()) downloads->Unsubscribe(this);
}
