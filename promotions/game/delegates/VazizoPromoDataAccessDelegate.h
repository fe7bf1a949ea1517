#pragma once
// Gives offers data about the player. Unknown data is an empty text or 0.
#include "promotions/game/PromoDataAccess.h"

class VazizoPromoDataAccessDelegate : public Brum_PromotionSystem::PromoDataAccess {
public:
    using AbTestData = std::shared_ptr<Brum_PromotionSystem::PromoAbTestData>;

    void SetAbTestData(AbTestData abTestData) override { abTestData_ = std::move(abTestData); }
    std::string GetClientLanguage() override;
    std::string GetCurrentPlatform() override;
    std::string GetStringProperty(const std::string& propertyType) override;
    std::string GetStringProperty(const std::string& propertyType, const engine::JsonObject& propertyInfo) override;
    double GetNumberProperty(const std::string& propertyType) override;
    std::string GetGroupForAbTest(const std::string& testId) override;
    Brum_PromotionSystem::TextMap GetPromoAbTestEventsFromConfiguration() override;
    bool PlayerOwnsProduct(const std::string& product) override;

private:
    AbTestData abTestData_;
};
