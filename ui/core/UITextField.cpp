#include "ui/core/UITextField.h"

#include <algorithm>

#include "engine/physics/BoxCollider2D.h"
#include "engine/scene/Type.h"
#include "ui/core/UIButton.h"
#include "ui/core/UINineSlice.h"
#include "ui/UIManager.h"

using engine::Vector2;

DESCRIBE(UITextField, engine::TextMesh) {
    FIELDS(size, scaling, scaleToFit, width, height, pivot, resizeButton);
}

static float PixelsPerUnit() {
    const UIManager* manager = UIManager::Get();
    return manager ? manager->pixelsPerUnit : 320;
}

void UITextField::OnFieldsChanged() {
    if (IsLive()) ApplyParameters();
}

void UITextField::OnLateFrame() {
    if (GetText() != shownText_) ApplyParameters();
}

void UITextField::ApplyParameters() {
    shownText_ = GetText();
    SetBox({-pivot.x, -pivot.y, width, height});
    SetFontSize(size);
    SetCharacterSize(10 * scaling / PixelsPerUnit());
    if (const Vector2 text = GetTextSize(); scaleToFit && text.x > 0 && text.y > 0)
        SetCharacterSize(CharacterSize() * std::min({width / text.x, height / text.y, 1.0f}));
    if (resizeButton) ResizeButton();
}

void UITextField::ResizeButton() const {
    const engine::SceneObject* parent = Owner().Parent();
    const auto* button = parent ? parent->Get<UIButton>() : nullptr;
    if (!button) return;
    const float pixels = PixelsPerUnit();
    const Vector2 wanted = GetTextSize() + button->resizeOffset.Total() / pixels, least = button->minSize / pixels;
    Vector2 area(std::max(wanted.x, least.x), std::max(wanted.y, least.y));
    const auto slices = parent->GetAllBelow<UINineSlice>(true);
    for (const UINineSlice* slice : slices) {
        const Vector2 corners = slice->SmallestSize();
        area = {std::max(area.x, corners.x), std::max(area.y, corners.y)};
    }
    for (UINineSlice* slice : slices) {
        slice->pivot = {slice->pivot.x / slice->width * area.x, slice->pivot.y / slice->height * area.y};
        slice->width = area.x;
        slice->height = area.y;
        slice->ApplyParameters();
    }
    auto* box = button->Get<engine::BoxCollider2D>();
    box->size = area;
    if (!slices.empty()) box->offset = slices.front()->LocalRect().Center();
}
