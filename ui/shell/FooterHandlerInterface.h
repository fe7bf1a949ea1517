#pragma once
// A page with the footer. When it shows it calls FooterManager::Setup, when it is hidden HideBar; meanwhile the
// footer's buttons are for it. A click that leads to the page itself does nothing.
class FooterBar;

class FooterHandlerInterface {
public:
    virtual void Initialize() = 0;
    virtual void Setup() = 0;
    virtual void OnHide() = 0;
    virtual void OnHomeClick(FooterBar* sender) = 0;
    virtual void OnFriendClick(FooterBar* sender) = 0;
    virtual void OnCustomizeClick(FooterBar* sender) = 0;
    virtual void OnShopClick(FooterBar* sender) = 0;

protected:
    ~FooterHandlerInterface() = default;
};
