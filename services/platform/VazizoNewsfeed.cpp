#include "services/platform/VazizoNewsfeed.h"

#include "core/native/PluginsUtils.h"
#include "engine/base/Log.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "net/ServerConnection.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"

static constexpr const char* kBlockerBelowNews = "InputBlockingPopup";

DESCRIBE(VazizoNewsfeed) {}

VazizoNewsfeed* VazizoNewsfeed::Instance() {
    return *engine::instanceOf<VazizoNewsfeed>;
}

void VazizoNewsfeed::OnCreate() {
    *engine::instanceOf<VazizoNewsfeed> = this;
    engine::World::Keep(Owner());
    StartService(std::make_unique<NewsfeedService>());
}

NewsfeedSettings VazizoNewsfeed::Game_GetSettings() const {
    return {.ApplicationId = PluginsUtils::GetBundleIdentifier(),
            .IsSandbox = PluginsUtils::IsDevelopmentBuild(),
            .MinimumSessionDuration = 3};
}

std::string VazizoNewsfeed::GetUserId() {
    return PluginsUtils::GetUserId();
}

void VazizoNewsfeed::Debug() const {
    engine::Log::Info(engine::Str("[Newsfeed] running: ", IsRunning(), ", messages: ", GetMessagesCount(), ", unread: ",
                                  GetUnreadMessagesCount(), ", urgent: ", GetUnreadUrgentMessagesCount()));
}

bool VazizoNewsfeed::ParametersCheckIsAllowed() {
    const double now = PluginsUtils::GetNativeRealtimeSinceStartup();
    if (now - lastCheckTimestamp_ < 30) return false;
    lastCheckTimestamp_ = now;
    return true;
}

bool VazizoNewsfeed::ShowUrgentBoard() {
    isWaitingForUrgentToAppear = true;
    if (NewsfeedManager::ShowUrgentBoard()) return true;
    isWaitingForUrgentToAppear = false;  // or offers would never show
    return false;
}

void VazizoNewsfeed::Game_OnBoardDidAppear() {
    if (UIManager::Get()->ActivePageName() != "MainPage") return DismissBoard();
    isWaitingForUrgentToAppear = false;
    UIManager::Get()->PushPopup(kBlockerBelowNews);
}

void VazizoNewsfeed::Game_OnBoardDidDisappear() {
    UIManager::Get()->RemovePopupFromStack(kBlockerBelowNews);
    isWaitingForUrgentToAppear = false;
    ServerConnection::Instance()->EnableConnectionTimeout();
    TellActivePage("UpdateNewsfeedButton");
}
