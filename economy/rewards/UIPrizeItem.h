#pragma once
// The cell of one product that was granted or is offered: its icon, and how many.
#include <optional>
#include <string>

#include "app/AssetBundleDownloadsManager.h"
#include "economy/rewards/ItemIcon.h"
#include "protocol/user_info_update.h"

struct CustomizationItemData;
struct FakeProductData;
struct ProductData;
struct SkillData;
namespace engine {
class Sprite;
class Text;
}  // namespace engine

class UIPrizeItem : public engine::Component, public AssetBundleDownloadsManager::IListener {
public:
    // Set by the template
    engine::Ref<engine::UIImage> icon, iconTint;
    engine::Ref<engine::RawImage> rawIcon;
    engine::Ref<engine::UIImage> bgGrey, iconOutline;  // these four may be left out
    engine::Ref<engine::SceneObject> shadowForRandomItems;
    engine::Ref<engine::Text> tfLabel;

    // Until Free is called, the cell fills itself again whenever a content package has been loaded.
    void FillProduct(const vazizo::user_info_update& product);
    void FillProduct(const std::string& bundleProductID, const std::string& bundleProductAmount);
    void Free();

    void Setup(int ballId, int quantity);  // the product id of its cards
    void Setup(const CustomizationItemData* customizationItemData);
    void Setup(const SkillData& skillData, int quantity);
    void SetupTicket(int id, int amount);

    int GetPriority() const override { return 1; }
    void OnPackageLoadInRAMEnded(const std::string& packageName) override;
    void OnEnd() override { Free(); }

private:
    using Picture = std::shared_ptr<const engine::Sprite>;

    void BeginFilling();
    void ShowAmount(const Picture& picture, int amount);
    void ShowCards(const Picture& picture, const std::string& name, int quantity);
    bool ShowFromCatalogue(const ProductData& product, int amount);
    void ShowPlaceholder(const FakeProductData& placeholder, int amount);
    bool ShowCollectible(int id, int amount);

    std::optional<vazizo::user_info_update> product_;
    std::string bundleProductID_, bundleProductAmount_;
    ItemIcon itemIcon_;
};
