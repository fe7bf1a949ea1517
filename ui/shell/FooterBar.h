#pragma once
// The bar at the bottom of the menus: home, friends, the player's looks and the shop.
#include <optional>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

class FooterHandlerInterface;
class UIPromoBadgeController;
class UIShopButton;
namespace engine {
class Button;
class Text;
class UIImage;
}  // namespace engine

class FooterBar : public engine::Component, public engine::TouchGate {
public:
    enum class FooterStatus { main, friends, customize, shop, otherPage = 100 };

    // Set by the scene
    engine::Ref<engine::Button> BtnMain, BtnFriend, BtnCustomize, BtnShop;
    engine::Color NormalColor, HighLightColor;
    engine::Ref<UIShopButton> shopButton;
    engine::Ref<engine::SceneObject> friendsOnlineBadgeGo, customizeBadgeGo;
    engine::Ref<engine::Text> tfFriendOnlineBadge, tfCustomizeBadge;
    engine::Ref<engine::UIImage> HomeIcon;
    engine::Ref<engine::SceneObject> HomeGlow;
    engine::Ref<UIPromoBadgeController> promoBadgeController;

    engine::Ref<engine::SceneObject> page;  // has the bar now, and handles its buttons: a FooterHandlerInterface

    void Reset() { page = nullptr; }     // nobody handles its buttons
    bool TakesTouches() const override;  // false while its page takes none
    bool IsFriendsNavHidden() const { return friendsNavHidden_; }
    void UpdateStatus(std::optional<FooterStatus> status, bool resetAll);  // none: the status stays
    void ResetButtonsColor();
    void HighlightButton(engine::Button* button);
    void UpdateCustomizeButton();
    void UpdateFriendButton();
    void UpdateShopButton();
    void UpdateBtnsForConnectionState(bool isConnected);

    void Signal_OnHomeButtonRelease();
    void Signal_OnFriendButtonRelease();
    void Signal_OnCustomizeButtonRelease();
    void Signal_OnShopButtonRelease();
    void Signal_OnShopButtonReleasePromo() { Signal_OnShopButtonRelease(); }
    void Signal_OnShopButtonReleaseOfficialKit(int kitId);

    // The section that the shop opens at
    static void ForcePomSectionInShop();
    static void ForcePromoSectionInShop();
    static void ForceOfficialKitsSectionInShop();

    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnApplicationPause(bool paused) override;

private:
    using Click = void (FooterHandlerInterface::*)(FooterBar*);
    void TellPage(Click click);
    static void ChooseShopSection();

    FooterStatus state_ = FooterStatus::main;
    engine::Ref<engine::Button> hightlightButton_;
    bool friendsNavHidden_ = false;
};
