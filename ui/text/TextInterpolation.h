#pragma once
// Turns a text into another one letter by letter, each running through others before it comes to rest.
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/Routine.h"

class RtlTextEx;
namespace engine {
class TextMesh;
}

class TextInterpolation : public engine::Component {
public:
    enum class AnimState { Start, Next, End };
    using Callback = std::function<void()>;

    engine::Event<AnimState> AnimEvent;
    // The text on this object, unless the scene sets another; in the user interface or in the world.
    engine::Ref<RtlTextEx> textUi;
    engine::Ref<engine::TextMesh> textMesh;
    std::string chars = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";

    // Waits for the one before it, unless forced. Seconds are for each letter. The callback comes when all have been
    // shown; one that is given while others run is dropped.
    void AnimateTo(const std::string& endText, float letterInterpTime, bool force, Callback callback = {});
    std::string GetAnimationChars(const std::string& endText) const;  // what the letters run through

    void OnStart() override;

private:
    struct Wanted {
        std::string text;
        float letterSeconds;
    };
    engine::Routine AnimateText(Callback callback);
    engine::Routine Animate(Wanted wanted);
    std::u32string Shown() const;
    void Show(const std::u32string& text) const;
    int Alignment() const;  // 0 left, 1 in the middle, 2 right

    std::vector<Wanted> textPool_;
    engine::RoutineHandle animation_;
};
