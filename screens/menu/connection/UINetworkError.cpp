#include "screens/menu/connection/UINetworkError.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/GameUtils.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "net/LoginManager.h"
#include "net/ServerConnection.h"
#include "screens/menu/connection/UILoginPage.h"
#include "screens/menu/main/MenuActions.h"
#include "ui/Press.h"
#include "ui/text/CountdownShower.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIRoot.h"

DESCRIBE(UINetworkError) {
    FIELDS(tfTitle, tfDescr, countDown, btRetry, btPracticeOffline, btContinue, anim);
    METHODS(OnShow, Signal_OnRetryRelease, Signal_OnContinueRelease, Signal_OnPracticeOfflineRelease,
            OnBackButtonAction);
}

void UINetworkError::OnShow() {
    if (ConfigurationManager::Instance()->serverDownInfo) return Build();
    anim->Owner().SetActive(false);
    StopAllRoutines();
    StartRoutine(LoadNoticeAndBuild());
}

engine::Routine UINetworkError::LoadNoticeAndBuild() {
    co_await ConfigurationManager::Instance()->LoadServerDownInfoFile();
    co_await engine::RealSeconds(0.5f);
    Build();
}

void UINetworkError::Build() {
    const ServerDownInfo& notice = *ConfigurationManager::Instance()->serverDownInfo;
    const bool isOurOwn = *NetworkErrorType == MANUAL_DISCONNECT,
               isPassing = *NetworkErrorType == NETWORK_NOT_REACHABLE;
    anim->Owner().SetActive(true);
    tfTitle->SetText(isOurOwn ? Translate("network_error_title") : notice.title);
    tfDescr->SetText(isOurOwn ? Translate("network_error_descr") : notice.subtitle);
    btRetry->SetActive(!isPassing && (notice.canRetry || isOurOwn));
    btContinue->SetActive(isPassing);  // whatever the notice says: it is the only way on
    btPracticeOffline->SetActive(!isPassing);
    countDown->Owner().Parent()->SetActive(notice.endTimestamp > 0 && !isOurOwn);
    countDown->SetRemainigTime(
        static_cast<float>(std::max(notice.endTimestamp - GameUtils::GetCurrentUnixTimestamp(), 0.0)));
    anim->Play("PopupStart", 0, 0);
    anim->Advance(0);
    anim->SetBool("entering", true);
}

void UINetworkError::ClosePopupInternal() {
    UIRoot::Instance()->RemoveNetworkErrorPanel();
}

void UINetworkError::Signal_OnRetryRelease() {
    if (!Press()) return;
    ClosePopupInternal();
    if (std::exchange(LoginManager::Instance()->isLoggingingFacebook, false))
        ServerConnection::Instance()->LoginWithCredentials(vazizo::create_session::realm_enum::facebook, true);
    else
        LoginManager::Instance()->PreloaderLogin("Signal_OnRetryRelease", true);
}

void UINetworkError::Signal_OnContinueRelease() {
    if (!Press()) return;
    ClosePopupInternal();
    if (!menus::HasInternet()) UIRoot::Instance()->ShowNetworkError(NO_NETWORK);
}

void UINetworkError::Signal_OnPracticeOfflineRelease() {
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnConnectionError("practice_offline");
    if (!Press()) return;
    LoginManager::Instance()->isLoggingingFacebook = false;
    const UIPage* page = UIManager::Get()->ActivePage();
    if (UILoginPage* login = page ? page->Get<UILoginPage>() : nullptr) {
        login->OnBtOfflineRelease();
    } else {
        UILoginPage::StartOfflinePractice();
        GameManager::GoToPage("MainPage");
    }
    ClosePopupInternal();
}

void UINetworkError::OnBackButtonAction() {
    *NetworkErrorType == NETWORK_NOT_REACHABLE ? Signal_OnContinueRelease() : Signal_OnRetryRelease();
}
