#include "promotions/game/carousel/Carousel.h"

#include <algorithm>
#include <utility>

namespace Brum_PromotionSystem {

int Carousel::CurrentItemIndex() const {
    const auto place = std::ranges::find(presentableItems_, currentItem_);
    return place == presentableItems_.end() ? -1 : static_cast<int>(place - presentableItems_.begin());
}

void Carousel::AddItem(Item carouselItem) {
    if (std::ranges::count(addedItems_, carouselItem->ItemId(), &CarouselItem::ItemId) == 0)
        addedItems_.push_back(std::move(carouselItem));
}

void Carousel::RemoveItem(const std::string& itemId) {
    itemsToRemove_.push_back(itemId);
    if (const Item item = currentItem_; item && item->ItemId() == itemId) item->DeactivateImmediately();
}

void Carousel::Refresh() {
    for (Item& item : std::exchange(addedItems_, {})) presentableItems_.push_back(std::move(item));
    for (const std::string& id : std::exchange(itemsToRemove_, {})) {
        const auto place = std::ranges::find(presentableItems_, id, &CarouselItem::ItemId);
        if (place == presentableItems_.end()) continue;
        const Item item = *place;
        presentableItems_.erase(place);
        item->Dispose();
    }
    std::ranges::stable_sort(presentableItems_, std::greater{}, &CarouselItem::Priority);
    if (!currentItem_) AdvanceCurrentItem(true);
}

void Carousel::AdvanceCurrentItem(bool advanceForward) {
    if (presentableItems_.empty()) return;
    const int last = static_cast<int>(presentableItems_.size()) - 1;
    const int next = CurrentItemIndex() + (advanceForward ? 1 : -1);
    currentItem_ = presentableItems_[static_cast<size_t>(next > last ? 0 : next < 0 ? last : next)];
    CurrentItem()->NotifyActivation(advanceForward);
}

void Carousel::Update(float deltaTime) {
    if (const Item item = currentItem_) item->Update(deltaTime);
}

void Carousel::Restart() {
    if (const Item item = std::exchange(currentItem_, nullptr)) item->DeactivateImmediately();
}

void Carousel::Reset() {
    currentItem_ = nullptr;
    for (std::vector<Item>* items : {&presentableItems_, &addedItems_})
        for (const Item& item : std::exchange(*items, {})) item->Dispose();
    Refresh();
}

void Carousel::OnItemDeactivated(const std::string& itemId, bool advanceForward) {
    Refresh();
    if (presentableItems_.empty()) currentItem_ = nullptr;
    if (currentItem_ && currentItem_->ItemId() == itemId) AdvanceCurrentItem(advanceForward);
}

}  // namespace Brum_PromotionSystem
