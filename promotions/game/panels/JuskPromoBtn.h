#pragma once
// The small button of an offer, with a label and maybe a countdown.
#include <vector>

#include "engine/base/Math.h"
#include "promotions/game/panels/JuskPromoBtnInterface.h"
#include "promotions/game/panels/PromoCountdown.h"
#include "promotions/game/panels/PromoTexts.h"

class JuskPromoBtn : public JuskPromoBtnInterface {
public:
    UIPromoBadgeController::BadgeType badgeType{};

    // Set by the package; all but the countdown may be left out
    engine::Ref<engine::Text> tfLabel, tfTimerLabel, tfTimer;
    std::vector<engine::Ref<engine::SceneObject>> languageContents;
    engine::Ref<engine::ParticleSystem> fxParticles;
    std::vector<promo::TextToTranslate> additiveTextsToLocalize;

    void SetPromoSystemId(const std::string& id) override { promoSystemId_ = id; }
    std::string GetPromoSystemId() const override { return promoSystemId_; }
    void SetOfferId(const std::string& id) override { offerId_ = id; }
    std::string GetOfferId() const override { return offerId_; }
    void SetClickCallback(ClickCallback callback) override { clickCallback_ = std::move(callback); }
    void SetClickSoundName(const std::string& name) override { clickSndName_ = name; }
    void SetBadgeType(UIPromoBadgeController::BadgeType type) override { badgeType = type; }
    void SetTransformForSiblingIndex(engine::SceneObject* window) override;
    void Setup() override;
    void SetEnabled(bool takesPresses) override { takesPresses_ = takesPresses; }
    bool IsActive() const override;
    void OnUnloadBundle() override;

    void SetupTimer();
    void SetLabelLayout();
    void OnClick();

    void OnCreate() override;
    void OnEnable() override { SetupTimer(); }
    void OnFrame() override;
    void OnApplicationPause(bool paused) override;

private:
    std::string promoSystemId_, offerId_, clickSndName_ = "click";
    bool takesPresses_ = false;
    ClickCallback clickCallback_;
    engine::Ref<engine::SceneObject> window_;
    engine::Vector2 labelPos_;  // as authored, above the countdown
    PromoCountdown countdown_;
};
