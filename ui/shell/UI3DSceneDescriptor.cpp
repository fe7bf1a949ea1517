#include "ui/shell/UI3DSceneDescriptor.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "stage/animation/AnimatorHandler.h"

using engine::DescribeRecord;

using Tween = UI3DTweenAnimation;
static const auto tween = DescribeRecord<Tween>()
                              .Field("animationId", &Tween::animationId)
                              .Field("easeType", &Tween::easeType)
                              .Field("transformFrom", &Tween::transformFrom)
                              .Field("transformFromPositionOffsetFor34", &Tween::transformFromPositionOffsetFor34)
                              .Field("transformTo", &Tween::transformTo)
                              .Field("transformToPositionOffsetFor34", &Tween::transformToPositionOffsetFor34)
                              .Field("duration", &Tween::duration)
                              .Field("animatorAnimationAtStart", &Tween::animatorAnimationAtStart)
                              .Field("animatorAnimationAtEnd", &Tween::animatorAnimationAtEnd)
                              .Field("autoStartAtShow", &Tween::autoStartAtShow)
                              .Field("autoStartAtHide", &Tween::autoStartAtHide)
                              .Field("canScale", &Tween::canScale);

using Character = CharacterUI3DSceneData;
static const auto character = DescribeRecord<Character>()
                                  .Field("characterObject", &Character::characterObject)
                                  .Field("desiredPosition", &Character::desiredPosition)
                                  .Field("positionOffsetFor34", &Character::positionOffsetFor34)
                                  .Field("characterAnimatorHandler", &Character::characterAnimatorHandler)
                                  .Field("characterAnimator", &Character::characterAnimator)
                                  .Field("baseCharacterAnimationName", &Character::baseCharacterAnimationName)
                                  .Field("changeScaleAtStart", &Character::changeScaleAtStart)
                                  .Field("startScale", &Character::startScale)
                                  .Field("changeScaleAtEnd", &Character::changeScaleAtEnd)
                                  .Field("endScale", &Character::endScale)
                                  .Field("hideAtTheEnd", &Character::hideAtTheEnd)
                                  .Field("allAnimations", &Character::allAnimations);

using Item = ItemUI3DSceneData;
static const auto item = DescribeRecord<Item>()
                             .Field("itemObject", &Item::itemObject)
                             .Field("desiredPosition", &Item::desiredPosition)
                             .Field("positionOffsetFor34", &Item::positionOffsetFor34)
                             .Field("useLocalPosition", &Item::useLocalPosition)
                             .Field("useLocalRotation", &Item::useLocalRotation)
                             .Field("itemAnimator", &Item::itemAnimator)
                             .Field("baseItemAnimationName", &Item::baseItemAnimationName)
                             .Field("parent", &Item::parent)
                             .Field("startScale", &Item::startScale)
                             .Field("endScale", &Item::endScale)
                             .Field("changeScale", &Item::changeScale)
                             .Field("hideAtTheEnd", &Item::hideAtTheEnd);

static const auto deactivation = DescribeRecord<ObjectDeactivation>()
                                     .Field("gameObject", &ObjectDeactivation::gameObject)
                                     .Field("deactivateAtStart", &ObjectDeactivation::deactivateAtStart)
                                     .Field("reActivateAfter", &ObjectDeactivation::reActivateAfter);

static const auto camera = DescribeRecord<CameraData>()
                               .Field("force", &CameraData::force)
                               .Field("FieldOfView", &CameraData::FieldOfView)
                               .Field("nearClippingPlane", &CameraData::nearClippingPlane)
                               .Field("farClippingPlane", &CameraData::farClippingPlane)
                               .Field("viewportRect", &CameraData::viewportRect);

using Scene = UI3DSceneDescriptor;
static const auto scene = DescribeRecord<Scene>()
                              .Field("SceneName", &Scene::SceneName)
                              .Field("CameraPosition", &Scene::CameraPosition)
                              .Field("forceCharacterActive", &Scene::forceCharacterActive)
                              .Field("CameraSceneData", &Scene::CameraSceneData)
                              .Field("CharactersData", &Scene::CharactersData)
                              .Field("ItemsData", &Scene::ItemsData)
                              .Field("ObjectsDeactivation", &Scene::ObjectsDeactivation);
