#pragma once
// A scene of UI3DManager: its camera, where its characters and items stand, and how the characters come and go. Offsets
// "For34" move things on screens of 3:4, and by less on narrower ones.
#include <string>
#include <vector>

#include "core/math/VoskEasing.h"
#include "engine/base/Math.h"
#include "engine/scene/Ref.h"

class AnimatorHandler;
namespace engine {
class Animator;
class SceneObject;
}  // namespace engine

// Moves one character from a marker to another.
struct UI3DTweenAnimation {
    std::string animationId;
    Vosk::Math::EaseType easeType = Vosk::Math::EaseType::EaseNone;
    engine::Ref<engine::SceneObject> transformFrom;  // none: from where the character is
    engine::Vector3 transformFromPositionOffsetFor34;
    engine::Ref<engine::SceneObject> transformTo;  // none: to the character's own place
    engine::Vector3 transformToPositionOffsetFor34;
    float duration = 0;  // seconds
    std::string animatorAnimationAtStart, animatorAnimationAtEnd;
    bool autoStartAtShow = false, autoStartAtHide = false;
    bool canScale = false;
};

struct CharacterUI3DSceneData {
    engine::Ref<engine::SceneObject> characterObject;
    engine::Ref<engine::SceneObject> desiredPosition;  // a marker
    engine::Vector3 positionOffsetFor34;
    engine::Ref<AnimatorHandler> characterAnimatorHandler;  // plays the states, if there is one
    engine::Ref<engine::Animator> characterAnimator;
    std::string baseCharacterAnimationName;
    bool changeScaleAtStart = false;
    engine::Vector3 startScale = engine::Vector3::One();
    bool changeScaleAtEnd = false;
    engine::Vector3 endScale = engine::Vector3::One();
    bool hideAtTheEnd = false;
    std::vector<UI3DTweenAnimation> allAnimations;
};

struct ItemUI3DSceneData {
    engine::Ref<engine::SceneObject> itemObject;
    engine::Ref<engine::SceneObject> desiredPosition;  // a marker
    engine::Vector3 positionOffsetFor34;
    bool useLocalPosition = false, useLocalRotation = false;  // the marker's values are local to `parent`
    engine::Ref<engine::Animator> itemAnimator;
    std::string baseItemAnimationName;
    engine::Ref<engine::SceneObject> parent;  // holds the item while it is shown
    engine::Vector3 startScale = engine::Vector3::One(), endScale = engine::Vector3::One();
    bool changeScale = false;
    bool hideAtTheEnd = false;
};

struct ObjectDeactivation {
    engine::Ref<engine::SceneObject> gameObject;
    bool deactivateAtStart = false, reActivateAfter = false;
};

struct CameraData {
    bool force = false;  // false: the camera is as it was authored
    float FieldOfView = 60, nearClippingPlane = 0.3f, farClippingPlane = 1000;
    engine::Rect viewportRect{0, 0, 1, 1};
};

struct UI3DSceneDescriptor {
    std::string SceneName;
    engine::Ref<engine::SceneObject> CameraPosition;  // a marker
    bool forceCharacterActive = false;                // shows the scene again when all its characters were hidden
    CameraData CameraSceneData;
    std::vector<CharacterUI3DSceneData> CharactersData;
    std::vector<ItemUI3DSceneData> ItemsData;
    std::vector<ObjectDeactivation> ObjectsDeactivation;
};
