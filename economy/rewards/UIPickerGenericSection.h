#pragma once
// The skills or items of the reward picker.
#include <string>
#include <vector>

#include "economy/rewards/UIPickerSection.h"

class UIPickerGenericSection : public UIPickerSection {
public:
    struct GenericPickerData {
        std::vector<PickerItemData> itemsData;
        UIRewardPickerPage* pickerPageRef = nullptr;
        int xCount = 0;  // cards of each
        std::string headerStringRef;
        engine::Ref<engine::SceneObject> poolingContainer;
        bool useHeader = false;
    };

    using UIPickerSection::OnCreate;
    void OnCreate(const std::any& data, UIRoyaleScroller& /*scroller*/) override {
        const auto& section = std::any_cast<const GenericPickerData&>(data);
        Begin(section, 2, section.headerStringRef);
    }
};
