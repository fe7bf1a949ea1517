#pragma once
// A page with the footer. When it shows it calls FooterManager::Setup, when it is hidden HideBar; meanwhile the
// footer's buttons are for it. The one that leads to the page itself does nothing.
class FooterBar;

class FooterHandlerInterface {
public:
    virtual void Initialize() {}
    virtual void Setup() = 0;
    virtual void OnHide() = 0;
    virtual void OnHomeClick(FooterBar* /*sender*/) {}
    virtual void OnFriendClick(FooterBar* /*sender*/) {}
    virtual void OnCustomizeClick(FooterBar* /*sender*/) {}
    virtual void OnShopClick(FooterBar* /*sender*/) {}

protected:
    ~FooterHandlerInterface() = default;
};
