#include "economy/shop/sections/UIShopSection.h"

#include "economy/shop/sections/ShopSectionData.h"
#include "economy/shop/ShopHelpers.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"

using namespace engine;

DESCRIBE(UIShopSection, UIScrollableArea) {
    FIELDS(titleTransform, footerTransform, tfSectionName, tfSectionDescription);
}

bool UIShopSection::TakeData(const std::any& data, std::string_view occasion) {
    auto section = shop::SectionData(data, occasion);
    if (!section) return false;
    myData = std::move(section);
    tfSectionName->SetKey(myData->sectionName);
    return true;
}

void UIShopSection::SetContentHeight(float height) {
    shop::RectOf(*this).SetHeight(titleTransform->Height() + height + footerTransform->Height());
}
