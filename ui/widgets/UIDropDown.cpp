#include "ui/widgets/UIDropDown.h"

#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "ui/text/RtlTextEx.h"
#include "ui/widgets/UIDropDownItem.h"

using engine::RectTransform;
using engine::SceneObject;

DESCRIBE(UIDropDown) {
    FIELDS(content, bg, tfLabel, itemPrefab, autoFitContentSize, onActualItemIdxChanged, onDropDownOpened);
    METHODS(SetValue, GetValue, Close, Signal_OnDropDownClick, Signal_OnItemClick);
}

// --- Entries

static std::string NameOfItem(size_t idx) {
    return engine::Str("dropDownItem", idx);
}

void UIDropDown::Initialize() {
    if (initialized_) return;
    initialized_ = true;
    while (SceneObject* item = content->FindChild(NameOfItem(items_.size())))
        items_.push_back(item->Get<UIDropDownItem>());
}

void UIDropDown::AddItem(const std::string& text, const std::string& valueStr) {
    Initialize();
    SceneObject* object = engine::World::Clone(*itemPrefab, content);
    object->SetName(NameOfItem(items_.size()));
    if (itemHeight_ < 0) itemHeight_ = RectTransform::Of(*itemPrefab)->SizeDelta().y;
    float length = itemHeight_ * static_cast<float>(items_.size() + 1);
    object->SetLocalPosition({0, -length, 0});
    object->SetActive(true);
    if (bg) bg->SetHeight(length);

    auto* item = object->Get<UIDropDownItem>();
    item->dropdown = this;
    item->idx = static_cast<int>(items_.size());
    item->Setup(text, valueStr);
    item->SetSelected(false);
    items_.push_back(item);
}

void UIDropDown::ClearItems() {
    Initialize();
    for (const auto& item : items_)
        if (item) item->Owner().DestroyNow();
    items_.clear();
}

UIDropDownItem* UIDropDown::GetItem(int idx) {
    Initialize();
    return idx >= 0 && idx < static_cast<int>(items_.size()) ? items_[static_cast<size_t>(idx)].Get() : nullptr;
}

int UIDropDown::GetItemIdxByText(const std::string& text) {
    Initialize();
    for (const auto& item : items_)
        if (item->GetText() == text) return item->idx;
    return -1;
}

void UIDropDown::SetValue(int idx) {
    UIDropDownItem* item = GetItem(idx);
    value_ = idx;
    tfLabel->SetText(item ? item->GetText() : "");
}

// --- Opening and choosing

void UIDropDown::ShowList(bool shown) {
    isOpen_ = shown;
    content->SetActive(shown);
}

void UIDropDown::Signal_OnDropDownClick() {
    Initialize();
    ShowList(!isOpen_);
    if (isOpen_) {
        if (autoFitContentSize) FitContentSize();
        UpdateSelected();
    }
    onDropDownOpened.Invoke(isOpen_);
}

void UIDropDown::Close() {
    if (isOpen_) Signal_OnDropDownClick();
}

void UIDropDown::Signal_OnItemClick(int idx) {
    if (!isOpen_) return;
    SetValue(idx);
    onActualItemIdxChanged.Invoke(value_);
}

void UIDropDown::FitContentSize() {
    float width = RectTransform::Of(Owner())->Width();
    if (bg) bg->SetWidth(width);
    for (const auto& item : items_) RectTransform::Of(item->Owner())->SetWidth(width);
}

void UIDropDown::UpdateSelected() {
    for (const auto& item : items_) item->SetSelected(item->idx == value_);
}
