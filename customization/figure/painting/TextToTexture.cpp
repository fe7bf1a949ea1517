#include "customization/figure/painting/TextToTexture.h"

#include "customization/figure/painting/TextMeshOutline.h"
#include "customization/figure/painting/TextureBlitter.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"
#include "engine/draw/RenderTexture.h"
#include "engine/scene/Type.h"
#include "engine/ui/TextMesh.h"
#include "ui/text/RtlTextEx.h"

using engine::TextAlignment;
using engine::TextStyle;

template <>
struct engine::EnumNames<TextRenderDefinition::FontStyle> {
    using Style = TextRenderDefinition::FontStyle;
    static constexpr EnumName<Style> names[] = {{"Normal", Style::Normal},
                                                {"Bold", Style::Bold},
                                                {"Italic", Style::Italic},
                                                {"BoldAndItalic", Style::BoldAndItalic}};
};

DESCRIBE_RECORD(TextRenderPosition) {
    FIELDS(cameraSize, offset, anchor);
}
DESCRIBE_RECORD(TextRenderDefinition) {
    FIELDS(characterSize, alignment, widthBound, fontSizes, fontStyle, fontMaterial, font, color,
           changeAdvancedSettings, lineSpacing, tabSize, maxNumberOfCharacters, enableRichText, showOutline,
           showOuterOutline, outlineSize, outerOutlineSize, outlineColor, outerOutlineColor);
}
DESCRIBE(TextToTexture) {
    FIELDS(renderCamera, textMesh, innerOutline, outerOutline);
}
DESCRIBE(TextToTextureTest) {
    FIELDS(textToTextureScript, renderTexture, text, baseTexture, blitMaterial, textPosition, textDefinition);
    METHODS(Test);
}

static constexpr float kShrinkStep = 0.98f;
static constexpr int kMostShrinkSteps = 200;  // a fiftieth of the size is left by then

void TextToTexture::Initialize() {
    renderCamera->Owner().SetActive(false);
    textMesh->Owner().SetActive(false);
}

// The first `length` UTF-16 units of the text; no character is cut in half.
static std::string CutToLength(const std::string& text, int length) {
    std::u32string kept;
    for (char32_t letter : engine::ToUtf32(text)) {
        length -= letter > 0xFFFF ? 2 : 1;
        if (length < 0) break;
        kept += letter;
    }
    return engine::ToUtf8(kept);
}

// 0 at the left, 1 at the right.
static float ShareAcross(TextAlignment alignment) {
    const auto across = static_cast<TextAlignment>(HorizontalMode(alignment));
    return across == TextAlignment::Left ? 0 : across == TextAlignment::Right ? 1 : 0.5f;
}

// Includes the mesh's scale: the width that the camera sees.
static float WidthOfLine(engine::TextMesh& mesh) {
    return mesh.LocalBounds().width * mesh.Owner().LocalScale().x;
}

void TextToTexture::SetUpMesh(const Request& request) {
    using Style = TextRenderDefinition::FontStyle;
    const TextRenderDefinition& look = request.textDefinition;
    const TextRenderDefinition defaults;
    const TextRenderDefinition& advanced = look.changeAdvancedSettings ? look : defaults;
    const TextRenderPosition& position = request.textPosition;
    engine::TextMesh& mesh = *textMesh;
    mesh.SetText(CutToLength(request.text, advanced.maxNumberOfCharacters));
    mesh.SetCharacterSize(look.characterSize);
    mesh.SetColor(look.color);
    mesh.SetSharedMaterial(look.fontMaterial);
    mesh.Set<&TextStyle::font>(look.font);
    mesh.Set<&TextStyle::bold>(look.fontStyle == Style::Bold || look.fontStyle == Style::BoldAndItalic);
    mesh.Set<&TextStyle::italic>(look.fontStyle == Style::Italic || look.fontStyle == Style::BoldAndItalic);
    mesh.Set<&TextStyle::wrap>(false);
    mesh.Set<&TextStyle::persianDigits>(RtlTextEx::IsCurrentLanguageRtl());
    mesh.Set<&TextStyle::tags>(advanced.enableRichText);
    mesh.Set<&TextStyle::lineSpacing>(advanced.lineSpacing);
    mesh.Set<&TextStyle::alignment>(
        static_cast<TextAlignment>(VerticalMode(position.anchor) | HorizontalMode(look.alignment)));
    FitWidth(look);

    const float aside = (ShareAcross(look.alignment) - ShareAcross(position.anchor)) * WidthOfLine(mesh);
    mesh.Owner().SetLocalPosition({position.offset.x + aside, position.offset.y, 0});
}

// At each font size, from the largest down, the text shrinks until it fits or is as narrow as at the next smaller size.
void TextToTexture::FitWidth(const TextRenderDefinition& definition) {
    const std::vector<int>& sizes = definition.fontSizes;
    if (sizes.empty()) return;
    auto width = [&] { return WidthOfLine(*textMesh); };
    std::vector<float> widths;
    for (int size : sizes) {
        textMesh->SetFontSize(size);
        widths.push_back(width());
    }
    if (definition.widthBound <= 0) return;
    for (size_t i = sizes.size(); i-- > 0;) {
        textMesh->SetFontSize(sizes[i]);
        float candidate = definition.characterSize;
        for (int step = 0; step < kMostShrinkSteps; ++step, candidate *= kShrinkStep) {
            textMesh->SetCharacterSize(candidate);
            if (width() <= definition.widthBound) return;
            if (i > 0 && width() <= widths[i - 1]) break;
        }
    }
}

void TextToTexture::SetUpOutlines(const TextRenderDefinition& definition) {
    const std::vector<TextMeshOutline*> beside = textMesh->Owner().GetAll<TextMeshOutline>();
    if (!innerOutline && !beside.empty()) innerOutline = beside[0];
    if (!outerOutline && beside.size() > 1) outerOutline = beside[1];

    const int reference = definition.fontSizes.empty() ? 0 : definition.fontSizes.back();
    const float scale = reference > 0 ? static_cast<float>(textMesh->FontSize()) / static_cast<float>(reference) : 1;
    auto setUp = [&](TextMeshOutline* outline, bool shown, float size, const engine::Color& color) {
        if (!outline) return;
        outline->pixelSize = scale * size;
        outline->outlineColor = color;
        outline->Setup(shown);
    };
    setUp(innerOutline, definition.showOutline, definition.outlineSize, definition.outlineColor);
    setUp(outerOutline, definition.showOuterOutline, definition.outerOutlineSize, definition.outerOutlineColor);
}

std::string TextToTexture::RenderText(const Request& request) {
    SetUpMesh(request);
    if (request.baseTexture)
        TextureBlitter::Blit(request.renderTexture.get(), request.baseTexture, request.blitMaterial.get(), true);
    if (!request.renderTexture || textMesh->GetText().empty()) return textMesh->GetText();

    renderCamera->orthographicSize = request.textPosition.cameraSize;
    renderCamera->target = request.renderTexture;
    textMesh->Owner().SetActive(true);
    SetUpOutlines(request.textDefinition);
    renderCamera->Render();
    renderCamera->target = nullptr;
    textMesh->Owner().SetActive(false);
    return textMesh->GetText();
}

void TextToTextureTest::Test() {
    textToTextureScript->RenderText({renderTexture, baseTexture, blitMaterial, text, textPosition, textDefinition});
}
