#include "customization/pages/AvatarSelectCell.h"

#include "app/PlayerAvatars.h"
#include "customization/pages/UIAvatarSelectPanel.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/UIImage.h"

DESCRIBE(AvatarSelectCell) {
    FIELDS(index, background, face);
}

void AvatarSelectCell::Bind(UIAvatarSelectPanel* panel) {
    face->SetSprite(PlayerAvatars::Get(index));
    face->SetPreserveAspect(true);
    panel_ = panel;
    if (auto* button = Get<engine::Button>()) {
        button->onClick.Remove(this);
        button->onClick.Add(this, &AvatarSelectCell::Choose);
    }
}

void AvatarSelectCell::Choose() {
    if (panel_) panel_->SelectIndex(index);
}

void AvatarSelectCell::SetSelected(bool selected) {
    background->SetColor(selected ? engine::Color{0.98f, 0.82f, 0.2f, 1} : engine::Color{1, 1, 1, 0.08f});
}
