#include "customization/balls/UICollectionPanel.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "screens/menu/main/MenuActions.h"
#include "screens/menu/main/UIHubPage.h"
#include "stage/lighting/LightingManager.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/shell/FooterManager.h"
#include "ui/shell/UI3DManager.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UICollectionPanel, UIWindow) {
    FIELDS(tfTitle, tfBannerDescr, currencyBarPlaceholder, PerkFeedback, disactivablesElements);
    METHODS(OnShopPopupAppearing, OnShopPopupAppeared, OnStartRemoveShopPopup, OnShopPopupRemoved);
}

void UICollectionPanel::TakeOverHub(std::string_view analyticsName) {
    UI3DManager::Get()->HideScene(true);
    LightingManager::Instance()->SetState(LightStates::None);
    Show(PerkFeedback, false);
    ReEnableElementsForFPS(true);
    FooterManager::Instance()->HideBar();
    CurrencyBarManager::Get()->ShowCurrencyBar(currencyBarPlaceholder, true).SetButtonActiveForBoth(menus::IsOnline());
    UISound::Panel();
    StartRoutine(UIBackgroundController::Instance()->FadeHubLight(engine::Color::Clear(), 0.5f));
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnUICustomizationEnter(analyticsName);
}

void UICollectionPanel::ReturnToHub() {
    *UIHubPage::goingToCustomizePanel = false;
    const auto& hub = UIRoot::Instance()->HubPage;
    if (hub.IsActive() && !hub->IsLeaving()) hub->EnableElementsAfterPanel();
}

// --- While the shop covers it

void UICollectionPanel::OnShopPopupAppearing() {
    CurrencyBarManager::Get()->HideCurrencyBar();
}

void UICollectionPanel::OnShopPopupRemoved() {
    CurrencyBarManager::Get()->ShowCurrencyBar(currencyBarPlaceholder, true);
}

void UICollectionPanel::DisableElementsForFPS() {
    ++disableElementsCounter_;
    menus::ShowAll(disactivablesElements, false);
}

void UICollectionPanel::ReEnableElementsForFPS(bool forced) {
    disableElementsCounter_ = forced ? 0 : std::max(disableElementsCounter_ - 1, 0);
    if (disableElementsCounter_ == 0) menus::ShowAll(disactivablesElements, true);
}

// --- Sparks; one flight at a time

bool UICollectionPanel::SendSparks(const engine::Vector3& from, engine::SceneObject* target,
                                   const engine::Color& color) {
    if (PerkFeedback->IsActiveSelf() || !target) return false;
    for (engine::ParticleSystem* sparks : PerkFeedback->GetAllBelow<engine::ParticleSystem>(true))
        sparks->startColor = color;
    PerkFeedback->SetPosition({from.x, from.y, PerkFeedback->Parent()->Position().z});
    Show(PerkFeedback, true);
    PerkFeedback->GetBelow<engine::ParticleSystem>()->Play();
    StartRoutine(Fly(target));
    return true;
}

engine::Routine UICollectionPanel::Fly(engine::Ref<engine::SceneObject> target) {
    bool hasArrived = false;
    co_await engine::NextFrame();  // OnSparksArrived needs what the caller sets after SendSparks
    for (float t = 0, speed = 0; t < 2 && target; t += engine::Time::Delta()) {
        const float dt = engine::Time::Delta();
        speed += (8 - speed) * engine::Clamp01(dt);
        const engine::Vector3 here = PerkFeedback->Position();
        const engine::Vector3 way{target->Position().x - here.x, target->Position().y - here.y, 0};
        PerkFeedback->SetPosition(here + way * engine::Clamp01(dt * speed * 2));
        if (way.x * way.x + way.y * way.y < 0.01f && !std::exchange(hasArrived, true)) {
            PerkFeedback->GetBelow<engine::ParticleSystem>()->Stop();
            OnSparksArrived();
        }
        co_await engine::NextFrame();
    }
    Show(PerkFeedback, false);
}
