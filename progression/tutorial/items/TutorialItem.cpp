#include "progression/tutorial/items/TutorialItem.h"

#include <utility>

#include "app/PlayerData.h"
#include "app/settings/GameFeatureFlags.h"
#include "app/Translate.h"
#include "career/CareerManager.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "net/ServerConnection.h"
#include "progression/tutorial/TutorialManager.h"
#include "screens/menu/main/MenuActions.h"
#include "ui/Show.h"
#include "ui/UISound.h"

DESCRIBE(TutorialItem, TutorialGroupMember) {
    FIELDS(unlocksAtLevelTf, unlockAudioClipName, unlockDelay, lockedOffline, forcedActiveOffline, unlockType, usable);
}

static int LevelOfPlayer() {
    return PlayerData::Instance() ? PlayerData::Instance()->userData.Level() : 0;
}

static bool ItemsAreAnimated() {
    return TutorialManager::Get() && TutorialManager::Get()->CanAnimateItems();
}

bool TutorialItem::IsOnline() {
    return !ServerConnection::Instance() || menus::IsOnline();
}

void TutorialItem::OnCreate() {
    ReadMinLevel();
    animate_ = ItemsAreAnimated();
    Subscribe();
    lastPlayerLevel_ = LevelOfPlayer();
}

void TutorialItem::OnFrame() {
    if (!IsConnected && !isUnlocking) SetUsableInternal(usable, lockGfxActive && !usable);
}

void TutorialItem::OnDisable() {
    if (!isUnlocking) return;
    StopUnlockRun();
    pendingUnlockRun_ = true;
}

// --- Whether it is locked

void TutorialItem::ReadMinLevel() {
    const bool needsLevel = unlockType == UnlockType::MinLevelCareer;
    unlockMinLevel_ = needsLevel ? *CareerManager::CAREER_UNLOCK_LEVEL : 0;
    const bool isTooLow = LevelOfPlayer() < unlockMinLevel_;
    ShowText(unlocksAtLevelTf, isTooLow ? Translate("unlocks_at_level", unlockMinLevel_) : "");
    Show(unlocksAtLevelTf, isTooLow);
}

bool TutorialItem::IsCareerFeatureDisabled() const {
    return unlockType == UnlockType::MinLevelCareer && GameFeatureFlags::DisableCareer();
}

bool TutorialItem::ApplyCareerDisabledState() {
    if (!IsCareerFeatureDisabled()) return false;
    ShowText(unlocksAtLevelTf, Translate("tier_comingsoon"));
    Show(unlocksAtLevelTf, true);
    StopUnlockRun();
    usable = false;
    lockGfxActive = true;
    IsConnected = IsOnline();
    PlayLook("locked");
    return true;
}

void TutorialItem::OnTutorialSessionStart() {
    if (ApplyCareerDisabledState()) return;
    tutorialState_ = -1;
    animate_ = ItemsAreAnimated();
    ApplyCurrentUnlockState(true);
}

void TutorialItem::OnTutorialStateChanged(bool gfxLocked, bool isAllowed, int tutorialState, int /*tutorialStep*/) {
    if (ApplyCareerDisabledState()) return;
    if (std::exchange(tutorialState_, tutorialState) != tutorialState) animate_ = ItemsAreAnimated();
    const bool opens = isAllowed && lastPlayerLevel_ >= unlockMinLevel_;
    if (opens && isUnlocking) return;
    if (opens && !usable) return StartUnlockRun();
    StopUnlockRun();
    // If the player has just reached the level, the padlock stays until CheckUnlockState opens it.
    SetUsableInternal(opens, gfxLocked || std::min(LevelOfPlayer(), lastPlayerLevel_) < unlockMinLevel_);
}

void TutorialItem::OnTutorialsEnded() {
    if (ApplyCareerDisabledState() || lastPlayerLevel_ < unlockMinLevel_) return;
    StopUnlockRun();
    if (Owner().IsActive() && !usable)
        StartUnlockRun();
    else
        SetUsableInternal(true, false);
}

// The player's level also matters after the tutorial.
void TutorialItem::CheckUnlockState() {
    if (ApplyCareerDisabledState()) return;
    ReadMinLevel();
    const int level = LevelOfPlayer(), levelBefore = std::exchange(lastPlayerLevel_, level);
    const TutorialManager* tutorial = TutorialManager::Get();
    if (unlockMinLevel_ == 0 && (!tutorial || tutorial->IsCompleted())) {
        StopUnlockRun();
        return SetUsableInternal(true, false);
    }
    animate_ = ItemsAreAnimated();
    const bool hasReachedLevel = levelBefore > 0 && levelBefore < unlockMinLevel_ && level >= unlockMinLevel_;
    if (!pendingUnlockRun_ && !isUnlocking && !(hasReachedLevel && TutorialAllowsUse()))
        return ApplyCurrentUnlockState(true);
    StartUnlockRun();
    if (!Owner().IsActive()) ApplyCurrentUnlockState(false);
}

void TutorialItem::ApplyCurrentUnlockState(bool askTutorial) {
    TutorialManager* tutorial = askTutorial ? TutorialManager::Get() : nullptr;
    const bool isTooLow = LevelOfPlayer() < unlockMinLevel_;
    const bool isUsable = !isTooLow && (!tutorial || tutorial->IsUsable(this));
    SetUsableInternal(isUsable, !isUsable && (isTooLow || tutorial->IsLockedVisible(this)));
}

// --- How it looks

void TutorialItem::PlayLook(std::string_view state) {
    if (auto* animator = Get<engine::Animator>()) animator->Play(state, 0, 0);
}

void TutorialItem::SetUsableInternal(bool isUsable, bool lockGfx) {
    if (ApplyCareerDisabledState()) return;
    IsConnected = IsOnline();
    usable = isUsable;
    lockGfxActive = lockGfx;
    isUnlocking = false;
    const bool looksLocked = lockGfx && (IsConnected || !forcedActiveOffline);
    if (!IsConnected && lockedOffline) return PlayLook("offline");
    if (looksLocked && !isUsable) return PlayLook("locked");
    if (!looksLocked || !animate_ || !ItemsAreAnimated()) return PlayLook("idle");
    PlayLook("unlock");
    if (!unlockAudioClipName.empty() && Owner().IsActive()) UISound::Play(unlockAudioClipName);
}

// --- Unlocking

void TutorialItem::BeginUnlockAnimationFromTutorial() {
    if (ApplyCareerDisabledState() || isUnlocking) return;
    SetUsableInternal(false, true);
    StartUnlockRun();
}

void TutorialItem::StartUnlockRun() {
    StopUnlockRun();
    if (Owner().IsActive())
        unlockRun_ = StartRoutine(UnlockRun());
    else
        pendingUnlockRun_ = true;
}

void TutorialItem::StopUnlockRun() {
    unlockRun_.Stop();
    pendingUnlockRun_ = isUnlocking = false;
}

engine::Routine TutorialItem::UnlockRun() {
    if (animate_ && ItemsAreAnimated() && unlockDelay > 0) {
        SetUsableInternal(false, lockGfxActive);
        isUnlocking = true;
        co_await engine::Seconds(unlockDelay);
    }
    SetUsableInternal(true, lockGfxActive);
}
