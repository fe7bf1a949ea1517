#pragma once
// Base of the windows that list what a VIP pass gives: unlimited lives, and a row for the active event and for each
// coming one of the pass's group. Their list is the template events/vip/Prizes.
#include "ui/UIWindow.h"

class VipPassPrizesEventData;
namespace engine {
class RectTransform;
class ScrollView;
}  // namespace engine

class VipPassPrizesGenerator : public UIWindow {
public:
    // Set by the scene
    engine::Ref<engine::SceneObject> rowTemplate, scrollerContent;
    engine::Ref<engine::ScrollView> scrollRect;
    engine::Ref<engine::RectTransform> scrollSection;  // grows with the rows
    float maxSize = 470;                               // height from which on the rows scroll

    void SetupPrizes(bool hasPass);  // with the pass, only what can be claimed

    void OnDisable() override { ClearRows(); }

private:
    VipPassPrizesEventData* AddRow() const;
    void ClearRows() const;
};
