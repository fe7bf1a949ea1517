#include "ui/core/UIBitmapTextField.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/base/Text.h"
#include "engine/draw/Material.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "ui/UIManager.h"

using engine::SpriteRenderer;
using engine::Vector2;

DESCRIBE(UIBitmapTextField) {
    FIELDS(font, text, material, color, alignment, wordWrap, dynamic, width, height, pivot, sortingLayer, sortingOrder);
}

void UIBitmapTextField::OnEnable() {
    if (spritesRoot_) spritesRoot_->SetActive(true);
    if (UIManager* manager = UIManager::Get()) manager->AddBitmapTextField(this);
}

void UIBitmapTextField::OnDisable() {
    if (spritesRoot_) spritesRoot_->SetActive(false);
    if (UIManager* manager = UIManager::Get()) manager->RemoveBitmapTextField(this);
}

void UIBitmapTextField::UpdateBitmapText() {
    if (!spritesRoot_) RenderText();  // its font was set after OnCreate()
    if (!dynamic) return;
    const auto* animation = Owner().GetAbove<engine::ClipPlayer>();
    if (text != prevText_ || (animation && animation->IsPlaying())) RenderText();
}

void UIBitmapTextField::ShowLetter(SpriteRenderer& letter) const {
    if (material) letter.SetSharedMaterial(material);
    letter.SetSortingLayer(sortingLayer);
    letter.sortingOrder = sortingOrder;
    letter.Owner().SetActive(true);
}

Vector2 UIBitmapTextField::GetLocalStart(Vector2 size) const {
    const int across = engine::HorizontalMode(alignment), up = engine::VerticalMode(alignment);
    using A = engine::TextAlignment;
    const float x = across == int(A::Left) ? 0 : across == int(A::Right) ? 1 : 0.5f;
    const float y = up == int(A::Top) ? 1 : up == int(A::Bottom) ? 0 : 0.5f;
    return Vector2(x * (width - size.x), y * height + (1 - y) * size.y) - pivot;
}

Vector2 UIBitmapTextField::GetMultiLineLocalStart(int line, Vector2 size) const {
    return GetLocalStart({lines_[line].width, size.y}) - Vector2(0, font->lineHeight * static_cast<float>(line));
}

void UIBitmapTextField::RenderText() {
    if (!font) return;
    if (!spritesRoot_) spritesRoot_ = engine::World::Create(Owner().Name() + "_text", &Owner());
    prevText_ = text;
    const std::u16string letters = engine::ToUtf16(text);
    Vector2 area = font->GetTextSize(letters);
    if (wordWrap)
        area = font->GetMultilineTextSize(letters, lines_, width);
    else
        lines_ = {{static_cast<int>(letters.size()), area.x}};

    spritesRoot_->SetLayer(Owner().Layer());
    UIBitmapFont::Pen pen{spritesRoot_, color};
    size_t used = 0;
    int index = 0;
    for (int line = 0; line < static_cast<int>(lines_.size()); ++line) {
        pen.position = GetMultiLineLocalStart(line, area);
        for (; index < lines_[line].end; ++index) {
            SpriteRenderer* spare = used < spriteRenderers_.size() ? spriteRenderers_[used].Get() : nullptr;
            SpriteRenderer* letter = font->DrawCharacterWithKerning(letters[index], letters[index + 1], pen, spare);
            if (!letter) continue;
            if (!spare) spriteRenderers_.emplace_back(letter);
            ShowLetter(*letter);
            ++used;
        }
    }
    for (size_t i = used; i < spriteRenderers_.size(); ++i) spriteRenderers_[i]->Owner().SetActive(false);
}
