#pragma once
#include "promotions/engine/config/PromoVO.h"

namespace tessaron::promotionsystem {

class ReplaceProductVO : public PromoVO {
public:
    std::string activate;    // this product is sold
    std::string deactivate;  // instead of this one

    bool IsComplete() const { return !activate.empty() && !deactivate.empty(); }
};

// What an active offer does to the store. Each part may be left out.
class StoreChangeVO : public PromoVO {
public:
    std::string activateProduct, deactivateProduct;
    std::shared_ptr<ReplaceProductVO> replaceProduct;

    std::string ReplacementProductToActivate() const { return replaceProduct ? replaceProduct->activate : ""; }
    std::string ReplacementProductToDeactivate() const { return replaceProduct ? replaceProduct->deactivate : ""; }
    bool Replaces() const { return replaceProduct && replaceProduct->IsComplete(); }
    std::shared_ptr<StoreChangeVO> Copy() const;  // a later resolve() doesn't change the copy
};

}  // namespace tessaron::promotionsystem
