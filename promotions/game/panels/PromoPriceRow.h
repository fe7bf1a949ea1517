#pragma once
// Shows the price of an offer. Every part may be left out.
#include <string>

#include "engine/scene/Ref.h"

namespace engine {
class SceneObject;
class Text;
class UIImage;
}  // namespace engine

struct PromoPriceRow {
    engine::Ref<engine::Text> tfPrice, tfPrevPrice, tfDiscount;
    engine::Ref<engine::UIImage> currencyIcon;    // hidden for prices in real money
    engine::Ref<engine::SceneObject> discountGo;  // hidden without a discount
    int actionIndex = 0;                          // of the offer's button whose product it shows

    void Fill(const std::string& productId) const;  // an unknown product changes nothing
};
