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

// Smoke is whatever takes the stadium's colour; None is only shown or hidden.
enum class StadiumPersonalizationItemType { Smoke, SmallFlag, BigFlag, BackFlag, Banner, Field, None };

class StadiumPersonalizationItem : public engine::Component {
public:
    StadiumPersonalizationItemType stadiumPersonalizationItemType = StadiumPersonalizationItemType::None;
    bool isOptional = false;          // humble stadiums go without it
    std::string changingTextureName;  // of smoke: the colour's name
    bool useCustomVertexColor = false;
    std::vector<float> vertexColorChannel = {-1, -1, -1, -1};  // for all points of a flag; -1 leaves a channel alone
    float toggleMark = -1;                                     // devices up to this mark go without it

    void ResetVertexColor();
    void OnConfigurationComplete();

    void OnEnable() override;
    void OnDisable() override;

private:
    std::shared_ptr<engine::Mesh> currentMesh_;  // its own copy
};
