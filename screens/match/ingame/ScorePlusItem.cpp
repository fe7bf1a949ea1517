#include "screens/match/ingame/ScorePlusItem.h"

#include "engine/draw/Camera.h"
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

engine::Bounds ScorePlusItem::OnScreen(const engine::Camera& camera) const {
    engine::Bounds area{camera.WorldToScreen(Points->Owner().Position()), {}};
    for (const engine::TextMesh* mesh : {Points.Get(), FirstExtra.Get(), SecondExtra.Get()}) {
        if (!mesh || mesh->GetText().empty()) continue;
        const engine::Rect box = mesh->LocalBounds();
        for (const engine::Vector3 corner : {engine::Vector3(box.x, box.y), engine::Vector3(box.Right(), box.Top())})
            area.Include(camera.WorldToScreen(mesh->Owner().ToWorld(corner)));
    }
    return area;
}
