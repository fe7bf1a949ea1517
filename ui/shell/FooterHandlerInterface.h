#pragma once
// Implemented by pages with the footer. Such a page calls FooterManager::Setup when it shows, and HideBar when it is
// hidden. In between, it handles the footer's buttons. The button that leads to the page itself does nothing.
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
