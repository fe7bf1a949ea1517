#pragma once
// Greets a player on his first visit to the league's progress page, which owns it: it is not in the stack of popups.
#include "events/EventWidgets.h"
#include "events/league/LeagueEvent.h"
#include "events/vip/VipOffer.h"
#include "ui/UIWindow.h"

namespace engine {
class UIImage;
}  // namespace engine

class UIWCprogressInfo : public UIWindow, public VipOffer {
public:
    // Set by the template
    engine::Ref<engine::Text> titleTf, groupPhaseTf;
    engine::Ref<engine::SceneObject> vipSectionContainer, bottomExtension;  // one of them shows
    bool hasCup = false;
    engine::Ref<engine::UIImage> cup;
    engine::Ref<engine::SceneObject> uiParticlePlaceholder;

    using UIWindow::OnShow;
    void OnShow(const std::string& nameId, const std::string& tag);
    void Signal_OnCloseRelease() override;
    void Signal_OnVipPassRelease();
    void ClosePopupInternal();
    void DestroyEventParticles() { eventParticleEffect_.Destroy(); }
    void OnExtraDataLoaded(const std::string& packageName, league::ExtraData data);

private:
    void OnLeft() override;
    void ShowExtraData(const SpecialEventExtraDataSO& data) const;
    void ShowActiveEvent(int eventId);

    events::UIEffect eventParticleEffect_;
};
