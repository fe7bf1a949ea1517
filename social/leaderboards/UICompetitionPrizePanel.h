#pragma once
// Gives the player his prizes from last week's leaderboards.
#include <memory>
#include <vector>

#include "protocol/leaderboard_result.h"
#include "ui/UIWindow.h"

class HeldMoney;
namespace engine {
class Button;
class Sprite;
class UIImage;
}  // namespace engine

class UICompetitionPrizePanel : public UIWindow {
public:
    // Set by the scene
    std::vector<std::shared_ptr<const engine::Sprite>> medalsSprites;
    engine::Ref<engine::UIImage> avatarImage;
    engine::Ref<engine::Button> continueBtn;
    engine::Ref<engine::SceneObject> worldGo, countryGo, leagueGo, friendsGo;
    engine::Ref<engine::SceneObject> collectFx;

    void OnShow(const std::vector<vazizo::leaderboard_result>& leaderboardResults);
    void OnHide() override { OnForcedRemove(); }
    void OnDisable() override { OnForcedRemove(); }  // however it was closed
    void OnForcedRemove();
    void OnPlayerAvatarReceived();
    void OnBackButtonAction() override { Signal_OnContinueRelease(); }
    void Signal_OnContinueRelease();
    void Signal_OnFacebookShareRelease();
    void Signal_OnLastWeekResultsRelease(int type);

protected:
    void OnLeft() override;

private:
    void ShowResult(const vazizo::leaderboard_result& result);
    bool CollectPrizes();  // false when they are collected already
    engine::Routine CollectAndShare();

    std::vector<std::shared_ptr<HeldMoney>> prizes_;  // until they are collected
};
