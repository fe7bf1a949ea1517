#include "customization/figure/painting/TextMeshOutline.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/TextMesh.h"

using engine::TextMesh;
using engine::TextStyle;
using engine::Vector3;

DESCRIBE(TextMeshOutline) {
    FIELDS(refCamera, pixelSize, outlineColor, resolutionDependant, doubleResolution, textDepth);
    type.Needs<TextMesh>();
}

void TextMeshOutline::OnCreate() {
    for (int i = 0; i < SN; ++i) {
        engine::SceneObject* copy = engine::World::Create("outline", &Owner());
        copy->SetLayer(Owner().Layer());
        outlines_.emplace_back(copy->AddComponent<TextMesh>());
    }
}

Vector3 TextMeshOutline::GetOffset(int i) {
    static constexpr engine::Vector2 kAround[SN] = {{0, 1},  {0.5f, 1},  {1, 1},  {1, 0.5f},   {1, 0},   {1, -0.5f},
                                                    {1, -1}, {0.5f, -1}, {0, -1}, {-0.5f, -1}, {-1, -1}, {-1, -0.5f},
                                                    {-1, 0}, {-1, 0.5f}, {-1, 1}, {-0.5f, 1}};
    i %= SN;
    return i < 0 ? Vector3() : Vector3{kAround[i].x, kAround[i].y, 0};
}

template <auto... Parts>
static void CopyTextStyle(const TextMesh& from, TextMesh& to) {
    (to.Set<Parts>(from.Get<Parts>()), ...);
}

static void CopyLettering(const TextMesh& from, TextMesh& to) {
    to.SetText(from.GetText());
    to.SetFontSize(from.FontSize());
    to.SetCharacterSize(from.CharacterSize());
    to.SetBox(from.Box());
    CopyTextStyle<&TextStyle::font, &TextStyle::bold, &TextStyle::italic, &TextStyle::tags, &TextStyle::wrap,
                  &TextStyle::rightToLeft, &TextStyle::persianDigits, &TextStyle::lineSpacing, &TextStyle::alignment>(
        from, to);
    to.SetSharedMaterials(from.SharedMaterials());
    to.SetSortingLayer(from.SortingLayer());
}

void TextMeshOutline::Setup(bool showOutline) {
    if (!refCamera) return;
    const TextMesh& text = *Get<TextMesh>();
    outlineColor.a = showOutline ? text.GetColor().a * text.GetColor().a : 0;
    const bool isDoubled =
        resolutionDependant && std::max(engine::Screen::Width(), engine::Screen::Height()) > doubleResolution;
    const float step = isDoubled ? 2 * pixelSize : pixelSize;
    const Vector3 middle = refCamera->WorldToScreen(Owner().Position());
    for (int i = 0; i < std::ssize(outlines_); ++i) {
        TextMesh& copy = *outlines_[i];
        copy.SetEnabled(showOutline);
        if (!showOutline) continue;
        CopyLettering(text, copy);
        copy.SetColor(outlineColor);
        const Vector3 place = Owner().ToLocal(refCamera->ScreenToWorld(middle + GetOffset(i) * step));
        copy.Owner().SetLocalPosition({place.x, place.y, textDepth});
    }
}
