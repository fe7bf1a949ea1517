#pragma once
// What the shop's sections, cards and panels have in common.
#include <any>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "app/AssetBundleDownloadsManager.h"
#include "economy/types.h"
#include "engine/scene/Routine.h"
#include "engine/scene/World.h"
#include "engine/ui/RectTransform.h"
#include "ui/layout/RtlRow.h"

class UIShopScrollerPage;
struct ProductData;
struct ShopSectionData;
namespace engine {
class CanvasGroup;
class ClipPlayer;
class Text;
class UIImage;
}  // namespace engine

namespace shop {

CurrencyType CurrencyOf(std::string_view name);  // coins, unless it is "cash"
void ShowCurrency(engine::UIImage* icon, std::string_view currency);
void ShowCardCount(engine::SceneObject* badge, engine::Text* label, int count);  // "x3"; hidden for a single one
void ShowLook(engine::SceneObject* ofOldShop, engine::SceneObject* ofNewShop);
void SetTouchable(engine::CanvasGroup* group, bool touchable);

int OwnedBags(BagCategory category);
bool RequireInternet();  // if there is none, tells the player and returns false
// Asks the player before he buys a pack of coins or cash. If he can't afford it, `buy` is called at once: it leads him
// to the money that he lacks.
void AskToBuy(const ProductData& pack, std::function<void()> buy);
UIShopScrollerPage* FrontPage();  // nullptr unless the shop is the front popup
std::shared_ptr<ProductData> WithOffer(const std::shared_ptr<ProductData>& product);  // an offer may replace it
std::shared_ptr<ProductData> CardProduct(int productId, int amount, int price, const std::string& currency);
// For other data, returns nullptr and logs an error. `occasion` is "Initialized" or "Refreshed".
std::shared_ptr<ShopSectionData> SectionData(const std::any& data, std::string_view occasion);

inline engine::RectTransform& RectOf(const engine::Component& component) {
    return *engine::RectTransform::Of(component.Owner());
}

template <class T>
T* Spawn(const T& original, const engine::Component& parent, engine::Vector2 at = {}) {
    T* copy = engine::World::Clone(original.Owner(), &parent.Owner())->template Get<T>();
    RectOf(*copy).SetAnchoredPosition(at);
    if (auto* row = parent.Get<RtlRow>()) row->SyncLanguageLayout();
    return copy;
}

template <class List>
void DestroyAll(List& components) {
    for (const auto& component : components)
        if (component) component->Owner().Destroy();
    components.clear();
}

// Cards of new deals appear one after the other. `player` may be nullptr.
void HideForEntrance(engine::ClipPlayer* player);
void SkipEntrance(engine::ClipPlayer* player);
engine::Routine PlayEntrance(engine::Ref<engine::ClipPlayer> player, float delay);

// Coins or cash fly from there to the bar, which then counts. Ends when the panel may close.
engine::Routine FlyToBar(int currencyId, engine::Vector3 from);

// Base of views whose designs may be loaded later, with a content package.
class DesignListener : public AssetBundleDownloadsManager::IListener {
protected:
    ~DesignListener() = default;
    void ListenForDesigns();
    void StopListeningForDesigns();
};

}  // namespace shop
