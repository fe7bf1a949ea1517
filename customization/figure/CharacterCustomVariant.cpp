#include "customization/figure/CharacterCustomVariant.h"

#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/figure/FigurePiece.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Mesh.h"
#include "engine/scene/Type.h"

DESCRIBE(CharacterCustomVariant) {}
DESCRIBE_RECORD(AnimatorAvatarCustomVariant::AnimatorAvatar) {
    FIELDS(Character, Controller, Avatar);
}
DESCRIBE(AnimatorAvatarCustomVariant, CharacterCustomVariant) {
    FIELDS(AnimatorAvatars);
}
DESCRIBE_RECORD(BuildCustomVariant::Fit) {
    FIELDS(piece, Character, mesh);
}
DESCRIBE(BuildCustomVariant, CharacterCustomVariant) {
    FIELDS(fits);
}

void CharacterCustomVariant::JoinHandler() {
    myHandler = Get<CharacterCustomizationHandler>();
    if (myHandler) myHandler->AddCharacterCustomVariant(this);
}

void AnimatorAvatarCustomVariant::OnInitializationFinished(bool) {
    SetUpAnimatorAvatar(myHandler->ThisCharacter);
}

void AnimatorAvatarCustomVariant::SetUpAnimatorAvatar(CharacterFilterFlag characterFilterFlag) {
    const AnimatorAvatar* best = GetBestFit(characterFilterFlag);
    auto* animator = Get<engine::Animator>();
    if (!animator || !best || best == currentAnimationAvatar_) return;
    currentAnimationAvatar_ = best;
    animator->content = best->Avatar;
    animator->SetMachine(best->Controller);
    animator->Rebind();
}

auto AnimatorAvatarCustomVariant::GetBestFit(CharacterFilterFlag characterFilterFlag) const -> const AnimatorAvatar* {
    for (const AnimatorAvatar& avatar : AnimatorAvatars)
        if (avatar.Character == characterFilterFlag) return &avatar;
    for (const AnimatorAvatar& avatar : AnimatorAvatars)
        if (Overlap(avatar.Character, characterFilterFlag)) return &avatar;
    return nullptr;
}

void BuildCustomVariant::OnInitializationFinished(bool) {
    for (const Fit& fit : fits) {
        if (!Overlap(fit.Character, myHandler->ThisCharacter) || fit.piece->mesh == fit.mesh) continue;
        fit.piece->mesh = fit.mesh;
        fit.piece->FindBones();
    }
}
