#pragma once
// The window of an offer that has texts, prices and a countdown of its own.
#include <vector>

#include "engine/scene/PerRun.h"
#include "promotions/game/panels/JuskPromoPanelInterface.h"
#include "promotions/game/panels/PromoCountdown.h"
#include "promotions/game/panels/PromoPriceRow.h"
#include "promotions/game/panels/PromoTexts.h"

class JuskPromoPanel : public JuskPromoPanelInterface {
public:
    using PriceStruct = PromoPriceRow;

    static inline engine::PerRun<bool> NoEnterAnim;  // the next panel opens without its animation

    // Set by the package; each may be left out
    engine::Ref<engine::Text> tfTimerLabel, tfTimer;
    std::vector<engine::Ref<engine::SceneObject>> languageContents;
    engine::Ref<engine::ParticleSystem> fxParticles;
    std::vector<promo::TextToTranslate> additiveTextsToLocalize;
    std::vector<PriceStruct> Prices;

    void SetPromoSystemId(const std::string& id) override { promoSystemId_ = id; }
    void SetOfferId(const std::string& id) override { offerId_ = id; }
    std::string GetOfferId() const override { return offerId_; }
    void SetActionBtnCallback(ActionCallback callback) override { actionBtnCallback_ = std::move(callback); }
    void SetExitBtnCallback(ExitCallback callback) override { exitBtnCallback_ = std::move(callback); }

    void OnShow() override;
    void OnHide() override;
    void SetupPriceStrings();
    void SetupTimer();

    void OnCloseClick();
    void OnBtnClick(int btnIdx);
    void OnBackButtonAction() override { OnCloseClick(); }

    void OnFrame() override;
    void OnApplicationPause(bool paused) override;

private:
    std::string promoSystemId_, offerId_;
    ActionCallback actionBtnCallback_;
    ExitCallback exitBtnCallback_;
    PromoCountdown countdown_;
};
