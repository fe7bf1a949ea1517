#include "customization/figure/Grief.h"

#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/figure/FigurePiece.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Type.h"

DESCRIBE(Grief) {
    type.Needs<FigurePiece>();
    FIELDS(man, woman);
}

// Set in each frame, because the head's own print changes with every skin that is put on.
void Grief::OnFrame() {
    static const engine::PropertyName kPrint("_Print");
    static const int kLost = engine::Animator::Hash("Reward_Lose");
    FigurePiece& head = *Get<FigurePiece>();
    const auto* animator = Owner().GetAbove<engine::Animator>();
    const auto* figure = Owner().GetAbove<CharacterCustomizationHandler>();
    const bool grieves = animator && figure && animator->Current().Is(kLost);
    head.properties.Set(kPrint, !grieves                                                      ? head.Print()
                                : Overlap(figure->ThisCharacter, CharacterFilterFlag::Female) ? woman
                                                                                              : man);
}
