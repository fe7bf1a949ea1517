#include "career/map/LinkPrizeItem.h"

#include "app/sound/GameAudioManager.h"
#include "core/text/StringUtils.h"
#include "core/TimeManager.h"
#include "engine/animation/Animator.h"
#include "engine/base/Text.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "stage/effects/Billboard.h"
#include "ui/layout/RectTransformPositionByDimension.h"
#include "ui/Show.h"

using namespace engine;

DESCRIBE_RECORD(LinkPrizeItem::PrizeIdToSprite) {
    FIELDS(prizeId, sprite);
}

DESCRIBE(LinkPrizeItem) {
    FIELDS(IconImage, QuantityText, imageLeft, imageRight, myAnimator, balloonPosition, billboarder, prizesToSprites);
}

void LinkPrizeItem::Initialize() {
    for (const auto& [prizeId, sprite] : prizesToSprites) allSprites_[prizeId] = sprite;
}

void LinkPrizeItem::Setup(const std::string& prizeId, const std::string& quantity, bool isLeft,
                          SceneObject* transformToFollow, float startAnimationNormalizedTime) {
    if (allSprites_.empty()) Initialize();
    Owner().SetLocalScale(Vector3::One() * desiredScale);
    billboarder->camera = transformToFollow;
    billboarder->EachFrame();
    if (myAnimator) myAnimator->Play("PrizeBalloonAnimation", 0, startAnimationNormalizedTime);
    if (const auto icon = allSprites_.find(prizeId); icon != allSprites_.end()) {
        IconImage->SetSprite(icon->second);
        int amount = 0;
        const bool isNumber = Parse(quantity, amount);
        QuantityText->SetText("x" + (isNumber ? Vosk::Core::StringUtils::FormatGroupSeparator(amount) : quantity));
    }

    using Side = RectTransformPositionByDimension::AnchorSide;
    balloonPosition->anchorSide = isLeft ? Side::Left : Side::Right;
    Show(imageLeft, isLeft);
    Show(imageRight, !isLeft);
}

void LinkPrizeItem::AnimateTaking(float duration) {
    if (Owner().IsActive()) StartRoutine(Shrink(duration));
}

Routine LinkPrizeItem::Shrink(float duration) {
    GameAudioManager::Instance()->PlaySound("menu_career_bonuspath");
    for (float t = TimeManager::deltaTime(); t < duration; t += TimeManager::deltaTime()) {
        Owner().SetLocalScale(Vector3::One() * Lerp(desiredScale, 0, t / duration));
        co_await NextFrame();
    }
    Owner().SetActive(false);
}
