#include "services/ads/InterstitialsUtils.h"

#include "config/ConfigurationManager.h"
#include "engine/base/Random.h"
#include "net/ServerConnection.h"
#include "services/ads/ZazivoDuradAri.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"

using namespace engine;

static void GoToPageOrShop(UIManager& screens, const std::string& name) {
    if (name == "ShopScrollerPage")
        screens.PushPopup(name);
    else
        screens.GoToPage(name.empty() ? "MainPage" : name);
}

static bool DrawsAdBreak(const std::string& way) {
    int percent = ConfigurationManager::Instance()->GetInterstitialsTriggerPercent("triggerPercent" + way);
    if (percent < 1 && *ServerConnection::UseOfflineBackend) percent = 100;
    return Random::Shared().Range(0, 101) < percent;
}

// The returned function is true while the current page and popup stay in front, without a panel or a match.
static std::function<bool()> StaysWhereHeIs(const UIManager& screens) {
    return [page = Ref<UIPage>(screens.ActivePage()), popup = Ref<UIPopup>(screens.FrontPopup())] {
        const UIManager* now = UIManager::Get();
        const UIRoot* root = UIRoot::Instance();
        const ServerConnection* connection = ServerConnection::Instance();
        return now && now->ActivePage() == page.Get() && now->FrontPopup() == popup.Get() && root &&
               !root->IsPanelActive() && connection && connection->state != ServerConnection::ClientState::Playing;
    };
}

void InterstitialsUtils::ShowAdBreakOrGoToPage(const std::string& pageName, bool isBackButton) {
    UIManager& screens = *UIManager::Get();
    ZazivoDuradAri* videos = ZazivoDuradAri::Instance();
    bool wantsBreak =
        videos && videos->CanRequestNonBlockingAdBreak() && DrawsAdBreak(isBackButton ? "BackButton" : pageName);
    GoToPageOrShop(screens, pageName);
    if (wantsBreak) videos->RequestNonBlockingAdBreak(StaysWhereHeIs(screens));
}

void InterstitialsUtils::CompleteInterstitialFlow(VideoPlayResult) {
    if (UIRoot* root = UIRoot::Instance()) root->RemoveWaitingPanel();
    UIRoot::SetInputsEnabled(true);
}
