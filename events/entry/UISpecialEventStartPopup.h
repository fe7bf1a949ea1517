#pragma once
// Announces the event that is about to start, and its VIP pass. It closes when the event begins.
#include <memory>

#include "events/EventWidgets.h"
#include "events/vip/VipOffer.h"
#include "ui/UIWindow.h"

namespace engine {
class UIImage;
}

class UISpecialEventStartPopup : public UIWindow, public VipOffer {
public:
    using Object = engine::Ref<engine::SceneObject>;

    // Set by the scene
    engine::Ref<LocalizedRtlText> eventName, desc, endLabel, requiresLabel, requiresValue, customLabel;
    engine::Ref<CountdownShower> endTimmer;
    engine::Ref<engine::UIImage> logo;
    Object uiParticlePlaceHolder, lockedSectionContainer, bottomExtension;
    Object vipSectionContainer;  // optional

    void OnShow() override;
    void Signal_OnCloseRelease() override;
    void Signal_OnVipPassRelease();
    void ClosePopupInternal();

    void OnFrame() override;

protected:
    std::shared_ptr<ActiveEventState> activeEvent;
    std::shared_ptr<SpecialEventDataSO> so;

private:
    void ShowTexts() const;
    void ShowSections() const;
    void SetupUi();

    events::UIEffect uiParticleEffect_;
    bool setupedUi_ = false;
};
