#pragma once
// The shop's section of a progressive offer.
#include "engine/scene/Component.h"

class UIPOMSection : public engine::Component {
public:
    void OnPromoDeactivated();
    void OnPurchaseFinished();
    void Signal_OnRedeemButtonClick();
};
