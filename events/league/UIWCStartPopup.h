#pragma once
// Announces a phase of the league that is about to start.
#include "events/entry/UISpecialEventStartPopup.h"
#include "events/league/LeagueEvent.h"

class UIWCStartPopup : public UISpecialEventStartPopup {
public:
    // Set by the scene
    engine::Ref<LocalizedRtlText> stageLabel;
    engine::Ref<engine::UIImage> cup;

    void OnShow() override;
    void OnExtraDataLoaded(const std::string& packageName, league::ExtraData data);
    void OnBackButtonAction() override { Signal_OnCloseRelease(); }

private:
    void ShowExtraData(const SpecialEventExtraDataSO& data) const;
};
