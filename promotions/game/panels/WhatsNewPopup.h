#pragma once
// Shows what is new in an update, and leads there. Open it with UIRoot::ShowWhatsNewPopup.
#include <memory>

#include "ui/UIWindow.h"

struct WhatsNewConfigRulesData;
namespace engine {
class Text;
}

class WhatsNewPopup : public UIWindow {
public:
    // Set by the scene
    engine::Ref<engine::Text> tfTitle, tfDescription, tfButton;
    engine::Ref<engine::SceneObject> headers;  // a rule names one of its children; else the first shows
    engine::Ref<engine::SceneObject> btClose, collectParticles;

    void Setup(std::shared_ptr<WhatsNewConfigRulesData> rules);
    void Signal_OnContinueRelease();
    void Signal_OnCloseRelease() override;

private:
    void OnLeft() override;

    std::shared_ptr<WhatsNewConfigRulesData> rules_;
    bool continues_ = false;
};
