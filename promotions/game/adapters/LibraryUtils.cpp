#include "promotions/game/adapters/LibraryUtils.h"

#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/base/Text.h"
#include "promotions/engine/config/Utils.h"
#include "promotions/engine/offers/PopupActionVO.h"
#include "promotions/engine/triggers/WaitForEventTrigger.h"
#include "promotions/game/PromoDefinition.h"

namespace Brum_PromotionSystem {

using LibraryType = library::PromotionClientActionType;

std::optional<engine::JsonList> LibraryUtils::LoadConfig(const std::string& configStr) {
    if (configStr.empty()) return std::nullopt;  // not downloaded yet
    std::string reason = "It holds no value";
    try {
        if (auto offers = library::Utils::convertPlist(configStr)) return offers;
    } catch (const std::exception& failure) {
        reason = failure.what();
    }
    engine::Log::Warning("[LibraryPromoSystem] Failed to read a configuration: " + reason);
    return std::nullopt;
}

std::string LibraryUtils::ConvertActionTypeFromLibrary(const library::PopupActionVO* popupAction) {
    static constexpr std::pair<const char*, const char*> kTypes[] = {
        {LibraryType::TYPE_PURCHASE, ActionTypes::Transaction},
        {LibraryType::TYPE_DISMISS, ActionTypes::Dismiss},
        {LibraryType::TYPE_REDIRECT, ActionTypes::Redirect},
        {LibraryType::TYPE_STORE, ActionTypes::Store},
        {LibraryType::TYPE_URL, ActionTypes::Url},
    };
    for (const auto& [theirs, ours] : kTypes)
        if (popupAction && popupAction->actionType == theirs) return ours;
    return "";
}

std::string LibraryUtils::ConvertActionParameterFromLibrary(const library::PopupActionVO* popupAction) {
    return popupAction ? ActionParameter(popupAction->actionType, popupAction->Parameters()) : "";
}

std::string LibraryUtils::ActionParameter(const std::string& type, const library::PopupActionParametersVO& parameters) {
    if (type == LibraryType::TYPE_PURCHASE)
        return parameters.transactionId.empty() ? engine::ToText(engine::ToInt(parameters.productId))
                                                : parameters.transactionId;
    if (type == LibraryType::TYPE_REDIRECT) return parameters.target;
    if (type == LibraryType::TYPE_STORE) return parameters.appId;
    if (type == LibraryType::TYPE_URL)
        return ActionParametersHelper::CreateUrlParameter(parameters.url, parameters.urlAndroid);
    return "";
}

TextList LibraryUtils::ConvertActionSuccessEventsFromLibrary(const library::PopupActionVO* popupAction) {
    return ActionEventsToList(popupAction ? popupAction->successTrigger.get() : nullptr);
}

TextList LibraryUtils::ConvertActionFailureEventsFromLibrary(const library::PopupActionVO* popupAction) {
    return ActionEventsToList(popupAction ? popupAction->failureTrigger.get() : nullptr);
}

TextList LibraryUtils::ActionEventsToList(const library::WaitForEventTrigger* events) {
    return events ? events->getActivationEvents() : TextList();
}

TextList LibraryUtils::LibraryArrayToStringList(const engine::JsonList& collection) {
    return library::Utils::textsOf(collection);
}

}  // namespace Brum_PromotionSystem
