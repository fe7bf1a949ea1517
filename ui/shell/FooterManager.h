#pragma once
// Lends the one footer to the page that shows.
#include "engine/scene/Component.h"
#include "ui/shell/FooterBar.h"

class FooterManager : public engine::Component {
public:
    engine::Ref<FooterBar> Footer;
    bool isConnected = false;  // as far as the last Setup knows
    bool isLogged = false;     // to the social network

    static FooterManager* Instance();

    // `page` has a FooterHandlerInterface; the bar lies right over it.
    void Setup(engine::SceneObject& page, FooterBar::FooterStatus status);
    void HideBar();
    void RequestUpdate();  // after what its badges count has changed
    void SetParent(engine::SceneObject* parent);
    float GetHeight() const;
    void ApplyNavLayout();                      // for the language, with or without the friends
    void SetupLanguage() { ApplyNavLayout(); }  // its labels follow by their keys

    void OnCreate() override;

private:
    engine::Ref<engine::SceneObject> initialParent_;
};
