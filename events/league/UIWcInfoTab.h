#pragma once
// The first tab of the league's information: what each stage pays in this run, also those that are passed.
#include "events/cups/UISpecialEventCupInfoPopup.h"

namespace engine {
class ScrollView;
}

class UIWcInfoTab : public UISpecialEventCupInfoPopup {
public:
    // Set by the scene
    Object scrollbarGo;
    engine::Ref<engine::ScrollView> scrollRect;

    void OnShow() override;
    void Show() { OnShow(); }
    void SetupPrizes() override;
    void StartAnimations();
    void StopAnimations();
    void Clear() { ClearPrizes(); }

private:
    float AddCard(const SpecialEventStageDescription& stage, bool isPassed);  // answers with its height
};
