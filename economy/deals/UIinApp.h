#pragma once
// The price of a daily deal that the store sells.
#include <string>

#include "engine/scene/Component.h"

namespace engine {
class Text;
}

class UIinApp : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::Text> tfPrice, tfPreviousPrice, notAvailable;
    engine::Ref<engine::SceneObject> previousPriceGO;

    void Setup(const std::string& price, const std::string& previousPrice);  // the second may be empty
    void SetNotAvailable();
};
