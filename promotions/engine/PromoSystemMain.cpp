#include "promotions/engine/PromoSystemMain.h"

#include "engine/base/Log.h"

namespace tessaron::promotionsystem {

void PromoSystemMain::trace(const std::string& line) {
    if (tracesToLog_) engine::Log::Info("[PromotionSystem] " + line);
}

void PromoSystemMain::warn(const std::string& line) {
    engine::Log::Warning("[PromotionSystem] " + line);
}

}  // namespace tessaron::promotionsystem
