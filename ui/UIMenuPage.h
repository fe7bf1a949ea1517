#pragma once
// Base class of the menu pages. While a page shows, it uses the shared currency bar, footer and figures, as far as it
// asks for them. GoToPageInternal() starts its exit; the next page opens when the exit has played. During the exit the
// page takes no touches and no back key.
//
// A subclass that overrides Signal_OnShow, Signal_OnHide or OnFrame calls the base method, or the steps that it needs.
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

    virtual void Signal_OnShow();  // called by the signals of its UIPage
    virtual void Signal_OnHide();
    void OnShow() { Signal_OnShow(); }

    virtual void GoToPageInternal(const std::string& pageName);  // ignored while the page is already leaving
    bool IsLeaving() const { return !pageToGo_.empty(); }        // from GoToPageInternal() on
    void Stay() { pageToGo_.clear(); }  // called when the page shows: another page may have opened during its exit
    bool TakesTouches() const override { return !IsLeaving(); }

    void Setup() override;   // shows the footer
    void OnHide() override;  // hides it

    void OnFrame() override { GoToPendingPage(); }

protected:
    std::string pageToGo_;  // empty while the page stays

    virtual std::optional<FooterBar::FooterStatus> FooterStatus() const { return {}; }  // none: no footer
    virtual void OnLeaving(const std::string& /*pageName*/) {}                          // starts the exit animation
    virtual bool HasLeft() const { return true; }                                       // its exit has played

    void ShowCurrencyBar(bool withPlusButtons = true) const;
    static void ShowFigures(const std::string& sceneName);  // at once: the exit of other figures is skipped
    static void HideFigures();
    bool GoToPendingPage();  // true if it has gone there
};
