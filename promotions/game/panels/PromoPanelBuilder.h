#pragma once
// Makes the window of an offer from the object "data" of its package.
#include <string>

class JuskPromoPanelInterface;
class UIPromoGfx;
namespace engine {
class SceneObject;
}

class PromoPanelBuilder {
public:
    // The one that the offer has already, or a new one among the menus' panels; hidden. None if the package has none.
    static JuskPromoPanelInterface* ProvidePanel(const engine::SceneObject& data, const std::string& promoId);
    static const engine::SceneObject* GraphicOf(const engine::SceneObject& data, bool prefersCustom);
    // A copy of the graphic in the panel's "content", whose button becomes its close button. It has no actions yet.
    static UIPromoGfx* AddGraphic(JuskPromoPanelInterface& panel, const engine::SceneObject& original,
                                  const std::string& promoId);
    // A copy of the graphic as the child "root", which shows that offer. None if it is no UIPromoGfx.
    static UIPromoGfx* CopyGraphic(const engine::SceneObject& original, engine::SceneObject& parent,
                                   const std::string& promoId);
};
