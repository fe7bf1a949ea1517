#include "ui/core/UIBitmapTextField.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/base/Text.h"
#include "engine/draw/Material.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "ui/core/UIBitmapFont.h"

using engine::SpriteRenderer;
using engine::Vector2;

DESCRIBE(UIBitmapTextField) {
    FIELDS(font, text, material, color, alignment, wordWrap, dynamic, width, height, pivot, sortingLayer, sortingOrder);
}

void UIBitmapTextField::OnEnable() {
    if (spritesRoot_) spritesRoot_->SetActive(true);
}

void UIBitmapTextField::OnDisable() {
    if (spritesRoot_) spritesRoot_->SetActive(false);
}

void UIBitmapTextField::OnLateFrame() {
    if (!dynamic) return;
    const auto* animation = Owner().GetAbove<engine::ClipPlayer>();
    if (text != prevText_ || (animation && animation->IsPlaying())) RenderText();
}

SpriteRenderer& UIBitmapTextField::Letter(size_t number) {
    if (number == spriteRenderers_.size())
        spriteRenderers_.emplace_back(
            engine::World::Create("UIBitmapFontCharacter", spritesRoot_)->AddComponent<SpriteRenderer>());
    SpriteRenderer& letter = *spriteRenderers_[number];
    letter.Owner().SetLayer(Owner().Layer());
    letter.color = color;
    if (material) letter.SetSharedMaterial(material);
    letter.SetSortingLayer(sortingLayer);
    letter.sortingOrder = sortingOrder;
    letter.Owner().SetActive(true);
    return letter;
}

// The pen's place, at the upper left.
Vector2 UIBitmapTextField::LineStart(int line, float lineWidth, float textHeight) const {
    const int across = engine::HorizontalMode(alignment), up = engine::VerticalMode(alignment);
    using A = engine::TextAlignment;
    const float x = across == int(A::Left) ? 0 : across == int(A::Right) ? 1 : 0.5f;
    const float y = up == int(A::Top) ? 1 : up == int(A::Bottom) ? 0 : 0.5f;
    return Vector2(x * (width - lineWidth), y * height + (1 - y) * textHeight) - pivot -
           Vector2(0, font->lineHeight * static_cast<float>(line));
}

void UIBitmapTextField::RenderText() {
    if (!font) return;
    if (!spritesRoot_) spritesRoot_ = engine::World::Create(Owner().Name() + "_text", &Owner());
    prevText_ = text;
    const std::u16string letters = engine::ToUtf16(text);
    std::vector<UIBitmapFont::Line> lines;
    Vector2 area = font->GetTextSize(letters);
    if (wordWrap)
        area = font->GetMultilineTextSize(letters, lines, width);
    else
        lines = {{static_cast<int>(letters.size()), area.x}};

    size_t used = 0;
    int index = 0;
    for (int line = 0; line < static_cast<int>(lines.size()); ++line) {
        Vector2 pen = LineStart(line, lines[line].width, area.y);
        for (; index < lines[line].end; ++index) {
            const UIBitmapFont::Character* character = font->Find(letters[index]);
            if (!character) continue;
            if (character->sprite) {
                SpriteRenderer& letter = Letter(used++);
                letter.sprite = character->sprite;
                const Vector2 half = character->sprite->size / letter.unitsPerMetre / 2;
                letter.Owner().SetLocalPosition(pen - character->offset + Vector2(half.x, -half.y));
            }
            pen.x += font->Advance(letters, index);
        }
    }
    for (size_t i = used; i < spriteRenderers_.size(); ++i) spriteRenderers_[i]->Owner().SetActive(false);
}
