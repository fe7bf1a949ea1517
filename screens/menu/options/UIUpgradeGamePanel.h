#pragma once
// Invites the player to a newer version, with a prize. It can't be closed if the server refuses the current version.
#include <string>

#include "ui/UIWindow.h"

namespace engine {
class Text;
class UIImage;
}  // namespace engine

class UIUpgradeGamePanel : public UIWindow {
public:
    // Set by the scene
    engine::Ref<engine::Text> tfTitle, tfDescr, tfPrize, tfBottomDescr, tfContinue;
    engine::Ref<engine::SceneObject> closeBtn, iconDanger, iconNoAccess;
    engine::Ref<engine::UIImage> iconProduct;
    std::string storeAddress;  // of the game's page

    void OnShow(bool skippable, const std::string& title, const std::string& descr, const std::string& bottomDescr,
                int amount, bool isGold, int productIdx);
    void Signal_OnContinueRelease();
    void OnBackButtonAction() override;

private:
    bool skippable_ = true;
};
