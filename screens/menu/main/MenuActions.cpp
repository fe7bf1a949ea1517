#include "screens/menu/main/MenuActions.h"

#include <utility>

#include "app/PlayerData.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/device/DeviceProfile.h"
#include "engine/scene/World.h"
#include "net/LoginManager.h"
#include "net/ServerConnection.h"
#include "progression/tutorial/TutorialManager.h"
#include "social/friends/UIPlayWithFriendsPage.h"
#include "social/gifts/VazizoGifts.h"
#include "social/network/ZireriZadoruzi.h"
#include "social/profile/UIUserPanel.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

bool menus::HasInternet() {
    return engine::DeviceProfile::Current().reachability != engine::Reachability::None;
}

bool menus::HasLearntBags() {
    const TutorialManager* tutorial = TutorialManager::Get();
    return !tutorial || tutorial->GetStateDone(TutorialStates::OpenTimedBagsTutorial);
}

void menus::TellSkillsPanel(std::string_view message) {
    if (engine::SceneObject* panel = UIRoot::Instance()->skillsPanel.Object()) panel->Send(message);
}

bool menus::IsOnline() {
    const ServerConnection* connection = ServerConnection::Instance();
    return connection && connection->IsConnected() && !PlayerData::Instance()->loginData.offlineMode;
}

void menus::OpenShop(bool fromFooter, const std::string& area) {
    if (!area.empty()) *UIShopScrollerPage::areaToBeShownAtStartup = area;
    *UIShopScrollerPage::shopOpenedFromFooter = fromFooter;
    UIManager::Get()->PushPopup("ShopScrollerPage");
    if (area == "Coins" || area == "Cash") UIRoot::Instance()->ShowToast("feedback_insufficient_funds");
}

bool menus::MayVisitFriends() {
    if (PlayerData::Instance()->loginData.realm != vazizo::create_session::realm_enum::facebook) {
        UIRoot::Instance()->ShowFacebookInviteLoginPanel();
        return false;
    }
    ZireriZadoruzi* network = ZireriZadoruzi::Instance();
    if (!network) return false;
    if (network->CheckPermission("user_friends")) return true;
    network->RequestPermission({}, "user_friends");
    return false;
}

void menus::ChooseFriendsSection() {
    using Section = UIPlayWithFriendsPage::Sections;
    Section section = Section::playSection;
    if (std::exchange(*UIUserPanel::goingToGiftingPage, false)) {
        const VazizoGifts* gifts = VazizoGifts::Instance();
        section = gifts && gifts->GetInboxCount() > 0 ? Section::inboxSection : Section::sendGiftSection;
    }
    *UIPlayWithFriendsPage::requestedSection = section;
}

void menus::LoginForPrize() {
    LoginManager::Instance()->LoginWithFacebook(ConnectionSituation::FacebookPrize);
    UIRoot::Instance()->ShowWaitConnectionPanel(false);
}

void menus::ShowAll(const std::vector<engine::Ref<engine::SceneObject>>& objects, bool shown) {
    for (engine::SceneObject* object : objects) Show(object, shown);
}

engine::SceneObject* menus::Instantiate(const engine::SceneObject* original, engine::SceneObject* placeholder) {
    if (!original || !placeholder) return nullptr;
    engine::SceneObject* copy = engine::World::Clone(*original, placeholder);
    copy->SetLocalPosition({});
    copy->SetLocalRotation({});
    copy->SetLocalScale(engine::Vector3::One());
    return copy;
}
