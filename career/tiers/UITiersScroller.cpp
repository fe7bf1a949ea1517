#include "career/tiers/UITiersScroller.h"

#include <algorithm>
#include <cmath>

#include "app/GameManager.h"
#include "app/UserPlayerPrefsHandler.h"
#include "career/tiers/TierData.h"
#include "career/tiers/UITierItem.h"
#include "career/tiers/UITiersPage.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "ui/scrollers/ScrollerController.h"
#include "ui/Show.h"
#include "ui/text/RtlTextEx.h"
#include "ui/UISound.h"

DESCRIBE(UITiersScroller) {
    FIELDS(tierItemPrefab, scrollerContent, btScrollLeft, btScrollRight, scrollerController, itemsScaleOut,
           howManyItemsOnScreen, scrollerPlus);
    METHODS(Signal_OnActualItemChanged, Signal_OnLeftRelease, Signal_OnRightRelease);
}

void UITiersScroller::InitScroller(const ConfigTable<int, TierData>& tiers) {
    constexpr float kOverDrag = 0.45f;  // cards, past the first and the last
    ScrollerController& controller = *scrollerController;
    if (!initialized_) disactivateItemsOutOfScroll_ = controller.disactivateItemsOutOfScroll;
    initialized_ = true;
    scrollerInitialized_ = false;
    controller.snappingOn = controller.disactivateItemsOutOfScroll = false;
    controller.mirrorHorizontal = RtlTextEx::IsCurrentLanguageRtl();
    prevActualItemIdx_ = -1;

    const GameplayTypes game = GameManager::Instance()->GameplayTypeForOffgame();
    scrollerEntries.clear();
    for (const auto& [id, tier] : tiers)
        if (tier->gameplayType == game) scrollerEntries.push_back(tier);
    const int last = static_cast<int>(scrollerEntries.size()) - 1;
    const int start = std::clamp(UserPlayerPrefsHandler::Get()->GetLastTierId(game), 0, std::max(last, 0));

    MakeCards();
    controller.Init(last + 1, 0);
    controller.SetScrollActualItemIdx(start);
    controller.SetupMinMaxDragIdx(-kOverDrag, std::max(last + kOverDrag, kOverDrag));
    controller.snappingOn = true;
    controller.disactivateItemsOutOfScroll = disactivateItemsOutOfScroll_;
}

// Creates the missing cards in the content, where the controller finds its pool.
void UITiersScroller::MakeCards() {
    const int pooled = scrollerController->ItemsPoolSize();
    for (int slot = 0; slot < PoolSize(); ++slot) {
        if (slot < pooled && scrollerController->GetItemFromPool(slot, true)) continue;
        engine::World::Clone(*tierItemPrefab, scrollerContent)->SetName(engine::Str("item_", slot));
    }
}

void UITiersScroller::SetupCard(int slot, int entry) {
    engine::SceneObject* card = scrollerController->itemsPool[slot];
    const bool exists = entry >= 0 && entry < std::ssize(scrollerEntries);
    card->SetParent(exists ? scrollerContent.Get() : scrollerController->Owner().Parent(), false);
    engine::Vector2 place = scrollerController->IdxToLocalPosition(exists ? entry : -5);
    card->SetLocalPosition({place.x, place.y, 0});
    card->SetActive(exists);
    if (exists) card->Get<UITierItem>()->Setup(scrollerEntries[entry], &Owner());
}

// The pool's slots show the entries around `idx`, in their order.
void UITiersScroller::Recycle(int idx) {
    auto& pool = scrollerController->itemsPool;
    if (prevActualItemIdx_ < 0) {
        for (int slot = 0; slot < PoolSize(); ++slot) SetupCard(slot, idx + slot - scrollerPlus);
        return;
    }
    for (int at = prevActualItemIdx_; at > idx; --at) {
        std::rotate(pool.begin(), pool.end() - 1, pool.end());
        SetupCard(0, at - scrollerPlus - 1);
    }
    for (int at = prevActualItemIdx_; at < idx; ++at) {
        std::rotate(pool.begin(), pool.begin() + 1, pool.end());
        SetupCard(PoolSize() - 1, at + scrollerPlus + howManyItemsOnScreen);
    }
}

void UITiersScroller::Signal_OnActualItemChanged(int idx) {
    if (idx < 0 || scrollerController->ItemsPoolSize() < PoolSize()) return;
    Recycle(idx);
    prevActualItemIdx_ = idx;
    const bool mirrored = scrollerController->mirrorHorizontal;
    Show(mirrored ? btScrollRight : btScrollLeft, idx > 0);
    Show(mirrored ? btScrollLeft : btScrollRight, idx + 1 < std::ssize(scrollerEntries));
    for (engine::SceneObject* card : scrollerController->itemsPool) {
        UITierItem* item = card->Get<UITierItem>();
        if (card->IsActiveSelf()) item->OnScrollerActualItemChanged();
        item->SetBtnsEnabled(item == CurrentCard());
    }
    if (scrollerInitialized_ && !*UITiersPage::GoneInPlaying) SaveLastScrollerIdx();
    scrollerInitialized_ = true;
}

UITierItem* UITiersScroller::CurrentCard() const {
    if (prevActualItemIdx_ < 0 || scrollerEntries.empty()) return nullptr;
    return scrollerController->itemsPool[scrollerPlus]->Get<UITierItem>();
}

void UITiersScroller::SaveLastScrollerIdx() const {
    const GameplayTypes game = GameManager::Instance()->GameplayTypeForOffgame();
    if (game == GameplayTypes::Penaltykick || game == GameplayTypes::TargetRace)
        UserPlayerPrefsHandler::Get()->SetLastTierId(game, scrollerController->GetActualItemIdx());
}

void UITiersScroller::Signal_OnLeftRelease() {
    UISound::Click();
    scrollerController->GoToPrevious();
}

void UITiersScroller::Signal_OnRightRelease() {
    UISound::Click();
    scrollerController->GoToNext();
}

// Cards shrink towards the sides, and move inwards to keep their distance.
void UITiersScroller::OnFrame() {
    if (prevActualItemIdx_ < 0) return;
    const float width = scrollerController->itemSize;
    for (int slot = 0; slot < PoolSize(); ++slot) {
        engine::Vector2 place = scrollerController->IdxToLocalPosition(prevActualItemIdx_ - scrollerPlus + slot);
        float fromMiddle = scrollerController->Owner().ToLocal(scrollerContent->ToWorld({place.x, place.y, 0})).x;
        float scale = itemsScaleOut + (1 - itemsScaleOut) * (1 - std::min(std::abs(fromMiddle) / width, 1.0f));
        float shift = (fromMiddle <= 0 ? 0.5f : -0.5f) * width * (1 - scale);
        engine::SceneObject* card = scrollerController->itemsPool[slot];
        card->SetLocalPosition({place.x + shift, place.y, 0});
        card->SetLocalScale({scale, scale, scale});
    }
}
