#include "economy/bags/GenericEvents.h"

#include "app/sound/GameAudioManager.h"
#include "engine/scene/Type.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(GenericEvents) {
    METHODS(PlayZipSound, PlayLandingSound, EquipTokenEffectReveal, RewardPositionPlayers, PushRewardPopup);
}

void GenericEvents::PlayZipSound() {
    UISound::Play("menu_open_bag_zip");
}

void GenericEvents::PlayLandingSound() {
    GameAudioManager::Instance()->PlaySound("menu_rew_bag_bounce", 0.6f);
}

void GenericEvents::EquipTokenEffectReveal() {
    if (UIRoot* root = UIRoot::Instance()) root->PlayFlashEffect();
}

void GenericEvents::PushRewardPopup() {
    UIManager::Get()->PopPopup();
    if (ZireriZadoruzi* network = ZireriZadoruzi::Instance()) network->IncrementNumberOfMatches();
}
