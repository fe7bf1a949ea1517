#pragma once
// Puts designs on the balls of the two strikers.
#include <memory>
#include <vector>

#include "app/AssetBundleDownloadsManager.h"
#include "core/Manager.h"

class BallGraphics;
struct BallCustomizationModelSO;
struct BallJsonData;

class BallsCustomizationDataManager : public Manager<BallsCustomizationDataManager>,
                                      public AssetBundleDownloadsManager::IListener {
public:
    using Renderers = std::vector<engine::Ref<BallGraphics>>;

    Renderers PlayerBalls, OpponentBalls;  // set by the scene

    // Return false if the ball's own design isn't loaded: another design of its category shows until then.
    bool EquipPlayerBall(int ballId);  // its stats become the player's too
    bool EquipOpponentBall(int ballId);
    int GetPlayerEquippedBall() const { return equippedPlayerBall_; }
    static void UpdateBallGfx(const BallCustomizationModelSO& design, const Renderers& balls);

    int GetPriority() const override { return 100; }
    void OnPackageLoadInRAMEnded(const std::string& packageName) override;
    void OnStart() override;
    void OnEnd() override;

private:
    int equippedPlayerBall_ = 0;
    std::shared_ptr<BallJsonData> pendingPlayerBall_, pendingOpponentBall_;  // waiting for their packages
};
