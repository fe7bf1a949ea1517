#include "ui/widgets/UIIconGroup.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/UIImage.h"

DESCRIBE_RECORD(UIIconGroup::IconSet) {
    FIELDS(icons);
}

DESCRIBE(UIIconGroup) {
    FIELDS(iconSets, activeIcon, activeColor, inactiveIcon, inactiveColor);
    METHODS(Setup, StartAnimation);
}

void UIIconGroup::Initialize() {
    allIcons_.clear();
    for (engine::UIImage* image : Owner().GetAllBelow<engine::UIImage>(true)) allIcons_.emplace_back(image);
    initialized_ = true;
}

void UIIconGroup::Setup(int iconSetId, int activeIcons) {
    if (!initialized_) Initialize();
    if (iconSets.empty()) return;
    for (const auto& icon : allIcons_)
        if (icon) icon->Owner().SetActive(false);
    const auto& icons = iconSets[engine::Clamp(iconSetId, 0, static_cast<int>(iconSets.size()) - 1)].icons;
    for (int i = 0; i < static_cast<int>(icons.size()); ++i) {
        const bool isOn = i < activeIcons;
        icons[i]->SetSprite(isOn ? activeIcon : inactiveIcon);
        icons[i]->SetColor(isOn ? activeColor : inactiveColor);
        icons[i]->Owner().SetActive(true);
    }
}

void UIIconGroup::StartAnimation(int iconSetId, int index) {
    engine::SceneObject& icon = iconSets.at(iconSetId).icons.at(index)->Owner();
    if (!icon.IsActive()) return;
    if (auto* player = icon.Get<engine::ClipPlayer>()) player->Play();
}
