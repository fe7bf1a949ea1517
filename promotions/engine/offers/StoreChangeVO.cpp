#include "promotions/engine/offers/StoreChangeVO.h"

#include "promotions/engine/config/ValueObject.h"

namespace tessaron::promotionsystem {

VALUE_OBJECT(kModelPackage, ReplaceProductVO, PromoVO, activate, deactivate);
VALUE_OBJECT(kModelPackage, StoreChangeVO, PromoVO, activateProduct, deactivateProduct, replaceProduct);

std::shared_ptr<StoreChangeVO> StoreChangeVO::Copy() const {
    auto copy = std::make_shared<StoreChangeVO>(*this);
    if (replaceProduct) copy->replaceProduct = std::make_shared<ReplaceProductVO>(*replaceProduct);
    return copy;
}

}  // namespace tessaron::promotionsystem
