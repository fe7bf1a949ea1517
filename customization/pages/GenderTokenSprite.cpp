#include "customization/pages/GenderTokenSprite.h"

#include "customization/types.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Type.h"
#include "ui/Show.h"

DESCRIBE(GenderTokenSprite) {
    FIELDS(SpriteRenderer, MaleOnly, FemaleOnly);
}

void GenderTokenSprite::SetCharacter(CharacterFilterFlag character) {
    const bool men = Overlap(character, CharacterFilterFlag::Male);
    Show(SpriteRenderer, men != Overlap(character, CharacterFilterFlag::Female));
    SpriteRenderer->sprite = men ? MaleOnly : FemaleOnly;
}
