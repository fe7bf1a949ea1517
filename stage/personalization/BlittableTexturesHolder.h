#pragma once
// Textures of the crowd that take the stadium's colours: each is recoloured into a new texture for a material.
//
//     <BlittableTexturesHolder>
//         <allBlittableTextures>
//             <texture blitGroupTag="crowd" source="stands/Crowd" mask="stands/CrowdMask" blitMaterial="Recolor"
//                      destinationMaterial="Crowd" destinationTextureName="_MainTex"/>
//         </allBlittableTextures>
//     </BlittableTexturesHolder>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "stage/personalization/StadiumConfiguration.h"

namespace engine {
class Material;
class Renderer;
}  // namespace engine

class BlittableTexturesHolder : public engine::Component {
public:
    using TintGroup = StadiumConfiguration::RGBMaskTintGroup;

    struct BlittableTextureData {
        std::string blitGroupTag;                 // empty: the first group
        std::shared_ptr<engine::Texture> source;  // should be square, because the result is
        std::shared_ptr<engine::Texture> mask;    // red, green and blue: where the three tints go
        std::shared_ptr<engine::Material> destinationMaterial;
        std::string destinationTextureName;
        std::shared_ptr<engine::Material> blitMaterial;
        std::vector<engine::Ref<engine::Renderer>> materialInstances;  // their own materials show the result too
    };

    std::vector<BlittableTextureData> allBlittableTextures;

    void BlitAll(const std::vector<TintGroup>& tintGroups);
    void BlitWithColors(engine::Color tint1, engine::Color tint2, engine::Color tint3);  // all textures, of any group

    static void SetUpBlitMaterial(engine::Material& material, const std::shared_ptr<engine::Texture>& source,
                                  const std::shared_ptr<engine::Texture>& mask, const TintGroup& tints);

    void OnEnable() override;
    void OnDisable() override;
};
