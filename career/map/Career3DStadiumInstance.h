#pragma once
// One stadium on the career's map, which can look like any chapter's stadium. Its materials are its own copies.
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

struct StadiumConfiguration;
namespace engine {
class Material;
class Texture;
}  // namespace engine

class Career3DStadiumInstance : public engine::Component {
public:
    using Object = engine::Ref<engine::SceneObject>;

    // A picture of its crowd, and how that is tinted.
    struct BlittableGroup {
        std::string blitGroupName;
        std::shared_ptr<engine::Material> blitMaterial;
        std::shared_ptr<engine::Texture> source, mask;
        std::string destinationTextureName;
        Object main = {};  // shows it
    };

    // Set by the scene
    Object leftConfigElementsRoot, rightConfigElementsRoot;
    Object grandstandMain, grandstandOther, fieldMain, bannerMain;
    Object flagLeftMain, flagRightMain, bengalaLeftMain, bengalaRightMain;
    std::string fieldTextureName, flagTextureName, bannerTextureName, bengalaColorName;  // properties of materials
    Object blockerLeftPlaceholder, blockerRightPlaceholder;   // for the sign at the map's end
    std::vector<Object> leftFxTransforms, rightFxTransforms;  // for fireworks
    std::vector<Object> optionalElements;
    Object rain, snow, sakura;
    std::vector<BlittableGroup> blittableGroups;

    void Initialize();                                                   // collects the materials, once
    void Setup(const StadiumConfiguration* configuration, bool isLeft);  // without a configuration only sets the side

    void OnDisable() override;
    void OnEnd() override;

private:
    using Material = std::shared_ptr<engine::Material>;

    void LoopFlares() const;
    void SetupWeather(const StadiumConfiguration& configuration) const;

    bool initialized_ = false;
    Material grandstandMat_, grandstandMatOther_, fieldMat_, bannerMat_;
    std::vector<Material> flagsMats_, bengalaMats_, blittableMats_;
};
