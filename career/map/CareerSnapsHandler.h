#pragma once
// Loads the pictures of the stages' cards.
#include <string>

#include "engine/scene/Component.h"

class UITierItem;

class CareerSnapsHandler : public engine::Component {
public:
    static CareerSnapsHandler* Instance();                              // or none
    void LoadSpecific(const std::string& pckName, UITierItem* caller);  // which is refreshed when the package is there
};
