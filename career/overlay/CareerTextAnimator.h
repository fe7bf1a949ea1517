#pragma once
// Shows a line of text for a while. How it comes and goes is up to its scene and its page.
#include <optional>
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/Routine.h"

namespace engine {
class Text;
}

class CareerTextAnimator : public engine::Component {
public:
    engine::Event<> OnStageCompletedTextAnimationHandler;  // AnimateStageCompletedText has ended
    engine::Ref<engine::Text> myText;                      // on another object

    void Initialize();  // remembers the text's colour
    void Reset();       // hidden, in that colour
    void AnimateStageCompletedText(const std::string& text, float entranceAnimationDuration,
                                   float waitAnimationDuration, float exitAnimationDuration);
    void AnimateLateralExit(const std::string& text, float animationDuration, float initialWait);

private:
    engine::Routine ShowFor(std::string text, float seconds, bool tellsEnd);

    std::optional<engine::Color> textColor_;
};
