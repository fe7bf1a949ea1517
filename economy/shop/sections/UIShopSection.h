#pragma once
// What the shop's sections share: their record, a title and a footer.
#include <any>
#include <memory>
#include <string_view>

#include "ui/scrollers/UIScrollableArea.h"

struct ShopSectionData;
namespace engine {
class RectTransform;
class Text;
}  // namespace engine

class UIShopSection : public UIScrollableArea {
public:
    // Set by the scene
    engine::Ref<engine::RectTransform> titleTransform, footerTransform;
    engine::Ref<engine::Text> tfSectionName, tfSectionDescription;

    void OnRefreshData(const std::any& /*data*/) override {}
    void OnScroll(float /*from*/, float /*to*/) override {}

protected:
    // Stores the section's data and shows its name. For other data, returns false and logs an error.
    bool TakeData(const std::any& data, std::string_view occasion = "Initialized");
    void SetContentHeight(float height);  // between title and footer

    std::shared_ptr<ShopSectionData> myData;
};
