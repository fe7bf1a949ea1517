#include "economy/wheel/UISlotColumn.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(UISlotColumn) {
    FIELDS(itemTemplate);
    METHODS(StartSlot, IsScrolling);
}

void UISlotColumn::Initialize(const std::vector<ItemType>& itemTypes) {
    itemTypes_ = itemTypes;
    const size_t count = itemTypes.size();
    const auto cells = static_cast<float>(count + ITEMS_ON_SCREEN);
    engine::RectTransform& column = *Get<engine::RectTransform>();
    column.SetAnchorMax({column.AnchorMax().x, cells / ITEMS_ON_SCREEN});
    cellHeight_ = column.Height() / cells;
    scrollValue_ = 0;
    while (Owner().ChildCount() > 0) Owner().Child(0)->DestroyNow();
    for (size_t i = 0; count > 0 && i < count + ITEMS_ON_SCREEN; ++i) {
        engine::SceneObject* cell = engine::World::Clone(*itemTemplate, &Owner());
        cell->SetName(engine::Str("item_", i, i < count ? "" : "_aux"));
        engine::RectTransform& rect = *cell->Get<engine::RectTransform>();
        rect.SetAnchors({0, static_cast<float>(i) / cells}, {1, static_cast<float>(i + 1) / cells});
        rect.SetSizeDelta({});
        cell->Get<UISlotItem>()->Setup(itemTypes[i % count]);
    }
}

void UISlotColumn::SetScrollDeceleration(float dec, float minVel) {
    scrollDec_ = dec;
    scrollMinVel_ = minVel;
}

void UISlotColumn::StartSlot() {
    scrollVel_ = 0;
    scrolling_ = true;
    haveToStop_ = false;
}

void UISlotColumn::StopOnItemType(ItemType type) {
    const auto found = std::ranges::find(itemTypes_, type);
    const auto index = found == itemTypes_.end() ? 0 : found - itemTypes_.begin();
    // Scrolls to the previous cell: then the wanted one is in the window's middle.
    scrollValueStop_ = cellHeight_ * static_cast<float>((index + std::ssize(itemTypes_) - 1) % std::ssize(itemTypes_));
    haveToStop_ = true;
}

void UISlotColumn::OnFrame() {
    if (!scrolling_) return;
    const float seconds = engine::Time::Delta(), round = cellHeight_ * static_cast<float>(itemTypes_.size());
    scrollVel_ = haveToStop_ ? std::max(scrollVel_ - scrollDec_ * seconds, scrollMinVel_)
                             : std::min(scrollVel_ + scrollAcc_ * seconds, scrollMaxVel_);
    const float step = scrollVel_ * seconds, left = std::fmod(scrollValueStop_ - scrollValue_ + round, round);
    scrolling_ = !haveToStop_ || scrollVel_ > scrollMinVel_ || left > step;
    scrollValue_ = scrolling_ ? std::fmod(scrollValue_ + step, round) : scrollValueStop_;
    Get<engine::RectTransform>()->SetAnchoredY(-scrollValue_);
}
