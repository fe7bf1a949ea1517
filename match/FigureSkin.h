#pragma once
// Draws the body parts below it as one thing; they follow their objects. One piece of an outfit lies beside the
// skeleton and draws the parts that name it:
//
//     <object name="Shirt"><FigureSkin skeleton="Hips" color="#D8323C"/></object>
#include <string>

#include "engine/draw/Mesh.h"
#include "engine/scene/Component.h"

class BodyPart;

class FigureSkin : public engine::Component {
public:
    engine::Ref<engine::SceneObject> skeleton;  // none: this object, with all its parts that name no piece
    engine::Color color;                        // of the material, over those of the parts
    float detail = 1;                           // of its surface: less for those who are seen from afar only

    void OnCreate() override;

private:
    engine::SceneObject& Skeleton() const { return skeleton ? *skeleton : Owner(); }
    void Add(const BodyPart& part, engine::Mesh& mesh);
    engine::Mesh::SkinWeight PullOn(float height, engine::SceneObject& joint, int joints, engine::Mesh& mesh);
    uint8_t BoneOf(engine::SceneObject& joint, engine::Mesh& mesh);
};
