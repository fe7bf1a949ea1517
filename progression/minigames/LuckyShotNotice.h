#pragma once
// The praise over a hit of the lucky shot.
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class ClipPlayer;
class TextMesh;
}  // namespace engine

class LuckyShotNotice : public engine::Component {
public:
    // Set by the template
    std::vector<engine::Ref<engine::TextMesh>> texts, outlines;
    std::vector<engine::Color> orderedColors;  // of the outlines, by ring
    engine::Ref<engine::ClipPlayer> anim;

    void SetText(const std::string& text, int index);
};
