#include "ui/core/UIBitmapFont.h"

#include <algorithm>

#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

using engine::Vector2;

DESCRIBE_RECORD(UIBitmapFont::Character) {
    FIELDS(code, sprite, offset, width, height, xAdvance);
}

DESCRIBE_RECORD(UIBitmapFont::Kerning) {
    FIELDS(code0, code1, kerning);
}

DESCRIBE(UIBitmapFont) {
    FIELDS(characters, kernings, lineHeight, extraSpacing);
}

const UIBitmapFont::Character* UIBitmapFont::TryGetCharacter(char16_t code) const {
    for (const Character& character : characters)
        if (character.code == code) return &character;
    return nullptr;
}

float UIBitmapFont::KerningBetween(char16_t first, char16_t second) const {
    for (const Kerning& pair : kernings)
        if (pair.code0 == first && pair.code1 == second) return pair.kerning;
    return 0;
}

float UIBitmapFont::Advance(std::u16string_view text, int index) const {
    const Character* letter = TryGetCharacter(text[index]);
    if (!letter) return 0;
    const bool isLast = index + 1 == static_cast<int>(text.size());
    return letter->xAdvance + extraSpacing + (isLast ? 0 : KerningBetween(text[index], text[index + 1]));
}

float UIBitmapFont::WidthOf(std::u16string_view text, int begin, int end) const {
    float width = 0;
    for (int i = begin; i < end; ++i)
        if (const Character* letter = TryGetCharacter(text[i])) width += Advance(text, i) - letter->offset.x;
    return width;
}

Vector2 UIBitmapFont::GetTextSize(std::u16string_view text) const {
    return {WidthOf(text, 0, static_cast<int>(text.size())), lineHeight};
}

int UIBitmapFont::FindBreak(std::u16string_view text, int begin, int last, float maxWidth) const {
    for (int i = last; i >= begin; --i) {
        const bool mayEnd = text[i] == u'\n' || (i > begin && lineEndingChars.find(text[i]) != lineEndingChars.npos);
        if (mayEnd && WidthOf(text, begin, i + 1) <= maxWidth) return i;
    }
    return -1;
}

Vector2 UIBitmapFont::GetMultilineTextSize(std::u16string_view text, std::vector<Line>& lines, float maxWidth) const {
    lines.clear();
    const int length = static_cast<int>(text.size());
    float widest = maxWidth;
    int begin = 0;
    for (int i = 0; i < length;) {
        const float width = WidthOf(text, begin, i + 1);
        const bool isFull = width > maxWidth;
        const int last = isFull || text[i] == u'\n' ? FindBreak(text, begin, i, maxWidth) : -1;
        if (last < 0) {
            widest = std::max(widest, width);
            ++i;
            continue;
        }
        // A space after the break belongs to the end of this line, where nobody sees it.
        const int end = last + 1 < length && text[last + 1] == u' ' ? last + 2 : last + 1;
        lines.push_back({end, WidthOf(text, begin, end)});
        begin = end;
        i = std::max(i, begin);
    }
    lines.push_back({length, WidthOf(text, begin, length)});
    return {widest, lineHeight * static_cast<float>(lines.size())};
}

engine::SpriteRenderer* UIBitmapFont::DrawCharacter(char16_t code, Pen& pen, engine::SpriteRenderer* renderer) const {
    const Character* character = TryGetCharacter(code);
    if (!character) return nullptr;
    const Vector2 corner = pen.position;
    pen.position.x += character->xAdvance + extraSpacing;
    if (!pen.bounds) pen.bounds = engine::Bounds{corner, {}};
    pen.bounds->Include(corner);
    pen.bounds->Include(corner + Vector2(character->width, character->height));
    if (!character->sprite) return nullptr;

    if (!renderer)
        renderer = engine::World::Create("UIBitmapFontCharacter", pen.root)->AddComponent<engine::SpriteRenderer>();
    renderer->sprite = character->sprite;
    renderer->color = pen.color;
    const Vector2 half = character->sprite->size / renderer->unitsPerMetre / 2;
    renderer->Owner().SetLayer(pen.root->Layer());
    renderer->Owner().SetLocalPosition(corner - character->offset + Vector2(half.x, -half.y));
    return renderer;
}

engine::SpriteRenderer* UIBitmapFont::DrawCharacterWithKerning(char16_t code, char16_t next, Pen& pen,
                                                               engine::SpriteRenderer* renderer) const {
    renderer = DrawCharacter(code, pen, renderer);
    if (HasCharacter(code)) pen.position.x += KerningBetween(code, next);
    return renderer;
}
