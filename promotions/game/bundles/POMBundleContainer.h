#pragma once
// The content of a progressive offer.
#include <string>

#include "engine/scene/Component.h"

class POMBundleContainer : public engine::Component {
public:
    std::string GetLocalizationId(const std::string& textId) const;  // its own key for that text, or the same
};
