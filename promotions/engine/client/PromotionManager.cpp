#include "promotions/engine/client/PromotionManager.h"

#include "promotions/engine/config/DataAccessSolver.h"
#include "promotions/engine/config/PromotionDataAccessManager.h"
#include "promotions/engine/offers/Assets.h"

namespace tessaron::promotionsystem {

void PromotionManager::initWithPromotionClientDelegate(IPromotionSystemClientDelegate* clientDelegate,
                                                       IPromotionSystemDelegate* systemDelegate) {
    setupPromotionClientDelegate(clientDelegate, systemDelegate);
}

void PromotionManager::setupPromotionClientDelegate(IPromotionSystemClientDelegate* clientDelegate,
                                                    IPromotionSystemDelegate* systemDelegate) {
    clientDelegate_ = clientDelegate;
    systemDelegate_ = systemDelegate;
}

bool PromotionManager::setupPromotionClientWithConfigObject(const Value& config, const std::string& systemId,
                                                            IPromotionPersistanceDelegate* persistanceDelegate) {
    if (!clientDelegate_) return false;
    auto client = std::make_unique<PromotionSystemClient>();
    client->getClientWithConfiguration(config, systemId, userId, clientDelegate_, systemDelegate_, persistanceDelegate);
    promoClients_.Set(systemId, std::move(client));
    promoConfigs_.Set(systemId, config);
    return true;
}

void PromotionManager::setCurrentTimestamp(double currentTimestamp) {
    for (const auto& [id, client] : promoClients_) client->setCurrentTimestamp(currentTimestamp);
}

void PromotionManager::reloadSystems() {
    for (const auto& [id, config] : promoConfigs_) reloadSystem(config, id);
}

bool PromotionManager::reloadSystem(const Value& config, const std::string& systemId) {
    PromotionSystemClient* client = getClientForSystem(systemId);
    return client && client->PromoSystem()->loadOffersConfiguration(config.List());
}

void PromotionManager::resetSystems() {
    for (const auto& [id, client] : promoClients_) {
        client->GameDelegate()->hideCurrentBadgeForSystem(*client->PromoSystem());
        client->reset();
    }
}

void PromotionManager::setIndirectDataAccess(Value config) {
    DataAccessSolver::loadIndirectData(std::move(config));
}

void PromotionManager::setPromotionDataAccessProtocol(std::shared_ptr<IPromotionDataAccessProtocol> delegate) {
    PromotionDataAccessManager::initWithDelegate(std::move(delegate));
}

PromotionSystemClient* PromotionManager::getClientForSystem(const std::string& systemId) const {
    const auto* client = promoClients_.Find(systemId);
    return client ? client->get() : nullptr;
}

std::shared_ptr<IPromotionPopup> PromotionManager::getNextShowablePopupForSystem(const std::string& systemId) {
    PromotionSystemClient* client = getClientForSystem(systemId);
    return client ? client->getNextShowablePopup() : nullptr;
}

std::string PromotionManager::getNextShowableOfferForSystem(const std::string& systemId) {
    PromotionSystemClient* client = getClientForSystem(systemId);
    return client ? client->getNextShowablePopupOfferId() : "";
}

std::shared_ptr<PopupCustomData> PromotionManager::getCustomDataForOffer(const std::string& offerId,
                                                                         const std::string& systemId) const {
    PromotionSystemClient* client = getClientForSystem(systemId);
    auto info = client ? client->PromoSystem()->getPopUpInfoForOffer(offerId) : std::nullopt;
    return info ? info->customData : nullptr;
}

template <class Answer>
Answer PromotionManager::FirstAnswer(Answer (IPromotionSystemBase::*question)(const std::string&) const,
                                     const std::string& productId) const {
    for (const auto& [id, client] : promoClients_)
        if (Answer answer = (client->PromoSystem()->*question)(productId); answer != Answer()) return answer;
    return {};
}

bool PromotionManager::isProductActivated(const std::string& pProductId) const {
    return FirstAnswer(&IPromotionSystemBase::isProductActivated, pProductId);
}

bool PromotionManager::isProductDeactivated(const std::string& pProductId) const {
    return FirstAnswer(&IPromotionSystemBase::isProductDeactivated, pProductId);
}

std::string PromotionManager::getProductReplacement(const std::string& pProductId) const {
    return FirstAnswer(&IPromotionSystemBase::getProductReplacement, pProductId);
}

std::string PromotionManager::getReplacedProduct(const std::string& pProductId) const {
    return FirstAnswer(&IPromotionSystemBase::getReplacedProduct, pProductId);
}

}  // namespace tessaron::promotionsystem
