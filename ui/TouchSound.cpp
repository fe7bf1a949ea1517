#include "ui/TouchSound.h"

#include "app/sound/GameAudioManager.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Selectable.h"

DESCRIBE(TouchSound) {
    FIELDS(sound);
}

void TouchSound::OnPointerDown(engine::PointerEvent&) {
    const auto* control = Get<engine::Selectable>();
    if (control && !control->IsInteractable()) return;
    if (GameAudioManager* audio = GameAudioManager::Instance()) audio->PlaySound(sound);
}
