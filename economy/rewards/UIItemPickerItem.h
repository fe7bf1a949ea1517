#pragma once
// The reward picker's cell for an item of the locker room.
#include "economy/rewards/ItemIcon.h"
#include "economy/rewards/UIGenericItem.h"

struct CustomizationItemData;
namespace engine {
class Text;
}

class UIItemPickerItem : public UIGenericItem {
public:
    // Set by the template
    engine::Ref<engine::RawImage> iconTexture;
    engine::Ref<engine::UIImage> iconSprite, iconTint;
    engine::Ref<engine::SceneObject> onlyGoalkeeper, onlyStriker, ownedGO, selectedFeedback;
    engine::Ref<engine::SceneObject> rarity;  // one child for each rarity, by name
    engine::Ref<engine::Text> ownedTf;

    const CustomizationItemData* itemData = nullptr;

    void SetupById(int id, bool selected, int rewardAmount) override;
    void SetupStatus();
    void SetIcon();
    void SetSelectFeedback(bool selected) override;
    std::string GetWantedNextPage() const override { return "kits"; }
    int GetWantedNextItem() const override { return itemId; }
    void RefreshBundleData() override { SetIcon(); }
    void OnWillDestroy() override;
    void Signal_OnItemClicked() { TriggerItemClicked(); }

private:
    ItemIcon icon_;
};
