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
    // Returns the offer's panel, hidden; creates it if there is none yet. nullptr if the package has no panel.
    static JuskPromoPanelInterface* ProvidePanel(const engine::SceneObject& data, const std::string& promoId);
    static const engine::SceneObject* GraphicOf(const engine::SceneObject& data, bool prefersCustom);
    // Copies the graphic into the panel's "content", whose button becomes its close button. It has no actions yet.
    static UIPromoGfx* AddGraphic(JuskPromoPanelInterface& panel, const engine::SceneObject& original,
                                  const std::string& promoId);
    // Copies the graphic into `parent` as the child "root", and fills it for that offer. nullptr if it isn't a
    // UIPromoGfx.
    static UIPromoGfx* CopyGraphic(const engine::SceneObject& original, engine::SceneObject& parent,
                                   const std::string& promoId);
};
