#pragma once
// Base of the reward picker's sections: cells in rows, of which only a few exist and are filled anew while it scrolls.
#include <string>
#include <vector>

#include "ui/scrollers/PickerItemData.h"
#include "ui/scrollers/UIScrollableArea.h"

class LocalizedRtlText;
class PickerScrollItems;
class UIGenericItem;
class UIRewardPickerPage;
namespace engine {
class RectTransform;
}

class UIPickerSection : public UIScrollableUpdateableArea {
public:
    // Set by the template
    engine::Ref<engine::RectTransform> myTransform, headerTransform;
    engine::Ref<PickerScrollItems> rowTemplate;
    engine::Ref<LocalizedRtlText> headerTf;

    bool OnInstantiate(int step) override;  // a row in each step
    bool OnShow(int /*step*/) override { return true; }
    void OnScroll(float from, float to) override;
    void OnHide() override {}
    void OnRefreshData(const std::any& /*data*/) override {}
    using UIScrollableUpdateableArea::OnUpdateData;
    void OnUpdateData() override;
    void OnDestroy() override;
    void OnItemClickedEvent(UIGenericItem* cell);

    // Positions count down from the section's upper edge.
    int RowIndexFromPosition(float position) const;
    int RowIndexFromPositionFloor(float position) const;
    float RowYPosition(int row) const;

protected:
    template <class Data>
    void Begin(const Data& data, int cellsPerRow, const std::string& headerKey) {
        dataList_ = data.itemsData;
        waitingRowsContainer_ = data.poolingContainer;
        cellsPerRow_ = cellsPerRow;
        LayOut(data.pickerPageRef, data.useHeader, headerKey, data.xCount);
    }

private:
    using Row = engine::Ref<PickerScrollItems>;

    void LayOut(UIRewardPickerPage* page, bool useHeader, const std::string& headerKey, int cards);
    void Fill(PickerScrollItems& row, int index);
    void AddItem(const PickerItemData& entry, PickerScrollItems& row, int place);
    void ChangeItem(const PickerItemData& entry, PickerScrollItems& row, int place);
    void AddToActive(int index);
    void RemoveFromActive(Row row);

    std::vector<PickerItemData> dataList_;
    engine::Ref<UIRewardPickerPage> pickerPage_;
    engine::Ref<engine::SceneObject> waitingRowsContainer_;
    std::vector<Row> instantiatedRows_, waitingRows_;  // in view; hidden, to be used again
    int cellsPerRow_ = 1, rowCount_ = 0, instantiatedRowCount_ = 0;
    float headerHeight_ = 0, rowHeight_ = 1;  // the first is 0 without a header
    int oldFromIndex_ = -1, oldToIndex_ = -1;
};
