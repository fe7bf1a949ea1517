#pragma once
// Describes a keeper's body as spheres at his joints, and reads from his clips where they are at a given time. On the
// object of his animator, which must be active; he is left in the last pose that was examined.
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "physics/keeper/KeeperAnim.h"

class KeeperAnimCreator : public engine::Component {
public:
    struct ColliderData {
        std::string part;  // its name in hit boxes, for left and right together; a joint's name stands for one of them
        engine::Ref<engine::SceneObject> transform;
        float defaultScale = 0.1f;      // its radius
        engine::Vector3 defaultOffset;  // from the joint
    };
    std::vector<ColliderData> collidersData;  // set by the scene

    // Creates the frames that the dive's hit boxes name. Also sets the margins of these boxes' cells, and `widest`.
    KeeperAnim Create(GoalkeeperAnimation& dive) const;
    // One hit box for each collider, `time` seconds into the dive.
    std::vector<HitBox> Sample(const KeeperClip& dive, bool mirrored, float time) const;

private:
    void AddPart(KeeperAnim::Frame& frame, const std::vector<HitBox>& body, const std::string& part) const;
};
