#include "physics/keeper/KeeperAnimCreator.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/base/Log.h"
#include "engine/scene/Type.h"

using engine::Vector3;
using ColliderData = KeeperAnimCreator::ColliderData;

DESCRIBE_RECORD(ColliderData) {
    FIELDS(part, transform, defaultScale, defaultOffset);
}

DESCRIBE(KeeperAnimCreator) {
    type.Needs<engine::Animator>();
    FIELDS(collidersData);
}

std::vector<HitBox> KeeperAnimCreator::Sample(const KeeperClip& dive, bool mirrored, float time) const {
    auto& animator = *Get<engine::Animator>();
    animator.Play(dive.StateHash(mirrored), 0, time / dive.duration);
    animator.Advance(0);
    std::vector<HitBox> body;
    for (const ColliderData& data : collidersData)
        body.push_back({.scale = data.defaultScale,
                        .offset = Owner().ToLocal(data.transform->ToWorld(data.defaultOffset)),
                        .boneOffset = {},
                        .colliderHash = engine::Hash32(data.part + data.transform->Name())});
    return body;
}

// A ball stops at the front of a part. Two parts that it can't pass between, such as both gloves, become one box.
void KeeperAnimCreator::AddPart(KeeperAnim::Frame& frame, const std::vector<HitBox>& body,
                                const std::string& part) const {
    std::vector<HitBox> boxes;
    for (size_t i = 0; i < body.size(); ++i)
        if (collidersData[i].part == part || collidersData[i].transform->Name() == part) boxes.push_back(body[i]);
    if (boxes.empty()) engine::Log::Error(engine::Str(Description(), " has no part '", part, "'"));
    if (boxes.size() == 2 && Distance(boxes[0].offset, boxes[1].offset) < 2.4f * Vazizo::kBallRadius) {
        boxes[0].offset = Lerp(boxes[0].offset, boxes[1].offset, 0.5f);
        boxes.pop_back();
    } else {
        for (HitBox& box : boxes) box.offset.z += 0.5f * box.scale;
    }
    for (const HitBox& box : boxes)
        if (!frame.HasHitBox(box.colliderHash)) frame.AddHitBox(box);
}

// The area around all boxes. It reaches the ground if a ball wouldn't fit below them.
static engine::Rect AreaOf(const std::vector<HitBox>& boxes) {
    engine::Bounds area = {Vector3(boxes.front().Middle()), {}};
    for (const HitBox& box : boxes)
        area.Include(engine::Bounds{Vector3(box.Middle()), Vector3::One() * (box.scale / 2)});
    const float bottom = area.Min().y < 2.5f * Vazizo::kBallRadius ? 0 : area.Min().y;
    return {area.Min().x, bottom, area.Size().x, area.Max().y - bottom};
}

KeeperAnim KeeperAnimCreator::Create(GoalkeeperAnimation& dive) const {
    KeeperAnim anim;
    static_cast<KeeperClip&>(anim) = dive;
    anim.maxPositiveMovement = dive.maxMovement;
    anim.minNegativeMovment = {-dive.maxMovement.x, dive.minYMovment};
    anim.minSpeed = dive.minSpeed;
    anim.maxSpeed = dive.maxSpeed;
    for (Hitbox& hitbox : dive.hitboxes) {
        const std::vector<HitBox> body = Sample(dive, false, hitbox.Time());
        KeeperAnim::Frame& frame = *anim.GetFrame(hitbox.frame, true);
        frame.isMain = frame.isMain || hitbox.isMain;
        for (const std::string& part : hitbox.parts) AddPart(frame, body, part);
        if (!frame.hitBoxes.empty()) hitbox.Cover(AreaOf(frame.hitBoxes));
    }
    for (float time : {0.6f, 0.9f, 1.2f})
        for (const HitBox& box : Sample(dive, false, time))
            dive.widest = std::max(dive.widest, box.offset.x + box.scale);
    return anim;
}
