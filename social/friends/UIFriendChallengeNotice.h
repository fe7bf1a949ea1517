#pragma once
// A friend challenges the player, or has accepted or declined his challenge.
#include "social/friends/UIFriendNotice.h"

namespace engine {
class Text;
}

class UIFriendChallengeNotice : public UIFriendNotice {
public:
    // Set by the scene. The buttons stand in a layout group, which centres a single one.
    engine::Ref<engine::UIImage> tierLogo;
    engine::Ref<engine::SceneObject> MatchRequestGo, DeclineGo, btDecline, btLater;
    engine::Ref<engine::Text> MatchRequestText, DeclineText, AcceptText;

    static UIFriendChallengeNotice* Shown();  // or nullptr

    void OnShow(std::shared_ptr<NotificationData> notice) override;
    const std::shared_ptr<FriendsChallengesRequestData>& GetData() const { return data_; }
    void InvalidRequest() { invalidRequest_ = true; }  // the challenge no longer stands
    void SetupTierLogo();

    void Signal_OnAcceptClick();
    void Signal_OnRejectClick();
    void Signal_OnLaterClick();
    void OnBackButtonAction();

private:
    void ShowChallenge(const vazizo::match_request& request, float seconds);
    void ShowRefusal(const vazizo::match_request_declined& refusal, float seconds);
    void OnExpired() override;
    void WhileWaiting() override;
    void KeepForMenus();
    void Report(const std::string& action) const;

    std::shared_ptr<FriendsChallengesRequestData> data_;
    bool isFreeKicks_ = false, invalidRequest_ = false, imagesReady_ = false;
    double imagesReadyTime_ = -1;
};
