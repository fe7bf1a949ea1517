#pragma once
// Draws the shadow of something that moves on the pitch: looks at it with the eyes of the sun, and lays what it sees on
// the ground, together with the shade right below it that ties it to the grass in any light.
//
//     <object name="Shadow"><ShadowMapCamera root="Striker" dirLight="Sun" texture="StrikerShadow-256x256"/></object>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class Camera;
class Light;
class MeshRenderer;
class RenderTexture;
}  // namespace engine

class ShadowMapCamera : public engine::Component {
public:
    // Set by the scene.
    engine::Ref<engine::SceneObject> root;    // which casts the shadow, with all that is below it
    engine::Ref<engine::SceneObject> middle;  // of what it casts, where the root stays behind
    engine::Ref<engine::Light> dirLight;
    std::shared_ptr<engine::RenderTexture> texture;
    float offset = 10;           // metres from the root back towards the light
    float orthographicSize = 1;  // half of the side of what it sees
    bool isUpright = true;       // and narrow: floodlights lay its shadow down in more directions

    // What darkens the ground below it, the more the nearer it is: the root, or a part of it by its name.
    struct Contact {
        std::string part;
        float radius = 0;  // metres
    };
    std::vector<Contact> contacts;  // up to four

    void OnCreate() override;
    void OnEnable() override;
    void OnLateFrame() override;
    void OnDisable() override;

private:
    void Place();
    void PlaceContacts();
    bool IsDue() const;

    engine::Ref<engine::Camera> camera_;
    engine::Ref<engine::MeshRenderer> ground_;             // shows the texture
    std::vector<engine::Ref<engine::SceneObject>> parts_;  // of the contacts
    int turn_ = 0;                                         // even or odd frames
    int drawnIn_ = -2;                                     // that frame
};
