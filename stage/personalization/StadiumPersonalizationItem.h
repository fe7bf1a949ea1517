#pragma once
// A thing that differs from stadium to stadium: the material of its renderer gets the stadium's picture or colour.
//
//     <StadiumPersonalizationItem stadiumPersonalizationItemType="Banner" changingTextureName="_MainTex"/>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class Mesh;
}

// Smoke: anything that takes the stadium's colour. None: gets no picture and no colour, but can be hidden.
enum class StadiumPersonalizationItemType { Smoke, SmallFlag, BigFlag, BackFlag, Banner, Field, None };

class StadiumPersonalizationItem : public engine::Component {
public:
    StadiumPersonalizationItemType stadiumPersonalizationItemType = StadiumPersonalizationItemType::None;
    bool isOptional = false;          // hidden where a look has no optional elements
    std::string changingTextureName;  // the material's property; of smoke, a colour
    bool useCustomVertexColor = false;
    std::vector<float> vertexColorChannel = {-1, -1, -1, -1};  // for all vertices of a flag; -1 leaves a channel alone
    float toggleMark = -1;                                     // hidden on devices with a performance mark up to this

    void ResetVertexColor();
    void OnConfigurationComplete();

    void OnEnable() override;
    void OnDisable() override;

private:
    std::shared_ptr<engine::Mesh> currentMesh_;  // its own copy
};
