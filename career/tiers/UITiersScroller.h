#pragma once
// The carousel of the tiers' cards. Three cards serve all tiers: one that leaves on one side comes back on the other.
// For each kind of match, the carousel opens where it was left.
#include <memory>
#include <vector>

#include "config/ConfigTable.h"
#include "engine/scene/Component.h"

class ScrollerController;
class UITierItem;
struct TierData;

class UITiersScroller : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::SceneObject> tierItemPrefab, scrollerContent, btScrollLeft, btScrollRight;
    engine::Ref<ScrollerController> scrollerController;
    float itemsScaleOut = 0.8f;  // scale of a card that is at least a card's width from the middle
    int howManyItemsOnScreen = 1;
    int scrollerPlus = 1;  // cards that are kept ready on each side

    std::vector<std::shared_ptr<TierData>> scrollerEntries;

    void InitScroller(const ConfigTable<int, TierData>& tiers);  // shows the tiers of the chosen kind of match
    void SaveLastScrollerIdx() const;
    UITierItem* CurrentCard() const;
    void Signal_OnActualItemChanged(int idx);
    void Signal_OnLeftRelease();
    void Signal_OnRightRelease();

    void OnFrame() override;

private:
    int PoolSize() const { return howManyItemsOnScreen + 2 * scrollerPlus; }
    void MakeCards();
    void SetupCard(int slot, int entry);
    void Recycle(int idx);

    int prevActualItemIdx_ = -1;
    bool disactivateItemsOutOfScroll_ = false;  // as the scene has set the controller
    bool initialized_ = false, scrollerInitialized_ = false;
};
