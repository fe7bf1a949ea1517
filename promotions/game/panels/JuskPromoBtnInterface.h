#pragma once
// A small button that stands for an offer.
#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "promotions/game/panels/UIPromoBadgeController.h"

class JuskPromoBtnInterface : public engine::Component {
public:
    using ClickCallback = std::function<void(const std::string& offerId)>;

    virtual void SetPromoSystemId(const std::string& id) = 0;
    virtual std::string GetPromoSystemId() const = 0;
    virtual void SetOfferId(const std::string& id) = 0;
    virtual std::string GetOfferId() const = 0;
    virtual void SetClickCallback(ClickCallback callback) = 0;
    virtual void SetClickSoundName(const std::string& name) = 0;
    virtual void SetBadgeType(UIPromoBadgeController::BadgeType type) = 0;
    virtual void SetTransformForSiblingIndex(engine::SceneObject* window) = 0;  // the screen that it is on
    virtual void Setup() = 0;
    virtual void SetEnabled(bool takesPresses) = 0;  // the component itself stays enabled
    virtual bool IsActive() const = 0;
    virtual void OnUnloadBundle() = 0;
};
