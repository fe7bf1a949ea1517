#include "career/map/UIPlayerLabel.h"

#include "app/PlayerData.h"
#include "core/TimeManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"

DESCRIBE(UIPlayerLabel) {
    FIELDS(avatarImage, loadingAvatar, anim, tfLevel);
}

void UIPlayerLabel::FillData() {
    const PlayerData* player = PlayerData::Instance();
    Show(loadingAvatar, !player->avatarReceived);
    avatarImage->SetSprite(UIData::OwnAvatar());
    ShowNumber(tfLevel, player->userData.Level());
}

void UIPlayerLabel::SetAnimEnabled(bool value) {
    anim->SetEnabled(value);
}

void UIPlayerLabel::OnFrame() {
    if (loadingAvatar->IsActive()) loadingAvatar->Rotate({0, 0, -150 * TimeManager::deltaTime()});
}
