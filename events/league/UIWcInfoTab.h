#pragma once
// The first tab of the championship's information: the prizes of all stages in this run, passed ones included.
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
    float AddCard(const SpecialEventStageDescription& stage, bool isPassed);  // returns its height
};
