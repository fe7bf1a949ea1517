#include "career/modes/UIStartPageMenu.h"

#include <algorithm>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/settings/GameFeatureFlags.h"
#include "app/Translate.h"
#include "app/UserPlayerPrefsHandler.h"
#include "career/CareerManager.h"
#include "config/ConfigurationManager.h"
#include "economy/timedbags/UITimedBagButton.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Random.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "net/ServerConnection.h"
#include "progression/minigames/LuckyShotManager.h"
#include "progression/tutorial/items/TutorialItem.h"
#include "progression/tutorial/TutorialManager.h"
#include "screens/menu/main/MenuActions.h"
#include "screens/menu/main/UIMainPage.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIRoot.h"

DESCRIBE(UIStartPageMenu) {
    FIELDS(buttonsBgAnimations, btCareer, btShootingRace, btFreeKicks, btSpecial, SpecialBadgeGo, newLevelCareerLabelGo,
           TfSpecialBadge, tfNewCareerLevelLabel, tfMoreTitle, tfMoreSubtitle, moreBtBackground, baseBg, luckyShotBg,
           spinBg);
    METHODS(Signal_OnPlayCareerRelease, Signal_OnPlayFreeKicksRelease, Signal_OnPlayShootingRaceRelease,
            Signal_OnPlay1VS1Release, Signal_OnTeamRelease, Signal_OnExtraRelease, Signal_LoginFacebook,
            LoginWithFacebookWithPrize);
    type.Needs<engine::ClipPlayer>();
}

static void LabelModeButton(const engine::Button& button, const char* key) {
    if (engine::SceneObject* label = button.Owner().FindBelow("Label")) label->Get<engine::Text>()->SetKey(key);
}

// The main page, if it shows.
static UIMainPage* ShownMainPage() {
    const UIPage* page = UIManager::Get()->ActivePage();
    return page ? page->Get<UIMainPage>() : nullptr;
}

static UIMainPage* MainPageForPress(std::string_view sound = "") {
    return !*UITimedBagButton::pressed && Press(Gate::Inputs, sound) ? ShownMainPage() : nullptr;
}

// --- Showing and hiding

void UIStartPageMenu::OnCreate() {
    menuAnim_ = Get<engine::ClipPlayer>();
    menuAnim_->Sample("gamemode_enter", 0);
}

void UIStartPageMenu::OnEnable() {
    LabelModeButton(*btShootingRace, isConnected_ ? "menu_shooting_race" : "menu_practice");
    UpdateMinigamesBadge();
}

void UIStartPageMenu::OnFrame() {
    UpdateMinigamesBadge();
    UpdateMoreBtStatus();
}

void UIStartPageMenu::EnterStartPageMenu() {
    ReadSwitches();
    gamesBeforeCanShowNotice_ = ConfigurationManager::Instance()->GetGeneralParameter("gamesBeforeShowMoreNotice", 3);
    isConnected_ = ServerConnection::Instance()->IsConnected() && menus::HasInternet();
    SetupLabels();
    Show(newLevelCareerLabelGo, !GameFeatureFlags::DisableCareer() && HasNewChapters());
    if (!menuAnim_) return;
    menuAnim_->Stop();
    menuAnim_->Find("gamemode_enter")->speed = 2.5f;
    menuAnim_->Play("gamemode_enter");
    menuAnim_->Sample();
}

void UIStartPageMenu::InitGameModeButtons(std::optional<bool> connected) {
    isConnected_ = connected.value_or(isConnected_);
    ReadSwitches();
    SetupLabels();
}

void UIStartPageMenu::ReadSwitches() {
    spinEnabled_ = ConfigurationManager::Instance()->SpinAndWinIsEnabled();
    luckyShotEnabled_ = GameManager::Instance()->CanSeeLuckyShot();
    UpdateMoreBtStatus();
}

void UIStartPageMenu::SetupLabels() {
    LabelModeButton(*btFreeKicks, "menu_free_kicks");
    LabelModeButton(*btShootingRace, isConnected_ ? "menu_shooting_race" : "menu_practice");
    LabelModeButton(*btCareer, "menu_career");
    tfNewCareerLevelLabel->SetKey("label_new");
}

// Whether there are more chapters than at the player's last visit, and he is at most two chapters from the last one.
bool UIStartPageMenu::HasNewChapters() const {
    const CareerManager* career = CareerManager::Instance();
    const int before = UserPlayerPrefsHandler::Get()->GetLastCareerChaptersNumber();
    const int now = career->GetCareerMaxChapterID();
    return before > 0 && before < now && career->GetCurrentChapterID() >= now - 2;
}

void UIStartPageMenu::StartMenuEnterAnim() {
    if (!menuAnim_ || !menuAnim_->Play("gamemode_enter")) return;
    menuAnim_->Find("gamemode_enter")->SetNormalizedTime(1);
    menuAnim_->Sample();
}

void UIStartPageMenu::StartMenuExitAnim() {
    if (!menuAnim_) return;
    menuAnim_->Find("gamemode_exit")->speed = 2;
    menuAnim_->CrossFade("gamemode_exit", 0.1f);
}

void UIStartPageMenu::SetupRandomAnimationsTimes() {
    for (engine::ClipPlayer* player : buttonsBgAnimations) {
        if (!player->Play()) continue;
        player->Find()->SetNormalizedTime(engine::Random::Shared().Range(0.0f, 1.0f));
        player->Sample();
    }
}

// --- The extra button

void UIStartPageMenu::UpdateMinigamesBadge() {
    const TutorialManager* tutorial = TutorialManager::Get();
    const bool isNewcomer = (tutorial && tutorial->IsInTutorial()) || GameManager::Instance()->FirstSession ||
                            gamesBeforeCanShowNotice_ >= PlayerData::Instance()->userData.gamesPlayed;
    const int count = isNewcomer ? 0 : CountFreePlays();
    Show(SpecialBadgeGo, count > 0 && isConnected_);
    if (count > 0) ShowNumber(TfSpecialBadge, count);
}

int UIStartPageMenu::CountFreePlays() const {
    const TutorialItem* lock = btSpecial->Get<TutorialItem>();
    if (lock && !lock->usable && !lock->isUnlocking) return 0;
    const PlayerData* player = PlayerData::Instance();
    int count = 0;
    if (ConfigurationManager::Instance()->SpinAndWinIsEnabled())
        count += player->dailySpinOwned + *GameManager::FreeSpinAvailable;
    if (GameManager::Instance()->CanSeeLuckyShot())
        count += player->premiumLuckyShotOwned + LuckyShotManager::Instance()->FreeShotAvailable();
    return count;
}

void UIStartPageMenu::UpdateMoreBtStatus() {
    const LuckyShotManager* lucky = luckyShotEnabled_ ? LuckyShotManager::Instance() : nullptr;
    if (spinEnabled_ && GameManager::Instance()->TimeToNextFreeSpin() <= 0) *GameManager::FreeSpinAvailable = true;
    const bool spinFree = spinEnabled_ && *GameManager::FreeSpinAvailable;
    const bool shotReady = lucky && (lucky->FreeShotAvailable() || lucky->GetRemainingTime() <= 0);
    if (!spinFree || GameManager::Instance()->FirstSession) *spinDeclined = true;

    const bool offers = *LuckyShotManager::MainMoreComplexFlow;
    if (offers && shotReady && !*luckyShotDeclined)
        ShowExtra(Extra::LuckyShot, "lucky_shot");
    else if (offers && spinFree && !*spinDeclined)
        ShowExtra(Extra::Spin, "minigames_spin_title");
    else
        ShowExtra(Extra::More, "menu_extra");

    ShowSubtitle(offers && (lucky || spinEnabled_));
    if (!offers) return;
    if (shotReady && extra_ != Extra::Spin) {
        tfMoreSubtitle->SetText(Translate("lucky_shot_free_ready"));
    } else if (spinFree) {
        tfMoreSubtitle->SetText(Translate("spin_minigames_free_spin_available"));
    } else if (lucky) {
        int seconds = std::max(0, engine::ToInt(lucky->GetRemainingTime()));
        tfMoreSubtitle->SetText(Translate("lucky_shot_free_in") + "\n" + GameManager::GetTimeString(seconds));
    } else if (spinEnabled_) {
        UpdateFreeSpinCountdownSubtitle();
    }
}

void UIStartPageMenu::UpdateFreeSpinCountdownSubtitle() {
    countdown_.Update(*tfMoreSubtitle);
}

void UIStartPageMenu::ShowExtra(Extra extra, const char* titleKey) {
    extra_ = extra;
    moreBtBackground->SetSprite(extra == Extra::More ? baseBg : extra == Extra::Spin ? spinBg : luckyShotBg);
    tfMoreTitle->SetText(Translate(titleKey));
}

// The title moves up to make room for the subtitle.
void UIStartPageMenu::ShowSubtitle(bool shown) {
    Show(tfMoreSubtitle, shown);
    engine::RectTransform& title = tfMoreTitle->OwnRect();
    title.SetOffsetMin({title.OffsetMin().x, shown ? 38.0f : 0});
    title.SetOffsetMax({title.OffsetMax().x, shown ? 1.8f : 0});
}

// --- Buttons

void UIStartPageMenu::Signal_OnPlayCareerRelease() {
    UIMainPage* page = GameFeatureFlags::DisableCareer() ? nullptr : MainPageForPress();
    if (!page) return;
    Show(newLevelCareerLabelGo, false);
    UserPlayerPrefsHandler::Get()->SetGameDataOnCareerEnter();
    page->PlayCareerClick();
}

void UIStartPageMenu::Signal_OnPlayFreeKicksRelease() {
    if (UIMainPage* page = ShownMainPage()) page->PlayMultiplayerFreeKicks();
}

void UIStartPageMenu::Signal_OnPlayShootingRaceRelease() {
    if (UIMainPage* page = ShownMainPage()) page->PlayMultiplayerShootingRace();
}

void UIStartPageMenu::Signal_OnPlay1VS1Release() {
    if (UIMainPage* page = MainPageForPress()) page->PlayMultiplayer1VS1Click();
}

void UIStartPageMenu::Signal_OnTeamRelease() {
    if (UIMainPage* page = MainPageForPress()) page->Signal_OnCustomizeRelease();
}

void UIStartPageMenu::Signal_OnExtraRelease() {
    UIMainPage* page = MainPageForPress("click");
    if (!page) return;
    *canBeSetAsDeclined = extra_ != Extra::More;
    if (extra_ == Extra::LuckyShot) {
        page->OnLuckyShot();
        *luckyShotDeclined = false;
    } else if (extra_ == Extra::Spin) {
        page->OnSpinWinClick();
        *spinDeclined = false;
    } else {
        UIRoot::Instance()->ShowMainMorePopup();
    }
}

void UIStartPageMenu::Signal_LoginFacebook() {
    if (!Press(Gate::Inputs)) return;
    const bool isGuest = PlayerData::Instance()->loginData.realm == vazizo::create_session::realm_enum::guest;
    if (isGuest && ServerConnection::Instance()->IsConnected()) LoginWithFacebookWithPrize();
}

void UIStartPageMenu::LoginWithFacebookWithPrize() {
    if (!ZireriZadoruzi::Instance()) return;
    UIRoot::SetInputsEnabled(false);
    menus::LoginForPrize();
}
