#include "ui/core/UITextField.h"

#include <algorithm>

#include "engine/physics/BoxCollider2D.h"
#include "engine/scene/Type.h"
#include "ui/core/UIButton.h"
#include "ui/core/UINineSlice.h"
#include "ui/UIManager.h"

using engine::Vector2;

DESCRIBE(UITextField, engine::TextMesh) {
    FIELDS(size, scaling, scaleToFit, width, height, pivot, resizeButton, dynamic, ApplyParametersType);
    type.Field("wordWrap", &Self::WordWrap, &Self::SetWordWrap);
}

static float PixelsPerUnit() {
    const UIManager* manager = UIManager::Get();
    return manager ? manager->pixelsPerUnit : 320;
}

static float FullCharacterSize(const UITextField& field) {
    return field.scaling * static_cast<float>(field.size) / PixelsPerUnit();
}

void UITextField::OnEnable() {
    if (UIManager* manager = UIManager::Get()) manager->AddTextField(this);
}

void UITextField::OnDisable() {
    if (UIManager* manager = UIManager::Get()) manager->RemoveTextField(this);
}

void UITextField::OnFieldsChanged() {
    if (IsLive()) ApplyParameters();
}

void UITextField::UpdateText() {
    if (ApplyParametersType == ApplyTypes::ALWAYS_APPLY || (dynamic && GetText() != shownText_)) ApplyParameters();
}

void UITextField::ApplyParameters() {
    shownText_ = GetText();
    PlaceText();
    SetFontSize(size);
    SetCharacterSize(FullCharacterSize(*this));  // lines are wrapped and measured at the full size
    SetCharacterSize(GetCharacterSize());
    if (resizeButton) ResizeButton();
}

void UITextField::ChangeMaterial(std::shared_ptr<engine::Material> material) {
    SetSharedMaterial(std::move(material));
    ApplyParameters();
}

void UITextField::FitToWidth(float lineWidth) {
    width = lineWidth;
    SetWordWrap(true);
    PlaceText();
}

void UITextField::PlaceText() {
    SetBox({-pivot.x, -pivot.y, width, height});
}

engine::Rect UITextField::GetTextBounds() const {
    const Vector2 area = LocalBounds().Size(), corner = Vector2(Owner().ToWorld(LocalBounds().Center())) - area / 2;
    return {corner.x, corner.y, area.x, area.y};
}

float UITextField::GetCharacterSize() const {
    const float full = FullCharacterSize(*this);
    const Vector2 text = GetTextBounds().Size();
    if (!scaleToFit || text.x <= 0 || text.y <= 0) return full;
    return std::min(full, CharacterSize() * std::min(width / text.x, height / text.y));
}

void UITextField::ResizeButton() const {
    const engine::SceneObject* parent = Owner().Parent();
    const auto* button = parent ? parent->Get<UIButton>() : nullptr;
    if (!button) return;
    const float pixels = PixelsPerUnit();
    const Vector2 wanted = GetTextBounds().Size() + button->resizeOffset.Total() / pixels,
                  least = button->minSize / pixels;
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
