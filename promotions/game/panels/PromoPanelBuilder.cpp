#include "promotions/game/panels/PromoPanelBuilder.h"

#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "promotions/game/panels/JuskPromoPanelInterface.h"
#include "promotions/game/panels/UIPromoGfx.h"
#include "ui/UIRoot.h"

using namespace engine;

JuskPromoPanelInterface* PromoPanelBuilder::ProvidePanel(const SceneObject& data, const std::string& promoId) {
    const UIRoot* root = UIRoot::Instance();
    const SceneObject* place = root ? root->promoPanelsRoot.Object() : nullptr;
    if (!place) return nullptr;
    SceneObject* panel = place->Parent()->FindChild(promoId + "Panel");
    if (!panel) {
        const SceneObject* original = data.FindChild("JuskPromoPanel");
        if (!original) return nullptr;
        panel = World::Clone(*original, place->Parent());
        panel->SetSiblingIndex(place->SiblingIndex());
        panel->SetName(promoId + "Panel");
        panel->SetLayer(place->Layer(), true);
    }
    panel->SetActive(false);
    return panel->Get<JuskPromoPanelInterface>();
}

const SceneObject* PromoPanelBuilder::GraphicOf(const SceneObject& data, bool prefersCustom) {
    const SceneObject* custom = prefersCustom ? data.FindChild("PromoGfxCustom") : nullptr;
    return custom ? custom : data.FindChild("PromoGfx");
}

UIPromoGfx* PromoPanelBuilder::AddGraphic(JuskPromoPanelInterface& panel, const SceneObject& original,
                                          const std::string& promoId) {
    SceneObject* holder = panel.Owner().FindChild("content");
    UIPromoGfx* graphic = holder ? CopyGraphic(original, *holder, promoId) : nullptr;
    if (!graphic) return nullptr;
    panel.SetPromoGfx(graphic);
    graphic->SetupCloseButton(holder->Get<Button>());
    return graphic;
}

UIPromoGfx* PromoPanelBuilder::CopyGraphic(const SceneObject& original, SceneObject& parent,
                                           const std::string& promoId) {
    if (!original.Get<UIPromoGfx>()) return nullptr;
    if (SceneObject* earlier = parent.FindChild("root")) earlier->DestroyNow();
    SceneObject* copy = World::Clone(original, &parent);
    copy->SetName("root");
    copy->SetActive(true);
    auto* graphic = copy->Get<UIPromoGfx>();
    graphic->SetPromotionId(promoId);
    graphic->RefreshContents();
    return graphic;
}
