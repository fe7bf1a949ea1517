#include "services/platform/VazizoRewardedLinks.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "core/native/PluginsUtils.h"
#include "engine/base/Bytes.h"
#include "engine/base/Json.h"
#include "engine/net/Http.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "net/ServerConnection.h"
#include "protocol/user_info_update.h"
#include "ui/UIRoot.h"

static constexpr float kGrantTimeoutSeconds = 10;
static constexpr int kRewardGranted = 0, kRewardAlreadyCollected = 1500;

DESCRIBE(VazizoRewardedLinks) {
    FIELDS(ENDPOINT_URL_DEVELOPMENT, ENDPOINT_URL_PRODUCTION);
}

VazizoRewardedLinks* VazizoRewardedLinks::Instance() {
    return *engine::instanceOf<VazizoRewardedLinks>;
}

void VazizoRewardedLinks::OnCreate() {
    *engine::instanceOf<VazizoRewardedLinks> = this;
    engine::World::Keep(Owner());
}

void VazizoRewardedLinks::OnApplicationPause(bool paused) {
    if (!paused && IsConnected()) TryUseRewardToken();
}

bool VazizoRewardedLinks::IsConnected() {
    const ServerConnection* connection = ServerConnection::Instance();
    const PlayerData* player = PlayerData::Instance();
    return connection && player && connection->IsConnected() && !player->loginData.offlineMode;
}

const std::string& VazizoRewardedLinks::EndpointUrl() const {
    const bool isLive = ServerConnection::Instance()->currentServerData.category == ServerCategory::Live;
    return isLive && !PluginsUtils::IsDevelopmentBuild() ? ENDPOINT_URL_PRODUCTION : ENDPOINT_URL_DEVELOPMENT;
}

std::string VazizoRewardedLinks::ParseRewardToken(std::string_view appLink) {
    while (!appLink.empty()) {
        const std::string_view part = appLink.substr(0, appLink.find_first_of("&?"));
        if (part.starts_with(REWARD_HEADER)) return std::string(part.substr(REWARD_HEADER.size()));
        appLink.remove_prefix(std::min(part.size() + 1, appLink.size()));
    }
    return {};
}

void VazizoRewardedLinks::TryUseRewardToken() {
    if (call_.IsRunning()) return;
    const std::string token = ParseRewardToken(PluginsUtils::GetAppLinkReward());
    ClearShowPopupAction();
    if (token.empty())
        PluginsUtils::InvalidateAppLinkReward();
    else
        UseRewardToken(token);
}

engine::Routine VazizoRewardedLinks::EndpointCall(std::string token) {
    if (*ServerConnection::UseOfflineBackend) {
        PluginsUtils::InvalidateAppLinkReward();
        co_return;
    }
    engine::HttpRequest request;
    request.url = engine::Str(EndpointUrl(), "?userId=", engine::PercentEncode(PlayerData::Instance()->userData.id),
                              "&url=", engine::PercentEncode(token));
    const engine::HttpCall call(request);
    const double deadline = engine::Time::SinceStartup() + kGrantTimeoutSeconds;
    while (!call.IsDone() && engine::Time::SinceStartup() < deadline) co_await engine::NextFrame();
    if (!call.IsDone())
        ClearShowPopupAction();
    else if (call.Reply().error.empty())
        HandleResponse(call.Reply().body);
}

void VazizoRewardedLinks::HandleResponse(std::string_view text) {
    engine::Json answer;
    if (!engine::ParseJson(text, answer) || !answer.IsObject()) return;  // for example a proxy's error page
    const int64_t code = answer["code"].Integer(-1);
    if (code == kRewardAlreadyCollected)
        Settle([] { UIRoot::Instance()->ShowRewardedLinksFeedBack_AlreadyCollected(); });
    else if (code != kRewardGranted)
        Settle([] { UIRoot::Instance()->ShowRewardedLinksFeedBack_Expired(); });
}

void VazizoRewardedLinks::OnServerCallback(const vazizo::user_info_update& update) {
    using Kind = decltype(update.type);
    Settle([kind = update.type, amount = static_cast<int>(update.delta_amount)] {
        if (kind == Kind::cash || kind == Kind::coins)
            UIRoot::Instance()->ShowRewardedLinksFeedback_Prize(amount, kind == Kind::cash);
    });
}

void VazizoRewardedLinks::Settle(std::function<void()> popup) {
    showPopupAction = std::move(popup);
    PluginsUtils::InvalidateAppLinkReward();
}
