#pragma once
// Shows one item at a time, by priority, and starts again after the last. Additions and removals take effect in
// Refresh().
#include <memory>
#include <string>
#include <vector>

#include "promotions/game/carousel/CarouselItem.h"

namespace Brum_PromotionSystem {

class Carousel final : public CarouselItemDeactivationListener {
public:
    using Item = std::shared_ptr<CarouselItem>;

    Item CurrentItem() const { return currentItem_; }  // a copy: an item may end while it is being called
    int CurrentItemIndex() const;                      // -1: none
    const std::vector<Item>& GetPresentableItems() const { return presentableItems_; }

    void AddItem(Item carouselItem);  // unless one of that id is waiting already
    void RemoveItem(const std::string& itemId);
    void Refresh();
    void Update(float deltaTime);
    void Restart();
    void Reset();

    void OnItemDeactivated(const std::string& itemId, bool advanceForward) override;

private:
    void AdvanceCurrentItem(bool advanceForward);

    std::vector<Item> addedItems_, presentableItems_;
    std::vector<std::string> itemsToRemove_;
    Item currentItem_;
};

}  // namespace Brum_PromotionSystem
