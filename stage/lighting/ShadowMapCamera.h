#pragma once
// Draws the shadow of something that moves on the pitch: renders it as seen from the sun, and lays the picture on the
// ground. Adds a soft shade right below it, which is there in any light.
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
    engine::Ref<engine::SceneObject> root;    // casts the shadow, together with the objects below it
    engine::Ref<engine::SceneObject> middle;  // of what casts the shadow, if the root doesn't move with it
    engine::Ref<engine::Light> dirLight;
    std::shared_ptr<engine::RenderTexture> texture;
    float offset = 10;           // metres from the root back towards the light
    float orthographicSize = 1;  // half of the side of the square that it renders
    bool isUpright = true;       // upright and narrow: at night it gets more shadows, from other floodlights

    // Darkens the ground below it, more so the nearer it is: the root, or a part below it by its name.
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
    int turn_ = 0;                                         // draws in even frames (0) or in odd ones (1)
    int drawnIn_ = -2;                                     // the frame in which it last drew
};
