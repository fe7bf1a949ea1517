#pragma once
// The page on which the player picks the prizes of a progressive offer.
#include "engine/scene/Component.h"

class UIRewardPickerPage : public engine::Component {
public:
    void OnBagDataResponse();  // the server has granted them
};
