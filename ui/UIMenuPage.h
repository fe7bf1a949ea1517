#pragma once
// Base of the pages of the menus. While it shows, a page borrows the currency bar, the footer and the figures behind
// it, as far as it asks for them; and it leaves by naming the next page, which opens once this one has gone out. From
// then on it takes no touches and no back key.
//
// A subclass that overrides Signal_OnShow, Signal_OnHide or OnFrame calls the base's, or those of its steps that fit.
#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"
#include "ui/Press.h"
#include "ui/shell/FooterBar.h"
#include "ui/shell/FooterHandlerInterface.h"

class UIMenuPage : public engine::Component, public engine::TouchGate, public FooterHandlerInterface {
public:
    engine::Ref<engine::SceneObject> currencyBarPlaceholder;  // none: the page has no currency bar
    std::string figuresScene;                                 // of UI3DManager; empty: none

    virtual void Signal_OnShow();  // for the signals of its UIPage
    virtual void Signal_OnHide();
    void OnShow() { Signal_OnShow(); }

    virtual void GoToPageInternal(const std::string& pageName);  // nothing while it leaves already
    bool IsLeaving() const { return !pageToGo_.empty(); }        // from the press on
    void Stay() { pageToGo_.clear(); }  // by UIPage, whenever it shows: something else may have taken the player away
    bool TakesTouches() const override { return !IsLeaving(); }

    void Setup() override;   // takes the footer
    void OnHide() override;  // gives it back

    void OnFrame() override { GoToPendingPage(); }

protected:
    std::string pageToGo_;  // empty while the page stays

    virtual std::optional<FooterBar::FooterStatus> FooterStatus() const { return {}; }  // none: no footer
    virtual void OnLeaving(const std::string& /*pageName*/) {}                          // starts its exit
    virtual bool HasLeft() const { return true; }                                       // its exit has played

    void ShowCurrencyBar(bool withPlusButtons = true) const;
    static void ShowFigures(const std::string& sceneName);  // at once, whoever stands there
    static void HideFigures();
    bool GoToPendingPage();  // whether it has gone
};
