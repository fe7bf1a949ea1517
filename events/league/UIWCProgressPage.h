#pragma once
// The league between its matches: the player's run and points, and the table of the countries.
#include "events/league/LeagueEvent.h"
#include "events/league/LeagueWidgets.h"
#include "events/progress/UISpecialEventProgressPage.h"

class UIWCprogressInfo;
class WclCountryRankPanel;

class UIWCProgressPage : public UISpecialEventProgressPage {
public:
    using Image = engine::Ref<engine::UIImage>;

    // Set by the scene
    engine::Ref<LocalizedRtlText> stageTf;
    Image bannerImage, userAvatar, userFlag, footerBarTicketsImage;
    Object loadingAvatar, footerBarTicketsGO;
    engine::Ref<engine::Text> footerBarTicketsCount;
    engine::Ref<AnimatedTextUpdater> pointCount;
    engine::Ref<WclCountryRankPanel> rankPanel;
    engine::Ref<UIWCprogressInfo> progressInfoAutoPopupPrefab;  // for the first visit

    void Signal_OnShow() override;
    void Signal_OnHide() override;
    void Signal_OnInfoRelease() override;
    void Signal_OnBackRelease();
    void Signal_OnUserClick();
    void Signal_OnAutoInfoPopupClose();

    void OnVipPassBought() override;
    void OnEventUpdate();
    void OnEventEnd();
    void OnUserScoredPoints(int extraPoints);
    void OnExtraDataLoaded(const std::string& packageName, league::ExtraData data);
    void OnAvatarReceived(const league::Picture& sprite, const std::string& url);
    void OnAvatarFailedReceived(const std::string& url) { OnAvatarReceived(nullptr, url); }

    void FitTrack();  // scales the track down if it is too tall for the screen

    void OnCreate() override;
    void OnFrame() override;

private:
    void ResetData();
    void TakeActiveEvent();
    void PrepareInfoPopup();
    void SetupUi();
    void SetupExtraData();
    void ShowExtraData(const SpecialEventExtraDataSO& data) const;
    void SetupUser();

    std::string avatarUrl_;
    engine::Ref<UIWCprogressInfo> popupRef_;
    bool showPopup_ = false;  // in the next frame
};
