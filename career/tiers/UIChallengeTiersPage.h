#pragma once
// Where the player chooses the kind of match and the league for a challenge to GameManager::ChallengingFriendInfo.
#include <memory>
#include <string>
#include <vector>

#include "app/types.h"
#include "engine/scene/PerRun.h"
#include "ui/UIMenuPage.h"

class ButtonStateSwapper;
class UITierItem;
class UITiersScroller;
namespace engine {
class Sprite;
class Text;
class UIImage;
}  // namespace engine

class UIChallengeTiersPage : public UIMenuPage {
public:
    using Picture = std::shared_ptr<const engine::Sprite>;

    static inline engine::PerRun<std::string> backTo;  // the page or popup that has opened it

    // Set by the scene
    engine::Ref<engine::Text> tfTitle, tfUserName, tfUserLevel, tfFriendName, tfFriendLevel;
    engine::Ref<engine::UIImage> userAvatarImage, friendAvatarImage;
    engine::Ref<ButtonStateSwapper> attackerDefender, shootingRace;
    engine::Ref<engine::Text> attackerDefenderLabel, shootingRaceLabel;
    engine::Ref<UITiersScroller> tiersScroller;
    std::vector<engine::Ref<engine::SceneObject>> disactivablesElements;  // hidden while the shop covers the page

    void Signal_OnShow() override;
    void Signal_OnHide() override {}

    void Signal_OnBackRelease();
    void Signal_OnShootingRaceRelease() { ChangeGame(GameplayTypes::TargetRace); }
    void Signal_OnFreeKicksRelease() { ChangeGame(GameplayTypes::Penaltykick); }

    void OnLoadingPopupClose();
    void OnShopPopupAppearing() {}
    void OnShopPopupAppeared();
    void OnStartRemoveShopPopup();
    void OnShopPopupRemoved() {}
    void OnRefreshTiersDownloads();
    UITierItem* GetActualTiers() const;
    bool ActualTiersInfoIsActive() const { return false; }

    void SetupAvatarImage(const Picture& sprite);
    void UpdateFriendAlignment() {}
    void OnFriendAvatarReceived(const Picture& sprite, const std::string& url);
    void OnFriendAvatarFailedReceived(const std::string& /*url*/) {}

private:
    void OnLeaving(const std::string& pageName) override;
    bool HasLeft() const override;
    void ShowPlayer();
    void ShowFriend();
    void ShowGame();
    void ChangeGame(GameplayTypes game);

    std::string friendAvatarUrl_;
};
