#pragma once
// All prizes of the free or the golden wheel.
#include <vector>

#include "ui/UIWindow.h"

class UIWheelInfoPrizeItem;
namespace engine {
class Text;
}

class UIInfoWheelPanel : public UIWindow {
public:
    engine::Ref<engine::Text> tfTitle;
    engine::Ref<engine::SceneObject> rowTemplate, itemsParent;
    engine::Ref<engine::SceneObject> filler;  // the empty cell after an odd number of prizes

    void OnShow(bool freeSpin);
    void Signal_OnContinueRelease() { Signal_OnCloseRelease(); }

private:
    std::vector<engine::Ref<UIWheelInfoPrizeItem>> wheelInfoPrizeList_;
};
