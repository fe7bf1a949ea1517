#pragma once
// Anything in a scene that cameras see. A subclass says where it is, and draws itself.
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Properties.h"
#include "engine/scene/Component.h"

namespace engine {

class Camera;
class Material;
class RenderPass;

class Renderer : public Component {
public:
    Renderer();
    ~Renderer() override;

    bool castsShadows = true;
    bool receivesShadows = true;
    int sortingOrder = 0;
    PropertyTable properties;  // over the values of the materials

    const std::string& SortingLayer() const { return sortingLayer_; }
    void SetSortingLayer(const std::string& name);

    // One for each slot. Those of the first two are shared with whoever else was given them; Own makes a copy of this
    // renderer's at first access and keeps it until another material is set.
    const std::vector<std::shared_ptr<Material>>& SharedMaterials() const { return materials_; }
    void SetSharedMaterials(const std::vector<std::shared_ptr<Material>>& materials);
    std::shared_ptr<Material> SharedMaterial(int slot = 0) const;  // none outside
    void SetSharedMaterial(std::shared_ptr<Material> material, int slot = 0);
    std::shared_ptr<Material> OwnMaterial(int slot = 0);
    int MaterialCount() const { return static_cast<int>(materials_.size()); }

    virtual Bounds WorldBounds() const = 0;
    bool IsVisible() const { return visible_; }  // some camera saw it in the last frame

    // How many separate things it draws, and the material that decides when each has its turn.
    virtual int SlotCount() const { return MaterialCount(); }
    virtual const Material* SlotMaterial(int slot) const { return materials_[slot].get(); }
    virtual void Prepare(const Camera& /*camera*/) {}  // before a camera that sees it draws
    virtual void Draw(RenderPass& pass, int slot) = 0;

private:
    friend class Camera;
    friend class RenderPass;
    static std::vector<Renderer*>& All();  // in the order in which they were made; nullptr for those that are gone

    size_t place_;
    std::string sortingLayer_ = "Default";
    int sortingLayerNumber_ = 0;
    std::vector<std::shared_ptr<Material>> materials_;
    unsigned ownMaterials_ = 0;  // one bit for each slot
    bool visible_ = false, seen_ = false;
};

}  // namespace engine
