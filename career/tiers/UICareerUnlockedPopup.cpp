#include "career/tiers/UICareerUnlockedPopup.h"

#include "app/Translate.h"
#include "career/map/UICareer3DPage.h"
#include "core/TimeManager.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Sound.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "screens/menu/main/MenuActions.h"
#include "screens/menu/main/UIMainPage.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UICareerUnlockedPopup, UIWindow) {
    FIELDS(tfTitle, tfDescr, tfKeepPlaying, imgBanner, careerSprite, lsSprite);
    METHODS(OnShowForCareer, OnShowForLS, OnEnter, Signal_BtKeepPlayingRelease, Signal_BtQuitRelease);
}

static constexpr float kCrowdDelay = 1.8f;  // seconds after the fanfare

static void PlayUnlockFanfare() {
    UISound::Play("menu_rew_players");
    GameAudioManager::Instance()->PlaySoundDelayed("menu_career_crowd", kCrowdDelay);
}

void UICareerUnlockedPopup::OnEnter() {
    Enter();
    const engine::Sound* crowd = GameAudioManager::Instance()->GetAudioClip("menu_career_crowd");
    if (UICareer3DPage* map = crowd ? UIRoot::Instance()->Career3DPage.Get() : nullptr)
        map->HoldCrowdSoundUntil(TimeManager::time() + 2 * crowd->Length() + kCrowdDelay);
}

void UICareerUnlockedPopup::OnShowForCareer() {
    subject_ = Sequel::Career;
    PlayUnlockFanfare();
    const bool mayStart = menus::HasLearntBags();
    tfTitle->SetText(Translate("unlock_title"));
    tfDescr->SetText(Translate(mayStart ? "unlocked_career_descr" : "unlocked_career_in_tutorial"));
    tfKeepPlaying->SetText(Translate(mayStart ? "start_tutorial_bt" : "pausepopup_close"));
    imgBanner->SetSprite(careerSprite);
}

void UICareerUnlockedPopup::OnShowForLS(const std::string& unlockTitle, const std::string& descr,
                                        const std::string& keepPlayingText, bool playSound) {
    subject_ = Sequel::LuckyShot;
    Anim()->Play("PopupEnter", 0, 1);  // skips the entrance animation
    if (playSound)
        PlayUnlockFanfare();
    else
        GameAudioManager::Instance()->PlaySoundDelayed("menu_panel", 0.5f);
    tfTitle->SetText(unlockTitle);
    tfDescr->SetText(descr);
    tfKeepPlaying->SetText(keepPlayingText);
    imgBanner->SetSprite(lsSprite);
}

void UICareerUnlockedPopup::Signal_BtKeepPlayingRelease() {
    CloseFor(menus::HasLearntBags() ? subject_ : Sequel::None);
}

void UICareerUnlockedPopup::CloseFor(Sequel sequel) {
    if (!Press(Gate::None) || entering) return;
    sequel_ = sequel;
    UISound::Panel();
    Close();
}

void UICareerUnlockedPopup::OnLeft() {
    Remove();
    if (sequel_ == Sequel::Career) UIRoot::Instance()->MainPage->PlayCareerClick();
    if (sequel_ == Sequel::LuckyShot) UIRoot::Instance()->MainPage->OnLuckyShot();
}
