#include "promotions/game/bundles/VazizoPromoBundlesInstantiation_Promotions.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "engine/scene/SceneObject.h"
#include "promotions/game/delegates/VazizoPromoSoftPurchaseUtil.h"
#include "promotions/game/panels/JuskPromoPanelInterface.h"
#include "promotions/game/panels/PromoPanelBuilder.h"
#include "promotions/game/panels/UIPromoGfx.h"
#include "promotions/game/VazizoPromotions.h"

using namespace engine;

void VazizoPromoBundlesInstantiation_Promotions::OnPromoActivated(Id promoSystemId, Id promoId, Id bundleId,
                                                                  SceneObject* data) {
    if (promoSystemId != promoSystemId_) return;
    VazizoPromotions& promotions = *VazizoPromotions::Instance();
    if (data) {
        promotions.CreateCarouselItemForBadge(promoSystemId, promoId, data->FindChild("JuskBadgeBig"),
                                              data->FindChild("PromoGfx"));
        if (promotions.PromoHasVisibilePopup(promoSystemId, promoId)) BuildPanel(promoId, *data);
    }
    instantiatedBundleIdByPromoId_.Set(promoId, bundleId);
    if (GameManager* game = GameManager::Instance()) game->UpdateUiForJuskPromo();
}

void VazizoPromoBundlesInstantiation_Promotions::OnPromoDeactivated(Id promoSystemId, Id promoId) {
    if (promoSystemId != promoSystemId_) return;
    VazizoPromotions::Instance()->UnloadPromoPanel(promoId);
    VazizoPromotions::Instance()->UnloadPromoButton(promoId);
    instantiatedBundleIdByPromoId_.erase(promoId);
}

void VazizoPromoBundlesInstantiation_Promotions::Reset() {
    for (const auto& [promoId, bundleId] : std::exchange(instantiatedBundleIdByPromoId_, {}))
        OnPromoDeactivated(promoSystemId_, promoId);
}

std::vector<std::string> VazizoPromoBundlesInstantiation_Promotions::GetInstantiatedPromoIdsForBundle(
    Id bundleId) const {
    std::vector<std::string> promoIds;
    for (const auto& [promoId, itsBundleId] : instantiatedBundleIdByPromoId_)
        if (itsBundleId == bundleId) promoIds.push_back(promoId);
    return promoIds;
}

// ---- The panel

void VazizoPromoBundlesInstantiation_Promotions::BuildPanel(Id promoId, SceneObject& data) const {
    VazizoPromotions& promotions = *VazizoPromotions::Instance();
    JuskPromoPanelInterface* panel = PromoPanelBuilder::ProvidePanel(data, promoId);
    const SceneObject* original =
        PromoPanelBuilder::GraphicOf(data, promotions.PromoHasCustomGfxPopup(promoSystemId_, promoId));
    UIPromoGfx* graphic = panel && original ? PromoPanelBuilder::AddGraphic(*panel, *original, promoId) : nullptr;
    if (graphic)
        WireGraphic(*panel, *graphic);
    else if (panel)
        WireOwnButtons(*panel, promoId);
    promotions.AddPromoPanel(promoId, panel);
    if (!panel) return;
    promotions.SetPromoPanelBuilder(promoId, [this, promoId, package = Ref<SceneObject>(&data)] {
        if (package) BuildPanel(promoId, *package);
    });
}

static JuskPromoPanelInterface::ExitCallback DismissalOf(Ref<JuskPromoPanelInterface> panel, std::string systemId) {
    return [panel, systemId](const std::string& promoId) {
        panel->OnClose();
        if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnPromoPopupDismissed(systemId, promoId);
        VazizoPromotions::Instance()->OnPromoPopupDismissed(promoId);
    };
}

void VazizoPromoBundlesInstantiation_Promotions::WireGraphic(JuskPromoPanelInterface& panel,
                                                             UIPromoGfx& graphic) const {
    const auto buy = [window = Ref<JuskPromoPanelInterface>(&panel)](Id promoId, int index = 0) {
        window->OnClose();
        VazizoPromotions::Instance()->OnPromoPopupAction(promoId, index);
        VazizoPromotions::Instance()->OnPromoPopupDismissed(promoId);
        VazizoPromoSoftPurchaseUtil::OnPurchaseFinished(promoId, index);
    };
    graphic.SetupActions(buy, buy, DismissalOf(&panel, promoSystemId_), buy);
}

void VazizoPromoBundlesInstantiation_Promotions::WireOwnButtons(JuskPromoPanelInterface& panel, Id promoId) const {
    panel.SetPromoSystemId(promoSystemId_);
    panel.SetOfferId(promoId);
    panel.SetActionBtnCallback([window = Ref<JuskPromoPanelInterface>(&panel), promoId](Id, int) {
        window->OnClose();
        VazizoPromotions::Instance()->OnPromoPopupAction(promoId);
    });
    panel.SetExitBtnCallback(DismissalOf(&panel, promoSystemId_));
}
