#include "progression/minigames/LuckyShotNotice.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "engine/ui/TextMesh.h"

DESCRIBE(LuckyShotNotice) {
    FIELDS(texts, outlines, orderedColors, anim);
}

void LuckyShotNotice::SetText(const std::string& text, int index) {
    anim->Stop();
    anim->Play();
    for (engine::TextMesh* outline : outlines) {
        if (index >= 0 && index < std::ssize(orderedColors)) outline->SetColor(orderedColors[index]);
        outline->SetText(text);
    }
    for (engine::TextMesh* letters : texts) letters->SetText(text);
}
