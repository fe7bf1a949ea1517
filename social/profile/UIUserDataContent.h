#pragma once
// The statistics of a profile, and the ball.
#include <memory>
#include <string>

#include "app/AssetBundleDownloadsManager.h"
#include "protocol/forward.h"

struct BallObj;

namespace engine {
class Text;
class UIImage;
}  // namespace engine

class UIUserDataContent : public engine::Component, public AssetBundleDownloadsManager::IListener {
public:
    // Set by the scene; the achievements and the spinners are optional
    engine::Ref<engine::Text> tfTotalWinningsLabel, tfTotalWinningsValue, tfCareerProgress, tfCareerStars, tfWinRate;
    engine::Ref<engine::Text> tfWinStreak, tfWorldRank, tfCountryRank, tfShootingRaceRecord, tfAchievements;
    engine::Ref<engine::Text> tfBallLabel, tfBallDescription;
    engine::Ref<engine::SceneObject> StarsIcon, BallRoot, loadingInfo, loadingBall;
    engine::Ref<engine::UIImage> ballIcon;
    std::string colorLabel = "#FFFFFFFF", colorInfo = "#FFDF00FF", sizeInfo = "32";

    int BallId = -1;

    void ResetData();
    void ApplyFeatureFlags();
    void FillData(const vazizo::user_data& user);
    static int WinPercentage(int won, int played);

    int GetPriority() const override { return 100; }
    void OnPackageLoadInRAMEnded(const std::string& packageName) override;
    void OnEnd() override { StopWaitingForIcon(); }

private:
    std::string Styled(const std::string& color, const std::string& text) const;
    std::string Row(std::string_view key, const std::string& value, std::string_view gap = " ") const;
    void ShowBall(const vazizo::user_data& user);
    void StopWaitingForIcon();

    std::shared_ptr<BallObj> ballWithoutIcon_;  // until its package is loaded
};
