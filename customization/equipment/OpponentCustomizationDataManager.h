#pragma once
// Dresses the opponent's figures, and gives him his ball, whenever the data holder has read a new opponent.
#include "core/Manager.h"
#include "customization/equipment/SideCustomization.h"
#include "engine/scene/Routine.h"

class OpponentCustomizationDataManager : public Manager<OpponentCustomizationDataManager, SideCustomization> {
public:
    engine::Ref<engine::SceneObject> outOfViewTrans;

    void OnCreate() override;
    void ApplyData();
    void Equip(int slotId, int equipId);
    void UnequipAll();
    void PreloadCustomizationDefaults();  // dresses idle figures out of view, a second later

private:
    bool IsSlotActive(int slotId) const override;
    void CustomizationHandler_OnInitializationFinished(CharacterCustomizationHandler* figure);
    void DressFigure(CharacterCustomizationHandler& figure);
    engine::Routine PreloadDefaults();

    engine::RoutineHandle preloading_;
};
