#pragma once
// Two ways to invite: the social network's own list of friends, and the messaging app. Below them, the reward.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class ShowInfoBalloon;
namespace engine {
class Material;
class Text;
class UIImage;
}  // namespace engine

class UIInvitePanelBox : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::UIImage> WhatsappBackground, WhatsappIcon;
    engine::Ref<engine::Text> WhatsappText, DescriptionFirstText, DescriptionValueText, DescriptionSecondText;
    engine::Ref<ShowInfoBalloon> WhatsappBalloon;  // none: a toast
    engine::Ref<engine::SceneObject> DescriptionObject, DescriptionIconContainer;
    engine::Color whatsappEnabledColor = engine::Color::White(), whatsappDisabledColor = engine::Color::White();

    void SetupButtons();
    void SetupDescriptionText();
    static void SetGreyscaleLevel(engine::Material& material, float level);

    void Signal_OnFacebookClick();
    void Signal_OnWhatsappClick();

    void OnEnable() override;
};
