#pragma once
// The sign behind the last stadium.
#include <string>

#include "engine/scene/Component.h"

namespace engine {
class Text;
}

class Career3DComingSoon : public engine::Component {
public:
    engine::Ref<engine::Text> tfComingSoon;

    void SetText(const std::string& text);
};
