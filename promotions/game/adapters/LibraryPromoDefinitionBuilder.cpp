#include "promotions/game/adapters/LibraryPromoDefinitionBuilder.h"

#include "engine/base/Math.h"
#include "promotions/engine/offers/Assets.h"
#include "promotions/engine/offers/PopupActionVO.h"
#include "promotions/engine/offers/PromotionOffer.h"
#include "promotions/engine/offers/StoreChangeVO.h"
#include "promotions/game/PromoDefinition.h"

namespace Brum_PromotionSystem {

static void BuildBadge(PromoDefinition& definition, const library::PromotionOffer& offer) {
    definition.SetBadgeProperties(engine::ToInt(offer.badgePriority), static_cast<float>(offer.badgeCycleCooldown),
                                  offer.badgeConfiguration && offer.badgeConfiguration->displayRemainingTimeOnBadge);
}

static void BuildPopup(PromoDefinition& definition, const library::PopupCustomData& data) {
    definition.SetPopupVisibility(data.shouldHaveFrame);
    definition.SetUseCustomGfxPopup(!data.hideVIPBadge);
    definition.SetProductsThatKill(LibraryUtils::LibraryArrayToStringList(data.productsThatKill),
                                   data.needAllProductsToKill);
}

static void BuildPopupAction(PromoDefinition& definition, const std::string& key,
                             const std::weak_ptr<library::PopupActionVO>& source) {
    auto getter = [&](auto convert) {
        return [source, convert] {
            std::shared_ptr<library::PopupActionVO> action = source.lock();
            if (action) action->resolve(true);
            return convert(action.get());
        };
    };
    definition.SetPopupAction(key, getter(LibraryUtils::ConvertActionTypeFromLibrary),
                              getter(LibraryUtils::ConvertActionParameterFromLibrary),
                              getter(LibraryUtils::ConvertActionSuccessEventsFromLibrary),
                              getter(LibraryUtils::ConvertActionFailureEventsFromLibrary));
}

static void BuildStoreChanges(PromoDefinition& definition, const library::PromotionOffer& offer) {
    TextMap replacements;
    for (const auto& change : offer.GetStoreChangesArray())
        if (change->Replaces())
            replacements.Set(change->ReplacementProductToDeactivate(), change->ReplacementProductToActivate());
    definition.SetStoreReplacements(std::move(replacements));
}

std::shared_ptr<PromoDefinition> LibraryPromoDefinitionBuilder::BuildDefinition(library::PromotionOffer* offer) {
    if (!offer) return nullptr;
    library::PopupCustomData* data = offer->popUpCustomData.get();
    if (data) data->resolve(true);

    auto definition = std::make_shared<PromoDefinition>(offer->uniqueId, data ? data->popUpImage.value_or("") : "");
    BuildBadge(*definition, *offer);
    if (data) BuildPopup(*definition, *data);
    for (const auto& [key, action] : offer->popUpActions)
        if (!key.empty()) BuildPopupAction(*definition, key, action);
    definition->SetPopupDismissEvent(offer->getPopupDismissedEvent());
    BuildStoreChanges(*definition, *offer);
    return definition;
}

}  // namespace Brum_PromotionSystem
