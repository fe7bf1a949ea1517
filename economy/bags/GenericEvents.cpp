#include "economy/bags/GenericEvents.h"

#include "engine/scene/Type.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(GenericEvents) {
    METHODS(PlayZipSound, EquipTokenEffectReveal, RewardPositionPlayers, PushRewardPopup);
}

void GenericEvents::PlayZipSound() {
    UISound::Play("menu_open_bag_zip");
}

void GenericEvents::EquipTokenEffectReveal() {
    if (UIRoot* root = UIRoot::Instance()) root->PlayFlashEffect();
}

void GenericEvents::PushRewardPopup() {
    UIManager::Get()->PopPopup();
    if (ZireriZadoruzi* network = ZireriZadoruzi::Instance()) network->IncrementNumberOfMatches();
}
