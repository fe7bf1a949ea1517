#include "customization/balls/UIBallItemsContainer.h"

#include "customization/balls/UIBallItem.h"
#include "engine/scene/Type.h"

DESCRIBE(UIBallItemsContainer) {
    FIELDS(ballItem1Placeholder, ballItem2Placeholder, ballItem3Placeholder);
}

void UIBallItemsContainer::OnCreate() {
    ballItem1 = ballItem1Placeholder->FindChild("BallItem")->Get<UIBallItem>();
    ballItem2 = ballItem2Placeholder->FindChild("BallItem")->Get<UIBallItem>();
    ballItem3 = ballItem3Placeholder->FindChild("BallItem")->Get<UIBallItem>();
}
