#include "ui/shell/UI3DSceneDescriptor.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "stage/animation/AnimatorHandler.h"

using Tween = UI3DTweenAnimation;
DESCRIBE_RECORD(Tween) {
    FIELDS(animationId, easeType, transformFrom, transformFromPositionOffsetFor34, transformTo,
           transformToPositionOffsetFor34, duration, animatorAnimationAtStart, animatorAnimationAtEnd, autoStartAtShow,
           autoStartAtHide, canScale);
}

using Character = CharacterUI3DSceneData;
DESCRIBE_RECORD(Character) {
    FIELDS(characterObject, desiredPosition, positionOffsetFor34, characterAnimatorHandler, characterAnimator,
           baseCharacterAnimationName, changeScaleAtStart, startScale, changeScaleAtEnd, endScale, hideAtTheEnd,
           allAnimations);
}

using Item = ItemUI3DSceneData;
DESCRIBE_RECORD(Item) {
    FIELDS(itemObject, desiredPosition, positionOffsetFor34, useLocalPosition, useLocalRotation, itemAnimator,
           baseItemAnimationName, parent, startScale, endScale, changeScale, hideAtTheEnd);
}

DESCRIBE_RECORD(ObjectDeactivation) {
    FIELDS(gameObject, deactivateAtStart, reActivateAfter);
}

DESCRIBE_RECORD(CameraData) {
    FIELDS(force, FieldOfView, nearClippingPlane, farClippingPlane, viewportRect);
}

DESCRIBE_RECORD(UI3DSceneDescriptor) {
    FIELDS(SceneName, CameraPosition, forceCharacterActive, CameraSceneData, CharactersData, ItemsData,
           ObjectsDeactivation);
}
