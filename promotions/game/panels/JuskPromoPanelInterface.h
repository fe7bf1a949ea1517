#pragma once
// The window of an offer. It is created from a package, hidden at first, and destroyed when the package is unloaded.
#include <functional>
#include <string>

#include "ui/UIWindow.h"

class UIPromoGfx;

class JuskPromoPanelInterface : public UIWindow {
public:
    using ActionCallback = std::function<void(const std::string& offerId, int buttonIndex)>;
    using ExitCallback = std::function<void(const std::string& offerId)>;

    // A panel either shows the offer and its buttons itself, or leaves them to a UIPromoGfx.
    virtual void SetPromoSystemId(const std::string& /*id*/) {}
    virtual void SetOfferId(const std::string& /*id*/) {}
    virtual std::string GetOfferId() const { return {}; }
    virtual void SetActionBtnCallback(ActionCallback /*callback*/) {}
    virtual void SetExitBtnCallback(ExitCallback /*callback*/) {}
    virtual void SetPromoGfx(UIPromoGfx* /*graphic*/) {}

    void ClosePanel() { Close(); }
    void OnClose() { ClosePanel(); }
    void OnOfferDeactivated() { ClosePanel(); }
    bool IsActive() const;
    virtual void OnUnloadBundle();

protected:
    void Appear(bool withoutEntry);

private:
    void OnLeft() final { OnHide(); }
};
