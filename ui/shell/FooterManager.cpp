#include "ui/shell/FooterManager.h"

#include "app/PlayerData.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/UIImage.h"
#include "net/ServerConnection.h"
#include "ui/shell/FooterBarNavLayout.h"

using engine::SceneObject;

DESCRIBE(FooterManager) {
    FIELDS(Footer);
    type.Method("SyncLanguageLayout", &Self::ApplyNavLayout);
    type.Method("UpdateInterface", &Self::RequestUpdate);
}

FooterManager* FooterManager::Instance() {
    return *engine::instanceOf<FooterManager>;
}

void FooterManager::OnCreate() {
    *engine::instanceOf<FooterManager> = this;
    initialParent_ = Owner().Parent();
}

void FooterManager::Setup(SceneObject& page, FooterBar::FooterStatus status) {
    const ServerConnection* connection = ServerConnection::Instance();
    const PlayerData* player = PlayerData::Instance();
    bool isOnline = connection && connection->IsConnected() && player && !player->loginData.offlineMode;
    isConnected = isOnline || *ServerConnection::UseOfflineBackend;
    isLogged = player && player->loginData.realm == vazizo::create_session::realm_enum::facebook;

    Footer->Owner().SetActive(true);
    Footer->UpdateStatus(status, false);
    Footer->Owner().SetAsLastSibling();  // so that the page's index doesn't count the footer
    Footer->Owner().SetSiblingIndex(page.SiblingIndex() + 1);
    Footer->page = &page;
    ApplyNavLayout();
}

void FooterManager::HideBar() {
    Footer->Owner().SetActive(false);
    if (Footer->HomeGlow) Footer->HomeGlow->SetActive(false);
    if (Footer->HomeIcon) Footer->HomeIcon->Owner().SetLocalScale(engine::Vector3::One());
    SetParent(initialParent_);
}

void FooterManager::RequestUpdate() {
    if (Footer) Footer->UpdateStatus({}, false);
}

void FooterManager::SetParent(SceneObject* parent) {
    Owner().SetParent(parent, false);
}

float FooterManager::GetHeight() const {
    return engine::RectTransform::Of(Owner())->Height() - 5;
}

void FooterManager::ApplyNavLayout() {
    FooterBarNavLayout::Apply(Footer);
}
