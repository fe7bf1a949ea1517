#pragma once
// A row of the balls panel: three placeholders, each with a child "BallItem".
#include "engine/scene/Component.h"

class UIBallItem;

class UIBallItemsContainer : public engine::Component {
public:
    engine::Ref<engine::SceneObject> ballItem1Placeholder, ballItem2Placeholder, ballItem3Placeholder;
    engine::Ref<UIBallItem> ballItem1, ballItem2, ballItem3;

    void OnCreate() override;
};
