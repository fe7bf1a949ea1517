#pragma once
// Asks for a rating through the phone's rating service, by rules that a subclass gives.
#include <functional>
#include <memory>
#include <string>

#include "engine/scene/Component.h"

class RateManager;

struct RateSettings {
    struct Words {
        std::string title, message, laterButton, okButton;
    };
    bool WillUseNativePopup = false;
    Words Texts;
    int MinimumActiveTimePerSession = 20;  // seconds
    int QuestionLimitPerVersion = 3;
    int MinimumSessionStarts = 2;
    int MinimumDaysInterval = 0;
    int MinimumPositiveExperiences = 0;
    bool ShouldUseIOSNativePopup = false;
};

// This base class is the stub for devices without a rating service: it never asks.
class RateService {
public:
    virtual ~RateService() = default;
    virtual void Start(RateManager& /*delegate*/) {}
    virtual bool CanShowPopup() const { return false; }
    virtual void ShowPopup() {}  // by calling the delegate's ShowRatePopupBehaviour
};

class RateManager : public engine::Component {
public:
    using Action = std::function<void()>;

    std::unique_ptr<RateService> service = std::make_unique<RateService>();
    bool uiFlowLocksRate = false;  // a screen doesn't want the question now
    bool isShowingPopup = false;

    int numPopupsShownInCurrentVersion() const;
    static bool hasEverSeenOnePopup();
    static void SetPopupWasSeenFlag();

    void Initialize() { service->Start(*this); }
    void ShowPopupOnConditions();
    void TriggerRatePopup();

    // Called by the service
    virtual RateSettings GetSettings() const = 0;
    void PopupWillAppearBehaviour();
    void PopupDidAppearBehaviour() {}
    void PopupWillDisappearBehaviour();
    void PopupDidDisappearBehaviour() { isShowingPopup = false; }
    void ShowRatePopupBehaviour(Action rate, Action cancel) {
        CustomRatePopupBehaviour(std::move(rate), std::move(cancel));
    }

    // The game's rules
    virtual void CustomRatePopupBehaviour(Action rate, Action cancel) = 0;
    virtual bool RateIsEnabled() const = 0;
    virtual bool ConditionsAreMet() const = 0;
    virtual std::string GetVersionString() const = 0;
    virtual bool ShouldTriggerIntermediatePopup() const = 0;
    virtual void TriggerIntermediatePopup() = 0;
    virtual void OnPopupShown() = 0;
    virtual void OnPopupDismissed() {}

protected:
    // Settings that are stored separately for each version of the game.
    int Stored(const std::string& key, int otherwise = 0) const;
    void Store(const std::string& key, int value) const;
};
