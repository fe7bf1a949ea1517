#pragma once
// A cell of the reward picker: a ball, a skill or an item.
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class UIGenericItem : public engine::Component {
public:
    enum class ProductType { ball, skill, item };

    int itemId = 0;
    ProductType productType = ProductType::ball;
    bool isSelected = false;
    engine::Event<UIGenericItem*> OnItemClicked;

    virtual void SetupById(int id, bool selected, int rewardAmount) = 0;
    virtual void SetSelectFeedback(bool selected) = 0;
    // The hub's panel that shows the product, and the id to select there, or -1.
    virtual std::string GetWantedNextPage() const = 0;
    virtual int GetWantedNextItem() const = 0;
    virtual void RefreshBundleData() = 0;  // a content package may have brought its picture
    virtual void OnWillDestroy() {}        // its row is about to be destroyed: release resources

    void TriggerItemClicked() { OnItemClicked.Invoke(this); }
};
