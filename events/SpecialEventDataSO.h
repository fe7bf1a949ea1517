#pragma once
// How a special event looks. It comes in the event's content package.
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIImage.h"
#include "events/cups/Cup3D.h"
#include "events/types.h"

struct SpecialEventDataSO {
    std::shared_ptr<const engine::Sprite> Logo;
    std::shared_ptr<engine::Texture> LogoNormal;  // the logo's normal map, for the 3D cups
    std::shared_ptr<const engine::Sprite> Pattern;
    engine::ImageType patternType = engine::ImageType::Tiled;
    std::shared_ptr<const engine::Sprite> Ticket;
    std::vector<engine::Color> badgeBgs;  // by cup, from bronze
    engine::Color titleColor = engine::Color::White();
    engine::Color Text1Color, Text2Color, TextOutline;
    engine::Color BadgeBgColor, BadgeGradientColor, BadgePatternColor, BadgeOutlineColor, TitleOutlineColor;
    engine::Color PanelText1Color, PanelText2Color;
    engine::Color ProgressBgColor, ProgressPlaceholderColor, ProgressActiveColor;
    engine::Color LogoBgColor;
    engine::Ref<engine::SceneObject> logoLayout;  // a template: the logo on a CupSprite
    std::vector<Cup3D::ExternalCupEffects> rewardParticleEffects, presentationParticleEffects;
    engine::Ref<engine::SceneObject> eventUIEffect;  // a template with particles, or nullptr
    bool showCollectPopup = false;                   // after a prize is won, before the page that hands it over

    engine::Color BadgeColorOf(SpecialEventCup cup) const {  // or of the nearest cup that has one
        if (badgeBgs.empty()) return engine::Color::White();
        return badgeBgs[engine::Clamp(static_cast<int>(cup) - 1, 0, static_cast<int>(badgeBgs.size()) - 1)];
    }
};
