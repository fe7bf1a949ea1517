#pragma once
// Changes a text into another one letter by letter. Each letter runs through random ones first.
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

    // Waits until earlier texts have been shown, unless forced. `letterInterpTime`: seconds for each letter. `callback`
    // is called when all texts have been shown; it is ignored while an animation runs.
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
