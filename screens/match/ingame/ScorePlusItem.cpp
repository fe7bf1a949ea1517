#include "screens/match/ingame/ScorePlusItem.h"

#include "engine/scene/Type.h"
#include "engine/ui/TextMesh.h"
#include "ui/text/RtlTextEx.h"

DESCRIBE(ScorePlusItem) {
    FIELDS(Points, FirstExtra, SecondExtra);
}

static void Write(engine::TextMesh* mesh, const std::string& text) {
    if (!mesh) return;
    const bool isPersian = RtlTextEx::IsCurrentLanguageRtl();
    mesh->Set<&engine::TextStyle::rightToLeft>(isPersian);
    mesh->Set<&engine::TextStyle::persianDigits>(isPersian);
    mesh->SetText(text);
}

void ScorePlusItem::Setup(const std::string& points, const std::string& firstExtra, const std::string& secondExtra) {
    Write(Points, points);
    Write(FirstExtra, firstExtra);
    Write(SecondExtra, secondExtra);
}
