#pragma once
// Knows a keeper's body as balls that hang on its joints, and looks where his clips take them: nobody types in where a
// glove is. On the object of his animator, which must be shown; he is left in the last pose that was looked at.
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "physics/keeper/KeeperAnim.h"

class KeeperAnimCreator : public engine::Component {
public:
    struct ColliderData {
        std::string part;  // by which hit boxes name it and its twin; one of them alone has its joint's name
        engine::Ref<engine::SceneObject> transform;
        float defaultScale = 0.1f;      // its radius
        engine::Vector3 defaultOffset;  // from the joint
    };
    std::vector<ColliderData> collidersData;  // set by the scene

    // The frames that the dive's hit boxes name. Those learn from them how much of their cells they cover, and the
    // dive how far it goes.
    KeeperAnim Create(GoalkeeperAnimation& dive) const;
    // One for each collider, so many seconds into the dive.
    std::vector<HitBox> Sample(const KeeperClip& dive, bool mirrored, float time) const;

private:
    void AddPart(KeeperAnim::Frame& frame, const std::vector<HitBox>& body, const std::string& part) const;
};
