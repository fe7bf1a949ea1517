#include "customization/pages/UIAvatarSelectPanel.h"

#include "app/PlayerAvatars.h"
#include "customization/pages/AvatarSelectCell.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "social/profile/UIUserDataHeader.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIAvatarSelectPanel) {
    FIELDS(titleLabel, submitButton, cells, pendingIndex);
    METHODS(SelectIndex, Signal_OnCloseRelease);
}

void UIAvatarSelectPanel::OnCreate() {
    *instance = this;
    if (cells.empty())
        for (AvatarSelectCell* cell : Owner().GetAllBelow<AvatarSelectCell>(true)) cells.emplace_back(cell);
    for (AvatarSelectCell* cell : cells) cell->Bind(this);
    if (submitButton) submitButton->onClick.Add(this, &UIAvatarSelectPanel::Submit);
}

UIAvatarSelectPanel* UIAvatarSelectPanel::Find() {
    if (*instance) return *instance;
    const UIRoot* root = UIRoot::Instance();
    const engine::SceneObject* profile = root ? root->UserProfilePanel.Object() : nullptr;
    return profile ? profile->GetBelow<UIAvatarSelectPanel>(true) : nullptr;
}

bool UIAvatarSelectPanel::Show(UIUserDataHeader* owner) {
    UIAvatarSelectPanel* picker = Find();
    const engine::SceneObject* profile = picker ? picker->Owner().Parent() : nullptr;
    if (!owner || !profile || !profile->IsActive()) return false;
    picker->header_ = owner;
    Hide();  // it may still be leaving
    picker->Owner().SetActive(true);
    picker->Owner().SetAsLastSibling();
    picker->SelectIndex(PlayerAvatars::GetSelectedIndex());
    return true;
}

void UIAvatarSelectPanel::Hide() {
    ::Show(Find(), false);
}

void UIAvatarSelectPanel::Leave() {
    if (IsOpen()) Find()->Get<engine::ClipPlayer>()->Play("Leave");
}

bool UIAvatarSelectPanel::IsOpen() {
    const UIAvatarSelectPanel* picker = Find();
    return picker && picker->Owner().IsActiveSelf() && !picker->Get<engine::ClipPlayer>()->IsPlaying("Leave");
}

void UIAvatarSelectPanel::SelectIndex(int index) {
    pendingIndex = index;
    for (AvatarSelectCell* cell : cells) cell->SetSelected(cell->index == index);
}

void UIAvatarSelectPanel::Submit() {
    UISound::Click();
    PlayerAvatars::Select(pendingIndex);
    if (header_ && header_->avatarImage) header_->avatarImage->SetSprite(PlayerAvatars::Get(pendingIndex));
    Leave();
}

void UIAvatarSelectPanel::Signal_OnCloseRelease() {
    UISound::Click();
    Leave();
}
