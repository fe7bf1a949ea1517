#pragma once
// The balls of the reward picker.
#include <vector>

#include "ui/scrollers/PickerItemData.h"
#include "ui/scrollers/UIScrollableArea.h"

class UIRewardPickerPage;

class UIPickerBallSection : public UIScrollableUpdateableArea {
public:
    struct PickerBallSectionData {
        std::vector<PickerItemData> itemsData;
        UIRewardPickerPage* pickerPageRef = nullptr;
        int xCount = 0;  // cards of each
        engine::Ref<engine::SceneObject> poolingContainer;
        bool useHeader = false;
    };
};
