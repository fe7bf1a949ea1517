#include "economy/rewards/UIPickerSection.h"

#include <algorithm>

#include "app/Translate.h"
#include "economy/rewards/UIGenericItem.h"
#include "economy/rewards/UIPickerBallSection.h"
#include "economy/rewards/UIPickerGenericSection.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "screens/match/results/UIRewardPickerPage.h"
#include "ui/scrollers/PickerScrollItems.h"
#include "ui/Show.h"
#include "ui/text/LocalizedRtlText.h"

using namespace engine;

DESCRIBE(UIPickerSection, UIScrollableUpdateableArea) {
    FIELDS(myTransform, headerTransform, rowTemplate, headerTf);
}
DESCRIBE(UIPickerBallSection, UIPickerSection) {}
DESCRIBE(UIPickerGenericSection, UIPickerSection) {}

void UIPickerSection::LayOut(UIRewardPickerPage* page, bool useHeader, const std::string& headerKey, int cards) {
    pickerPage_ = page;
    instantiatedRowCount_ = 0;
    oldFromIndex_ = oldToIndex_ = -1;
    rowCount_ = (static_cast<int>(dataList_.size()) + cellsPerRow_ - 1) / cellsPerRow_;
    Show(headerTransform, useHeader);
    headerHeight_ = useHeader ? headerTransform->Height() : 0;
    rowHeight_ = RectTransform::Of(rowTemplate->Owner())->SizeDeltaY();
    myTransform->SetHeight(-RowYPosition(rowCount_));
    headerTf->SetText(Translate(headerKey, cards) + ":");
}

float UIPickerSection::RowYPosition(int row) const {
    return -(rowHeight_ * static_cast<float>(row) + headerHeight_);
}

int UIPickerSection::RowIndexFromPosition(float position) const {
    return std::clamp(CeilToInt((position - headerHeight_) / rowHeight_), 0, rowCount_);
}

int UIPickerSection::RowIndexFromPositionFloor(float position) const {
    return std::clamp(FloorToInt((position - headerHeight_) / rowHeight_), 0, rowCount_);
}

bool UIPickerSection::OnInstantiate(int /*step*/) {
    constexpr int kActiveRows = 5, kMostRows = 8;
    if (instantiatedRowCount_ >= rowCount_) return true;
    PickerScrollItems* row = World::Clone(rowTemplate->Owner(), &Owner())->Get<PickerScrollItems>();
    Fill(*row, instantiatedRowCount_);
    instantiatedRows_.emplace_back(row);
    if (instantiatedRowCount_ >= kActiveRows) RemoveFromActive(row);
    return ++instantiatedRowCount_ >= kMostRows;
}

void UIPickerSection::Fill(PickerScrollItems& row, int index) {
    row.index = index;
    RectTransform::Of(row.Owner())->SetAnchoredPosition({0, RowYPosition(index)});
    for (int place = 0; place < cellsPerRow_; ++place) {
        const auto entry = static_cast<size_t>(index * cellsPerRow_ + place);
        if (entry < dataList_.size())
            ChangeItem(dataList_[entry], row, place);
        else
            row.DisableItem(place);
    }
}

void UIPickerSection::AddItem(const PickerItemData& entry, PickerScrollItems& row, int place) {
    if (!entry.prefab) return;
    UIGenericItem& cell = *World::Clone(*entry.prefab, &Owner())->Get<UIGenericItem>();
    cell.SetupById(entry.id, pickerPage_->IsSelected(entry.id), entry.xValue);
    cell.OnItemClicked.Add(this, &UIPickerSection::OnItemClickedEvent);
    row.AddItem(cell, place);
    Show(&cell, true);
}

void UIPickerSection::ChangeItem(const PickerItemData& entry, PickerScrollItems& row, int place) {
    UIGenericItem* cell = row.GetGenericItemAt(place);
    if (!cell) return AddItem(entry, row, place);
    cell->SetupById(entry.id, pickerPage_->IsSelected(entry.id), entry.xValue);
    Show(cell, true);
}

void UIPickerSection::OnScroll(float from, float to) {
    const int first = RowIndexFromPosition(from) - 1, last = RowIndexFromPosition(to) + 1;
    if (first == oldFromIndex_ && last == oldToIndex_) return;
    oldFromIndex_ = first;
    oldToIndex_ = last;

    for (const Row& row : std::vector(instantiatedRows_))
        if (row->index < first || row->index > last) RemoveFromActive(row);
    const auto indexOf = [](const Row& row) { return row->index; };
    for (int index = std::max(first, 0); index <= std::min(last, rowCount_ - 1); ++index)
        if (std::ranges::count(instantiatedRows_, index, indexOf) == 0) AddToActive(index);

    std::ranges::sort(instantiatedRows_, {}, indexOf);
    for (const Row& row : instantiatedRows_) row->Owner().SetAsLastSibling();
}

void UIPickerSection::AddToActive(int index) {
    if (waitingRows_.empty()) return;
    const Row row = waitingRows_.front();
    waitingRows_.erase(waitingRows_.begin());
    row->Owner().SetParent(&Owner(), false);
    Show(row, true);
    Fill(*row, index);
    instantiatedRows_.push_back(row);
}

void UIPickerSection::RemoveFromActive(Row row) {
    std::erase_if(instantiatedRows_, [&](const Row& other) { return other.Get() == row.Get(); });
    row->index = -1;
    Show(row, false);
    row->Owner().SetParent(waitingRowsContainer_, false);
    waitingRows_.push_back(row);
}

void UIPickerSection::OnItemClickedEvent(UIGenericItem* cell) {
    pickerPage_->OnItemClicked(*cell);
    pickerPage_->RequestSectionsUpdateData();
}

void UIPickerSection::OnUpdateData() {
    for (const Row& row : instantiatedRows_)
        for (UIGenericItem* cell : row->GetGenericItems()) {
            if (!cell) continue;
            if (pickerPage_->IsSelected(cell->itemId) != cell->isSelected) cell->SetSelectFeedback(!cell->isSelected);
            cell->RefreshBundleData();
        }
}

void UIPickerSection::OnDestroy() {
    for (std::vector<Row>* rows : {&instantiatedRows_, &waitingRows_})
        for (const Row& row : std::exchange(*rows, {})) {
            if (!row) continue;
            row->OnWillDestroy();
            row->Owner().Destroy();
        }
}
