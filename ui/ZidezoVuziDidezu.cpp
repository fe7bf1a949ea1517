#include "ui/ZidezoVuziDidezu.h"

#include <map>

#include "analytics/VazizoPandrel.h"
#include "app/Translate.h"
#include "economy/deals/OnShopDealPurchaseRequest.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "engine/ui/EventSystem.h"
#include "services/ads/ZazivoDuradAri.h"
#include "services/platform/VazizoNewsfeed.h"
#include "ui/dialogs/UIWaitingPanel.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIPanel.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"

using engine::Component;
using engine::SceneObject;
using engine::Value;

DESCRIBE(ZidezoVuziDidezu, BackButtonManager) {}

// --- Answers for the base class

bool ZidezoVuziDidezu::InputAreDisabled() {
    return !UIRoot::InputsEnabled();
}

bool ZidezoVuziDidezu::ShouldSkipUpdate() {
    return !*OnShopDealPurchaseRequest::IsWaitingForResponse && UIManager::Get();
}

void ZidezoVuziDidezu::SetInputDisabled(bool isDisabled) {
    UIRoot::SetInputsEnabled(!isDisabled);
}

void ZidezoVuziDidezu::OnQuitChosen() {
    if (VazizoPandrel* analytics = VazizoPandrel::Instance()) analytics->PandrelStop();
}

std::string ZidezoVuziDidezu::GetQuitConfirmText() {
    return Translate("feedback_backbutton_quit_confirm");
}
std::string ZidezoVuziDidezu::GetQuitNoText() {
    return Translate("menu_no");
}
std::string ZidezoVuziDidezu::GetQuitYesText() {
    return Translate("menu_yes");
}

// --- Pressing the back key

void ZidezoVuziDidezu::HandleBackKeyPressed() {
    if (const ZazivoDuradAri* videos = ZazivoDuradAri::Instance(); videos && videos->VideoIsPlaying()) return;
    if (VazizoNewsfeed* news = VazizoNewsfeed::Instance(); news && news->isShowingNewsfeed())
        return news->DismissBoard();
    UIManager* manager = UIManager::Get();
    UIRoot* root = UIRoot::Instance();
    if (!manager || !root || root->WaitingPanel.IsActive()) return;
    UIPanel* panel = root->GetFrontPanel(true);
    UIPopup* popup = manager->FrontPopup();
    UIPage* page = manager->ActivePage();
    bool popupIsInFront = popup && (!panel || popup->Owner().SiblingIndex() > panel->Owner().SiblingIndex());
    SceneObject* front = popupIsInFront ? &popup->Owner() : panel ? &panel->Owner() : page ? &page->Owner() : nullptr;
    if (!front || !engine::EventSystem::TakesTouches(*front)) return;
    if (popup || panel)
        front->Send("OnBackButtonAction");
    else
        LeavePage(*front);
}

// The value of the page's field of that name, or the result of its method of that name.
static Value Ask(const SceneObject& page, std::string_view member) {
    for (Component* component : page.Components()) {
        if (!component) continue;
        if (const engine::FieldInfo* field = component->Type().FindField(member)) return field->Get(component);
        if (const engine::MethodInfo* method = component->Type().FindMethod(member, false))
            return method->call(*method, *component, {});
    }
    return {};
}

static bool Is(const SceneObject& page, std::string_view member) {
    return Ask(page, member).IsTrue();
}

static SceneObject* PartOf(const SceneObject& page, std::string_view member) {
    engine::Entity* part = Ask(page, member).Target();
    auto* component = dynamic_cast<Component*>(part);
    return component ? &component->Owner() : dynamic_cast<SceneObject*>(part);
}

static bool Shows(const SceneObject& page, std::string_view member) {
    const SceneObject* part = PartOf(page, member);
    return part && part->IsActive();
}

void ZidezoVuziDidezu::LeavePage(SceneObject& page) {
    static const std::map<std::string, const char*> plain = {{"Career3DPage", "Signal_OnBackRelease"},
                                                             {"wcEnterPage", "Signal_OnBackRelease"},
                                                             {"WCLProgressPage", "Signal_OnBackRelease"},
                                                             {"CustomizePage", "Signal_OnBackRelease"},
                                                             {"SpecialEventProgressPage", "Signal_OnBackRelease"},
                                                             {"wcEndedPage", "Signal_OnBackRelease"},
                                                             {"wcBufferRewardPage", "Signal_OnBackRelease"},
                                                             {"HubPage", "Signal_OnHomeRelease"},
                                                             {"PlayWithFriendsPage", "Signal_OnHomeRelease"}};
    const std::string& name = page.Name();
    if (auto found = plain.find(name); found != plain.end()) {
        page.Send(found->second, {}, true);
    } else if (name == "TiersPage" || name == "ChallengeTiersPage") {
        SceneObject* tier = Is(page, "ActualTiersInfoIsActive") ? PartOf(page, "GetActualTiers") : nullptr;
        if (tier)
            tier->Send("Signal_OnCloseInfoPressed");
        else
            page.Send("Signal_OnBackRelease", {}, true);
    } else if (name == "MatchMakingPage") {
        if (Shows(page, "backButton")) page.Send("Signal_OnBackRelease");
    } else if (name == "IngamePage") {
        if (Is(page, "isPauseButtonActive")) page.Send("Signal_BtPauseRelease");
    } else if (name == "RewardPage") {
        SceneObject* chat = PartOf(page, "chatMenu");
        if (chat && Shows(*chat, "ChatMenuGo"))
            chat->Send("OnChatHideClick");
        else if (!page.Send("Signal_OnBackReleaseNew"))
            QuitGame();
    } else if (name == "SpecialEventCupRewardPage") {
        LeaveCupReward(page);
    } else if (name == "OpenBagPage") {
        LeaveOpenBag(page);
    } else if (name == "LoginPage" || name == "TutorialInGamePage" ||
               (name == "MainPage" && Is(page, "IsPageEnterAnimDone"))) {
        QuitGame();
    }
}

// Does the next step that the player would otherwise do by touch.
void ZidezoVuziDidezu::LeaveCupReward(SceneObject& page) {
    if (!Is(page, "cardsArrived")) return;
    if (!Is(page, "ShownAllCards")) page.Send("TapCards");
    if (!Is(page, "ShownAllCards")) return;
    if (!Is(page, "HasCollectedVipReward")) page.Send("Signal_OnVipRewardCollect");
    if (Is(page, "HasCollectedVipReward")) page.Send("Signal_OnBackRelease");
}

void ZidezoVuziDidezu::LeaveOpenBag(SceneObject& page) {
    bool isOpen = Is(page, "bagOpened");
    if (isOpen && Is(page, "isBagCardsReady") && !Is(page, "isBagCardOpen")) page.Send("TapCards");
    const SceneObject* bag = PartOf(page, "BagAnim");
    const auto* motion = bag ? bag->Get<engine::Animator>() : nullptr;
    if (!isOpen && Shows(page, "tfOpenBag") && !(motion && motion->Current().Is("ZipOpenAnim"))) page.Send("OpenBag");
    if (Is(page, "bagOpened") && Is(page, "isBagCardOpen") && Shows(page, "backButton"))
        page.Send("Signal_OnBackRelease");
}
