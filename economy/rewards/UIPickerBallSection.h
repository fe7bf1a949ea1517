#pragma once
// The balls of the reward picker.
#include <vector>

#include "economy/rewards/UIPickerSection.h"

class UIPickerBallSection : public UIPickerSection {
public:
    struct PickerBallSectionData {
        std::vector<PickerItemData> itemsData;
        UIRewardPickerPage* pickerPageRef = nullptr;
        int xCount = 0;  // cards of each
        engine::Ref<engine::SceneObject> poolingContainer;
        bool useHeader = false;
    };

    using UIPickerSection::OnCreate;
    void OnCreate(const std::any& data, UIRoyaleScroller& /*scroller*/) override {
        Begin(std::any_cast<const PickerBallSectionData&>(data), 3, "picker_ball_header");
    }
};
