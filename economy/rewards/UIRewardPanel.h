#pragma once
// Base of the panels that hand over one thing: its picture on a tile, and a burst when it is collected.
#include <functional>
#include <memory>

#include "engine/base/Math.h"
#include "ui/UIWindow.h"

class HeldMoney;
namespace engine {
class ParticleSystem;
class Sprite;
class UIImage;
}  // namespace engine

class UIRewardPanel : public UIWindow {
public:
    using Picture = std::shared_ptr<const engine::Sprite>;

    // Set by the scene
    engine::Ref<engine::UIImage> iconProduct, bgSquaredImage;
    engine::Ref<engine::SceneObject> raysRoot;  // behind money; the particles are for goods
    engine::Ref<engine::ParticleSystem> itemParticles;
    engine::Ref<engine::SceneObject> collectFxPlaceholder, collectFxTemplate;
    engine::Color squaredBgColor, itemSquaredBgColor;

    std::function<void()> extracallback;  // called once, after the panel has closed
    void SetExtraCallback(std::function<void()> callback) { extracallback = std::move(callback); }
    void ClosePopupInternal() { Close(); }

    static std::string MoneyText(const std::string& amount, bool isCash);  // "400 coins"
    // If the shop is open, the shop changes the page, and closes itself.
    static void GoToBagPage();

protected:
    void ShowMoney(bool isCash, int pile);  // the higher the number, the bigger the pile
    void ShowGoods(const Picture& picture);
    engine::UIImage* MoneyPicture() const;  // nullptr for goods
    void PlayCollectFx();
    void RunExtraCallback();
    static void AddToWallet(std::shared_ptr<HeldMoney>& money);  // hands it over and clears `money`
    static void EndPurchase();

private:
    void ShowBackdrop(bool forMoney);

    engine::Ref<engine::ParticleSystem> collectFxParticleSystem_;
};
