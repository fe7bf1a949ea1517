#pragma once
// Between the end of play and the results: the minutes for which points are still being counted. Each player waits a
// little longer at random, so that not all ask for their awards at once.
#include "events/league/UIWCResultsPage.h"

class MinutesCounter;

class UIWCBufferRewardPage : public UIWCResultsPage {
public:
    // The setting with the random seconds that this player waits.
    static constexpr const char* RANDOM_TIMER_PREF_NAME = "wc_rand_secs_";

    // Set by the scene
    engine::Ref<MinutesCounter> minutesCounter;
    Object downfallEffect;  // a template

    void Signal_OnShow() override;
    void Signal_OnBackRelease();
    void SwitchToTrueEndPage();
    void StartDownfall();
    void SignalChange(float seconds);  // the panel then slides away, and the results follow

    void OnStart() override;
    void OnDisable() override;

private:
    std::string ExpectedPackage() const override { return league::ShownPackage(); }
    void OnAlarm();
    void OnSlidOut();
    engine::Routine SlideAway(float seconds);

    engine::Ref<engine::ParticleSystem> downfall_;
    bool isLeaving_ = false;
};
