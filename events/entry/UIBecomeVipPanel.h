#pragma once
// Presents the VIP pass of the active event, with the prizes that it brings.
#include "events/vip/VipPassPrizesGenerator.h"

class UIBecomeVipPanel : public VipPassPrizesGenerator {
public:
    engine::Ref<engine::SceneObject> currencyBarPlaceholder;

    void OnShow() override;
    void OnHide() override;
    void OnBackButtonAction() override { OnHide(); }
    void Signal_OnBackRelease();

protected:
    void OnLeft() override;
};
