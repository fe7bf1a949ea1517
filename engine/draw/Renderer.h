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
    PropertyTable properties;  // override the values of the materials

    const std::string& SortingLayer() const { return sortingLayer_; }
    void SetSortingLayer(const std::string& name);

    // One material for each slot. Other renderers may share them. OwnMaterial replaces a shared one by a copy for this
    // renderer when first called, and returns that copy until another material is set.
    const std::vector<std::shared_ptr<Material>>& SharedMaterials() const { return materials_; }
    void SetSharedMaterials(const std::vector<std::shared_ptr<Material>>& materials);
    std::shared_ptr<Material> SharedMaterial(int slot = 0) const;  // nullptr if there is no such slot
    void SetSharedMaterial(std::shared_ptr<Material> material, int slot = 0);
    std::shared_ptr<Material> OwnMaterial(int slot = 0);
    int MaterialCount() const { return static_cast<int>(materials_.size()); }

    virtual Bounds WorldBounds() const = 0;
    bool IsVisible() const { return visible_; }  // some camera saw it in the last frame

    // How many parts it draws, and the material that decides when each part is drawn.
    virtual int SlotCount() const { return MaterialCount(); }
    virtual const Material* SlotMaterial(int slot) const { return materials_[slot].get(); }
    virtual void Prepare(const Camera& /*camera*/) {}  // called before a camera that sees it draws
    virtual void Draw(RenderPass& pass, int slot) = 0;

private:
    friend class Camera;
    friend class RenderPass;
    static std::vector<Renderer*>& All();  // in the order in which they were made; nullptr for destroyed ones

    size_t place_;
    std::string sortingLayer_ = "Default";
    int sortingLayerNumber_ = 0;
    std::vector<std::shared_ptr<Material>> materials_;
    unsigned ownMaterials_ = 0;  // one bit for each slot that OwnMaterial has copied
    bool visible_ = false, seen_ = false;
};

}  // namespace engine
