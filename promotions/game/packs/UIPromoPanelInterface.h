#pragma once
// The window of a pack that PromoManager knows by name.
#include <string>

#include "ui/UIWindow.h"

class UIPromoPanelInterface : public UIWindow {
public:
    virtual void SetPromoId(const std::string& id) = 0;
    virtual std::string GetPromoId() const = 0;
    virtual void SetBundleId(const std::string& id) = 0;
    virtual std::string GetBundleId() const = 0;
    virtual void OnUnloadPromo() = 0;
    virtual void Initialize() = 0;
    virtual void OnCloseClick() = 0;
    virtual void OnBuyClick(int buttonIndex) = 0;
    virtual bool IsActive() const = 0;
    virtual int GetBoughtItemIdx() const = 0;  // -1: no button was pressed
};
