#pragma once
// The player has bought the VIP pass: hands over the VIP prizes of the stages that he passed without it.
#include <vector>

#include "economy/types.h"
#include "events/vip/VipPassPrizesGenerator.h"
#include "protocol/forward.h"

class VipPassBoughtPopup : public VipPassPrizesGenerator {
public:
    static constexpr int COINS_PARTICLES_QUANTITY = 6, CASH_PARTICLES_QUANTITY = 5;
    static constexpr float WAIT_SECONDS_AFTER_COLLECT_TAP = 0.7f;

    // Set by the scene
    engine::Ref<engine::SceneObject> particlesSpawnPoint, fxCollect;
    engine::Ref<engine::RectTransform> panelTransform;
    float ySizeForOnePrize = 600, ySizeForMultiplePrizes = 764;

    bool CashWon() const { return cashWonQuantity_ > 0; }
    bool CoinsWon() const { return coinsWonQuantity_ > 0; }
    bool BagsWon() const { return !bagsWonCategories_.empty(); }

    void Setup(const std::vector<vazizo::item_won>& products);
    void Signal_OnShow() override;
    void Signal_OnHide() override { Close(); }
    void OnShow() override { Signal_OnShow(); }
    void Signal_OnCollectVipPassRelease();
    void OnBackButtonAction() override { Signal_OnCollectVipPassRelease(); }

    void OnDisable() override;

private:
    engine::Routine Collect();
    void Pay();
    void OnLeft() override {}  // Collect removes it

    int cashWonQuantity_ = 0, coinsWonQuantity_ = 0;  // not yet added to the balance
    std::vector<BagCategory> bagsWonCategories_;
    engine::RoutineHandle collecting_;
};
