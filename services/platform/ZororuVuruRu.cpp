#include "services/platform/ZororuVuruRu.h"

#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/native/PluginsUtils.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "progression/tutorial/TutorialManager.h"
#include "screens/menu/options/UIRateIntermediatePopup.h"
#include "screens/menu/options/UIUserRatePopup.h"
#include "ui/UIManager.h"

DESCRIBE(ZororuVuruRu) {
    FIELDS(storeAddress);
    METHODS(OnConfigDataParsed);
}

ZororuVuruRu* ZororuVuruRu::Instance() {
    return *engine::instanceOf<ZororuVuruRu>;
}

void ZororuVuruRu::OnCreate() {
    *engine::instanceOf<ZororuVuruRu> = this;
    engine::World::Keep(Owner());
    victoriesCounter_ = Stored(keyVictoriesCounter);
}

void ZororuVuruRu::OnApplicationPause(bool paused) {
    if (paused) lastMatchWasWon_ = false;
}

void ZororuVuruRu::OnConfigDataParsed() {
    daysIntervalBeforeAskingAgain_ = ConfigurationManager::Instance()->GetInt("rateDaysIntervalBeforeAskingAgain", 7);
    Initialize();
}

void ZororuVuruRu::OnMatchFinished(bool matchWasWonWithoutOpponentDisconnection) {
    lastMatchWasWon_ = matchWasWonWithoutOpponentDisconnection;
    if (lastMatchWasWon_) Store(keyVictoriesCounter, ++victoriesCounter_);
}

std::string ZororuVuruRu::GetVersionString() const {
    return PluginsUtils::GetVersionString();
}

RateSettings ZororuVuruRu::GetSettings() const {
    RateSettings settings;
    settings.Texts = {Translate("rateit_descr"), Translate("rateit_invite"), Translate("rateit_later"),
                      Translate("rateit_ok")};
    if (const ConfigurationManager* config = ConfigurationManager::Instance()) {
        const auto read = [&](const char* key, int& value) { value = config->GetInt(key, value); };
        read("rateMinConnectionTimeSeconds", settings.MinimumActiveTimePerSession);
        read("rateMaxPopupsPerVersion", settings.QuestionLimitPerVersion);
        read("rateNumMinimumSessionStarts", settings.MinimumSessionStarts);
    }
    return settings;
}

// ---- Conditions

bool ZororuVuruRu::RateIsEnabled() const {
    return rateIsEnabledOnServer && ConfigurationManager::Instance()->GetBool("rateIsEnabled");
}

bool ZororuVuruRu::ElapsedEnoughDaysSinceLastPopup() const {
    return !hasEverSeenOnePopup() || dayOfGameToday >= dayOfGameOfLastPopup_ + daysIntervalBeforeAskingAgain_;
}

int ZororuVuruRu::GetGamesWonThreshold() const {
    const ConfigurationManager& config = *ConfigurationManager::Instance();
    return numPopupsShownInCurrentVersion() > 0 ? config.GetInt("rateMinGamesWonSinceLastPopup", 7)
                                                : config.GetInt("rateMinGamesWonSinceStart", 5);
}

bool ZororuVuruRu::ConditionsAreMet() const {
    if (forcedCondition_) return true;
    return ElapsedEnoughDaysSinceLastPopup() && lastMatchWasWon_ && victoriesCounter_ >= GetGamesWonThreshold() &&
           TutorialManager::Get()->GetStateDone(TutorialStates::OpenTimedBagsTutorial);
}

void ZororuVuruRu::ForceCondition() {
    if (PluginsUtils::IsDevelopmentBuild()) forcedCondition_ = true;
}

// ---- First question: does he like the game?

bool ZororuVuruRu::IntermediatePopupIsEnabled() {
    const ConfigurationManager* config = ConfigurationManager::Instance();
    return config && config->GetBool("rateIntermediatePopupIsEnabledAndroid");
}

bool ZororuVuruRu::ShouldTriggerIntermediatePopup() const {
    return Stored(keyCanSkipIntermediatePopup) != 1 && IntermediatePopupIsEnabled();
}

template <class Popup>
static void PushRatePopup(const std::string& name, std::function<void()> yes, std::function<void()> no) {
    UIManager& screens = *UIManager::Get();
    screens.pagesRoot->FindChild(name)->Get<Popup>()->Setup(std::move(yes), std::move(no));
    screens.PushPopup(name);
}

void ZororuVuruRu::TriggerIntermediatePopup() {
    NoteDayOfPopup();
    SetPopupWasSeenFlag();
    PushRatePopup<UIRateIntermediatePopup>(
        "RateIntermediatePopup", [this] { OnIntermediatePopupCallback(true); },
        [this] { OnIntermediatePopupCallback(false); });
}

void ZororuVuruRu::OnIntermediatePopupCallback(bool likesTheGame) {
    Store(keyCanSkipIntermediatePopup, likesTheGame);
    OnIntermediatePopupShown();
    if (!likesTheGame) return;
    ResetVictoriesCounter();
    TriggerRatePopup();
}

// ---- Second question: will he rate it?

void ZororuVuruRu::CustomRatePopupBehaviour(Action rate, Action cancel) {
    const auto goToStore = [address = storeAddress, rate] {
        PluginsUtils::OpenUrl(address);
        if (rate) rate();
    };
    PushRatePopup<UIUserRatePopup>("UserRatePopup", goToStore, std::move(cancel));
}

void ZororuVuruRu::OnPopupShown() {
    NoteDayOfPopup();
    InvalidateRateFlags();
    ResetVictoriesCounter();
}
