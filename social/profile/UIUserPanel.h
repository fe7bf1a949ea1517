#pragma once
// The player's strip at the top of a page: avatar, name and level, and buttons to his profile, the leaderboards, free
// coins and gifts.
#include <optional>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"
#include "social/gifts/types.h"

class LocalizedRtlText;
class UIBar;
namespace engine {
class Button;
class ClipPlayer;
class Text;
class UIImage;
}  // namespace engine

class UIUserPanel : public engine::Component, public gifts::UiRefreshRequestListener {
public:
    static inline engine::PerRun<bool> goingToGiftingPage;  // the friends' page opens at its gifts

    // Set by the template
    engine::Ref<engine::Text> tfUserName, tfStarsValue;
    engine::Ref<engine::UIImage> avatarImage, avatarDisabledImage, strokeImage;
    engine::Color strokeDisabledColor;
    engine::Ref<UIBar> bar;
    engine::Ref<engine::Button> ProfileButton, LeaderboardButton, LeaderboardButtonLarge, FreecoinsButton;
    engine::Ref<engine::Button> AchievementBadgeButton, GiftButton;
    // "Upper" is the button of the free coins, "lower" that of the leaderboards.
    engine::Ref<engine::UIImage> UpperButtonImage1, UpperButtonImage2, UpperPanelIcon, LowerPanelIcon;
    engine::Ref<engine::Text> UpperButtonTitle, UpperButtonSubtitle, LowerButtonTitle;
    engine::Ref<engine::ClipPlayer> UpperPanelIconAnimation, UpperButtonActiveAnimation, baloonComingSoon;
    engine::Ref<engine::SceneObject> giftBadgeOldPanel, giftBadgeNewPanel, badgeGift, achievementsBadgeGo;
    std::vector<engine::Ref<engine::Text>> tfGiftsValue;
    engine::Ref<engine::Text> tfAchievementsValue;
    engine::Ref<engine::SceneObject> defaultAbTest, firstAbTest;  // the old layout and the new one
    std::vector<engine::Ref<LocalizedRtlText>> extraLocalizedText;

    void SetupUserPanel(std::optional<bool> isConnected = {});  // none: asks the connection
    void SetupAvatar();
    void SetupFreeCoins(bool forceSetup);
    void UpdateGiftBadge();
    void UpdateAchievementsBadge();
    void OnUiRefreshRequested() override { UpdateGiftBadge(); }
    engine::Routine ShowingComingSoon();

    void Signal_OnUserProfileClick();
    void Signal_OnLeaderboardsClick();
    void Signal_OnGiftClick();
    void Signal_OnFreeCoinsClick();  // calls one of these two, as configured when it was last enabled
    void Signal_OnFreeCoinsClick_New();
    void Signal_OnFreeCoinsClick_Old();
    void OnBackButtonAction() { Signal_OnUserProfileClick(); }

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    enum class FreeCoinsLook { Waiting, Collect, Videos };
    void ShowPlayer();
    void SetUsable(bool usable);
    void ShowFreeCoins(FreeCoinsLook look);
    bool HasRested() const;
    engine::Routine PopUp(engine::Ref<engine::SceneObject> badge);

    FreeCoinsLook look_ = FreeCoinsLook::Waiting;
    bool freeCoinsOpenShop_ = false;
    double lastClickTime_ = -1;  // game time
    float sinceRefresh_ = 1;     // seconds
    engine::RoutineHandle giftBadgeMotion_;
};
