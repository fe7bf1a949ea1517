#pragma once
// The league's badge on the main page: with its cup and the player's tickets. It also stays for a season that has
// ended, and then leads to its results.
#include "events/entry/UISpecialEventBadgeBase.h"
#include "events/league/LeagueEvent.h"

class UIWclBadge : public UISpecialEventBadgeBase {
public:
    // Set by the template
    engine::Ref<engine::SceneObject> ticketsContainer;
    engine::Ref<engine::Text> ticketsCount;
    engine::Ref<engine::UIImage> ticketImg, cupImg, maskImage;

    void OnEventRamDataLoaded(int eventId, std::shared_ptr<SpecialEventDataSO> record) override;
    void OnCupRamDataLoaded(std::shared_ptr<SpecialEventCupSO> record) override;
    void OnExtraDataLoaded(const std::string& packageName, league::ExtraData data);

    void OnShow() override;
    bool IsReadyToShow() const override { return UISpecialEventBadgeBase::IsReadyToShow() && extraDataSO_; }
    void SetupExtraData();
    void SetupTicket();
    void OnEventUpdate() override;
    void OnEventEnd();

    using UISpecialEventBadgeBase::Signal_OnEventTap;
    void Signal_OnEventTap(bool force) override;

private:
    void ShowExtraData() const;
    void ShowIfReady();
    void ShowEnded() { ShowPhase("special_event_ended_label", {}); }
    void OpenActiveEvent();
    void OpenBufferPage() const;

    league::ExtraData extraDataSO_;
};
