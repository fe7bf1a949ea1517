#include "customization/pages/UICustomizeBackgroundController.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"

DESCRIBE(UICustomizeBackgroundController) {
    FIELDS(anim);
    METHODS(StartRowsAnim);
}

DESCRIBE(UICustomizeBackgroundElement) {
    FIELDS(rowsFadeAnim, rowsAnim);
    METHODS(StartRowsAnim);
}

static constexpr std::string_view kRowsEnter = "customize_rows_enter";

void UICustomizeBackgroundController::StartRowsAnim() {
    anim->Rewind(kRowsEnter);
    anim->Sample(kRowsEnter, 0);
    anim->Play(kRowsEnter);
}

void UICustomizeBackgroundElement::StartRowsAnim() {
    rowsAnim->Stop();
    if (engine::ClipState* clip = rowsAnim->Find(kRowsEnter)) clip->speed = 1;
    rowsAnim->Play(kRowsEnter);
}
