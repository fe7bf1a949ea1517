#pragma once
// Shows the one footer on the page that is active.
#include "engine/scene/Component.h"
#include "ui/shell/FooterBar.h"

class FooterManager : public engine::Component {
public:
    engine::Ref<FooterBar> Footer;
    bool isConnected = false;  // at the last Setup()
    bool isLogged = false;     // logged in to the social network, at the last Setup()

    static FooterManager* Instance();

    // `page` has a FooterHandlerInterface; the bar lies right over it.
    void Setup(engine::SceneObject& page, FooterBar::FooterStatus status);
    void HideBar();
    void RequestUpdate();  // call it after the numbers on its badges have changed
    void SetParent(engine::SceneObject* parent);
    float GetHeight() const;
    void ApplyNavLayout();                      // places the buttons for the language, with or without the friends' one
    void SetupLanguage() { ApplyNavLayout(); }  // its labels translate themselves

    void OnCreate() override;

private:
    engine::Ref<engine::SceneObject> initialParent_;
};
