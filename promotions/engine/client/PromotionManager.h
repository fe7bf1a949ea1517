#pragma once
#include "promotions/engine/client/PromotionSystemClient.h"

namespace tessaron::promotionsystem {

// Keeps a client for each of the host's promotion systems.
class PromotionManager {
public:
    std::string encryptPassword;  // for the host; not used here
    std::string userId;

    IPromotionSystemClientDelegate* ClientDelegate() const { return clientDelegate_; }
    void initWithPromotionClientDelegate(IPromotionSystemClientDelegate* clientDelegate,
                                         IPromotionSystemDelegate* systemDelegate);
    void setupPromotionClientDelegate(IPromotionSystemClientDelegate* clientDelegate,
                                      IPromotionSystemDelegate* systemDelegate);
    bool setupPromotionClientWithConfigObject(const Value& config, const std::string& systemId,
                                              IPromotionPersistanceDelegate* persistanceDelegate);  // needs a delegate
    void setCurrentTimestamp(double currentTimestamp);
    void reloadSystems();
    bool reloadSystem(const Value& config, const std::string& systemId);
    void resetSystems();

    // These two apply to every promotion system of the process.
    void setIndirectDataAccess(Value config);
    void setPromotionDataAccessProtocol(std::shared_ptr<IPromotionDataAccessProtocol> delegate);

    PromotionSystemClient* getClientForSystem(const std::string& systemId) const;  // or nullptr
    std::shared_ptr<IPromotionPopup> getNextShowablePopupForSystem(const std::string& systemId);
    std::string getNextShowableOfferForSystem(const std::string& systemId);
    std::shared_ptr<PopupCustomData> getCustomDataForOffer(const std::string& offerId,
                                                           const std::string& systemId) const;

    bool isProductActivated(const std::string& pProductId) const;
    bool isProductDeactivated(const std::string& pProductId) const;
    std::string getProductReplacement(const std::string& pProductId) const;
    std::string getReplacedProduct(const std::string& pProductId) const;

private:
    template <class Answer>
    Answer FirstAnswer(Answer (IPromotionSystemBase::*question)(const std::string&) const,
                       const std::string& productId) const;

    ByName<std::unique_ptr<PromotionSystemClient>> promoClients_;
    ValueMap promoConfigs_;
    IPromotionSystemDelegate* systemDelegate_ = nullptr;
    IPromotionSystemClientDelegate* clientDelegate_ = nullptr;
};

}  // namespace tessaron::promotionsystem
