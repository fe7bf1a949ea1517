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
    // Keeps the record and shows its name. False, with an error in the log, for other data.
    bool TakeData(const std::any& data, std::string_view occasion = "Initialized");
    void SetContentHeight(float height);  // between title and footer

    std::shared_ptr<ShopSectionData> myData;
};
