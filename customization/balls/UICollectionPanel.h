#pragma once
// Base of the panels of balls and skills. They cover the hub, show the currency bar, lead to the shop's bags, and let
// sparks fly from an upgraded card to the value that it has raised.
#include <vector>

#include "engine/base/Math.h"
#include "ui/UIWindow.h"

namespace engine {
class Text;
}

class UICollectionPanel : public UIWindow {
public:
    // Set by the scene
    engine::Ref<engine::Text> tfTitle, tfBannerDescr;
    engine::Ref<engine::SceneObject> currencyBarPlaceholder, PerkFeedback;
    std::vector<engine::Ref<engine::SceneObject>> disactivablesElements;  // hidden while the shop covers them

    void OnShopPopupAppearing();
    void OnShopPopupAppeared() { DisableElementsForFPS(); }
    void OnStartRemoveShopPopup() { ReEnableElementsForFPS(false); }
    void OnShopPopupRemoved();

protected:
    void TakeOverHub(std::string_view analyticsName);
    static void ReturnToHub();
    void DisableElementsForFPS();
    void ReEnableElementsForFPS(bool forced);

    bool SendSparks(const engine::Vector3& from, engine::SceneObject* target, const engine::Color& color);
    virtual void OnSparksArrived() = 0;

private:
    engine::Routine Fly(engine::Ref<engine::SceneObject> target);

    int disableElementsCounter_ = 0;
};
