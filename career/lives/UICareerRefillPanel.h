#pragma once
// Offers new lives for the career.
#include "engine/scene/Component.h"

class UICareerRefillPanel : public engine::Component {
public:
    bool CanShowVideoAds = false;  // when it closes

    void OnInfiniteMatchesProductPurchased();
    void OnRefillProductPurchased();
};
