#pragma once
// Base of the windows that list what a VIP pass gives: endless tries, and a row for each event that it serves. Their
// list is the template events/vip/Prizes.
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
    float maxSize = 470;                               // from there on they scroll

    void SetupPrizes(bool hasPass);  // with the pass, only what can be claimed

    void OnDisable() override { ClearRows(); }

private:
    VipPassPrizesEventData* AddRow() const;
    void ClearRows() const;
};
