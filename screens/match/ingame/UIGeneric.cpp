#include "screens/match/ingame/UIGeneric.h"

#include "app/sound/GameAudioManager.h"
#include "core/TimeManager.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

DESCRIBE(UIGeneric) {
    FIELDS(ShowtimeNotice, FilmBars, DunkBar, DunkArrow, ArrowRed, ArrowGreen, DunkStart_L, DunkEnd_R, DunkLimit_L,
           DunkLimit_R, DunkGold, MissedText, DunkSuccess, DunkFail, DunkSuccessGold, UseGold, DunkBarAppearDelay);
    METHODS(ShowDunkBar, HideDunkBar, HideFilmBars, ShowShowtimeNotice);
}

void UIGeneric::OnStart() {
    for (const Object& part : {DunkSuccess, DunkFail, DunkSuccessGold, ShowtimeNotice, FilmBars, DunkBar})
        Show(part, false);
}

void UIGeneric::ShowShowtimeNotice() {
    GameAudioManager::Instance()->PlaySound("spk_showtime", 0.9f);
    GameAudioManager::Instance()->PlaySound("swoosh");
    if (const UIRoot* root = UIRoot::Instance()) Show(root->IngamePage.Object(), false);
    ShowAnew(ShowtimeNotice);
}

void UIGeneric::ShowDunkBar() {
    UseGold = true;
    startDunkTime_ = TimeManager::time();
    Show(DunkGold, UseGold);
    Show(MissedText, !UseGold);
    StartRoutine(BringDunkBar());
}

engine::Routine UIGeneric::BringDunkBar() {
    ShowAnew(FilmBars);
    co_await engine::Seconds(0.15);
    ShowAnew(DunkBar);
    co_await engine::Seconds(DunkBarAppearDelay * 0.5 + 0.01);
    DunkArrow->SetPosition(DunkStart_L->Position());
    ShowZone(false);
}

void UIGeneric::HideDunkBar() {
    Show(DunkBar, false);
}

void UIGeneric::HideFilmBars() {
    Show(FilmBars, false);
}

void UIGeneric::ShowZone(bool isGood) {
    Show(ArrowGreen, isGood);
    Show(ArrowRed, !isGood);
}

void UIGeneric::OnFrame() {
    if (engine::Input::DeveloperKeyWentDown('l')) ShowShowtimeNotice();
    if (!DunkBar->IsActive() || TimeManager::time() < startDunkTime_ + DunkBarAppearDelay + 0.25f) return;
    if (DunkArrow->Position().x < DunkEnd_R->Position().x)
        DunkArrow->Translate({DUNK_ARROW_SPEED * engine::Time::UnscaledDelta(), 0, 0});

    auto isBetween = [x = DunkArrow->Position().x](const Object& left, const Object& right) {
        return left->Position().x < x && x < right->Position().x;
    };
    const bool isGold = UseGold && isBetween(DunkLimit_R, DunkGold);
    const bool isGood = isGold || isBetween(DunkLimit_L, DunkLimit_R);
    ShowZone(isGood);

    if (!engine::Input::PointerWentDown()) return;
    ShowAnew(isGold ? DunkSuccessGold : isGood ? DunkSuccess : DunkFail);
    GameAudioManager::Instance()->PlaySound(isGood ? "dunk_success_notice" : "dunk_fail_notice");
    if (isGold) GameAudioManager::Instance()->PlaySound("spk_amazing");
    HideDunkBar();
}
