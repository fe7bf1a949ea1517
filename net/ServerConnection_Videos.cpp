// Rewarded videos: the server gives a token before each, and confirms the reward after it.
#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "economy/shop/sections/UIShopDailyOffersSection.h"
#include "economy/timedbags/TimedBagManager.h"
#include "events/entry/SpecialEventExtraLifePopup.h"
#include "localbackend/OfflineBackendService.h"
#include "net/ServerConnection.h"
#include "net/Surroundings.h"
#include "protocol/video_ads.h"
#include "protocol/video_ads_end_request.h"
#include "protocol/video_ads_reset_progressive_request.h"
#include "protocol/video_ads_reset_progressive_response.h"
#include "protocol/video_ads_response.h"
#include "protocol/video_ads_token_request.h"
#include "protocol/video_ads_token_response.h"
#include "protocol/video_cooldown.h"
#include "protocol/video_progressive.h"
#include "screens/match/results/UIRewardPage.h"
#include "screens/menu/rewards/UIFreeCashPopup.h"
#include "services/ads/ZazivoDuradAri.h"
#include "ui/UIRoot.h"

using net::Kind;
using vazizo::req;

static UIFreeCashPopup* OpenFreeCashPopup() {
    const UIScreen& popup = net::Menus().freeCashGo;
    return popup.IsActive() ? popup.Object()->Get<UIFreeCashPopup>() : nullptr;
}

static void OnLadderVideo(ZazivoDuradAri& videos, bool success, const vazizo::video_ads& status) {
    UIFreeCashPopup* popup = OpenFreeCashPopup();
    if (success) {
        auto& ladder = videos.videoAdsConfig.progressivePrizeConfig;
        ladder.ResetCooldownFromServer(net::OrEmpty(status.video_progressive_reward_data).cooldown);
        ladder.prevData = std::exchange(ladder.data, std::nullopt);
        if (status.video_progressive_reward_data) ladder.data = *status.video_progressive_reward_data;
    }
    if (popup)
        success ? popup->ProgressiveRewardSuccess() : popup->ProgressiveRewardFail();
    else
        for (UIShopDailyOffersSection* section : net::DailyOffersSections()) section->OnFreeRewardResponse(success);
}

static void OnExtraLifeVideo(ZazivoDuradAri& videos, bool success, const vazizo::video_ads& status) {
    UIRoot& menus = net::Menus();
    SpecialEventExtraLifePopup* popup = menus.GetExtraLifePopup();
    if (!success) {
        if (popup) popup->ExtraLifeFail();
        return;
    }
    videos.videoAdsConfig.cupEventConfig.ResetCooldownFromServer(net::OrEmpty(status.video_cup_event_data).cooldown);
    if (menus.RewardPage.IsActive()) menus.RewardPage->ExtraLifeRewardSuccess();
    if (popup && popup->Owner().IsActive()) popup->ExtraLifeRewardSuccess();
}

void ServerConnection::SendVideoAdsTokenRequest(const std::string& sid) {
    req request = net::Request(Kind::video_ads_token_request);
    request.video_ads_token_request_data.Make().sid = sid;
    Ask(request);
}

void ServerConnection::OnVideoAdsTokenResponse(const vazizo::video_ads_token_response& data) {
    std::string token = data.token.value_or("");
    if (ZazivoDuradAri* videos = ZazivoDuradAri::Instance())
        token.empty() ? videos->OnRewardTokenRefused() : videos->ShowRewardedVideo(token);
}

void ServerConnection::OnVideoAdsFinished(const std::string& token) {
    if (!*UseOfflineBackend) {
        req request = net::Request(Kind::video_ads_end_request);
        request.video_ads_end_request_data.Make().token = token;
        Ask(request);
    } else if (OfflineBackendService* backend = OfflineBackendService::EnsureInstance()) {
        const ZazivoDuradAri* videos = ZazivoDuradAri::Instance();
        backend->CompleteVideoAdsReward(videos ? videos->requestedPlacement : "",
                                        videos ? videos->activeTimedBagSlot : 0);
    }
}

void ServerConnection::OnVideoAdsResponse(const vazizo::video_ads_response& data) {
    using Placement = vazizo::video_ads_response::placement_id;
    net::Menus().RemoveWaitingPanel();
    ZazivoDuradAri* videos = ZazivoDuradAri::Instance();
    if (!videos) return;
    videos->serverCallbackReceived = true;

    const bool success = data.result == vazizo::video_ads_response::video_result_id::success;
    const vazizo::video_ads status = net::OrEmpty(data.video_ads_data);
    if (data.placement == Placement::progressiveReward) {
        OnLadderVideo(*videos, success, status);
    } else if (data.placement == Placement::cupevent) {
        OnExtraLifeVideo(*videos, success, status);
    } else if (data.placement == Placement::openTimedBag && success) {
        videos->videoAdsConfig.timedBagConfig.ResetCooldownFromServer(
            net::OrEmpty(status.video_open_timed_bag_data).cooldown);
        TimedBagManager::OnVideoAdsReward();
    }
    if (auto* analytics = VazizoAnalyticsEvents::Instance();
        analytics && (success || data.placement == Placement::unknown))
        analytics->OnVideoAdsWatched(engine::NameOf(data.placement), "success");
}

void ServerConnection::RequestVideoAdsResetProgressive(std::string_view placement) {
    req request = net::Request(Kind::video_ads_reset_progressive_request);
    auto& reset = request.video_ads_reset_progressive_request_data.Make();
    if (placement == "progressiveReward")
        reset.placement = vazizo::video_ads_reset_progressive_request::placement_id::progressiveReward;
    SendRequest(request, *GameManager::BotEnabled, true);
    if (ZazivoDuradAri* videos = ZazivoDuradAri::Instance())
        videos->videoAdsConfig.progressivePrizeConfig.isResetting = true;
}

void ServerConnection::OnVideoAdsResetProgressiveResponse(const vazizo::video_ads_reset_progressive_response& data) {
    using Reply = vazizo::video_ads_reset_progressive_response;
    ZazivoDuradAri* videos = ZazivoDuradAri::Instance();
    if (data.placement != Reply::placement_id::progressiveReward || data.result != Reply::video_result_id::success ||
        !videos)
        return;
    const vazizo::video_ads status = net::OrEmpty(data.video_ads_data);
    videos->videoAdsConfig.progressivePrizeConfig.OnDataFromSessionStateReceived(
        net::OrNone(status.video_progressive_reward_data));
    if (UIFreeCashPopup* popup = OpenFreeCashPopup()) popup->RefreshProgressiveRewards();
    for (UIShopDailyOffersSection* section : net::DailyOffersSections()) section->FreeRewardItemUpdate();
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnVideoAdsProgressiveAction();
}
