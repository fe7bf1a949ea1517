#pragma once
// Shows a product that the player is given, until he collects it.
#include <functional>
#include <memory>
#include <string>

#include "ui/UIWindow.h"

namespace engine {
class Sprite;
class Text;
class UIImage;
}  // namespace engine

class UIGiftPanel : public UIWindow {
public:
    using Callback = std::function<void(const std::string& productId)>;  // called when the panel has closed

    // Set by the scene
    engine::Ref<engine::Text> tfTitle, tfDescr, tfContinue;
    engine::Ref<engine::UIImage> iconProduct;
    engine::Ref<engine::SceneObject> continueBtn, collectFx;

    using UIWindow::OnShow;
    void OnShow(const std::string& title, const std::string& descr, const std::string& btnLabel,
                const std::string& productId, Callback callback);
    void OnShow(const std::string& title, const std::string& descr, const std::string& btnLabel,
                std::shared_ptr<const engine::Sprite> iconSprite, Callback callback);

    void Signal_OnContinueRelease();
    void OnBackButtonAction() override { Signal_OnContinueRelease(); }
    void ClosePopupInternal();

private:
    void OnLeft() override;

    Callback btnCallback_;
    std::string productId_;
};
