#pragma once
// The skills or items of the reward picker.
#include <string>
#include <vector>

#include "ui/scrollers/PickerItemData.h"
#include "ui/scrollers/UIScrollableArea.h"

class UIRewardPickerPage;

class UIPickerGenericSection : public UIScrollableUpdateableArea {
public:
    struct GenericPickerData {
        std::vector<PickerItemData> itemsData;
        UIRewardPickerPage* pickerPageRef = nullptr;
        int xCount = 0;  // cards of each
        std::string headerStringRef;
        engine::Ref<engine::SceneObject> poolingContainer;
        bool useHeader = false;
    };
};
