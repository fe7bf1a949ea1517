#include "progression/minigames/LuckyShotNotice.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "engine/ui/TextMesh.h"
#include "ui/text/RtlTextEx.h"

DESCRIBE(LuckyShotNotice) {
    FIELDS(texts, outlines, orderedColors, anim);
}

static void WritePraise(engine::TextMesh& mesh, const std::string& text) {
    mesh.Set<&engine::TextStyle::rightToLeft>(RtlTextEx::IsCurrentLanguageRtl());
    mesh.SetText(text);
}

void LuckyShotNotice::SetText(const std::string& text, int index) {
    anim->Stop();
    anim->Play();
    for (engine::TextMesh* outline : outlines) {
        if (index >= 0 && index < std::ssize(orderedColors)) outline->SetColor(orderedColors[index]);
        WritePraise(*outline, text);
    }
    for (engine::TextMesh* letters : texts) WritePraise(*letters, text);
}
