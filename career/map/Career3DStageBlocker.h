#pragma once
// The sign behind the last stadium that is open: how many medals the next one requires.
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/Routine.h"
#include "ui/text/TextInterpolation.h"

namespace engine {
class Text;
}

class Career3DStageBlocker : public engine::Component {
public:
    engine::Event<> OnAnimationEnded;  // a second after the main text has changed

    // Set by the scene
    engine::Ref<engine::Text> mainTextMesh, numberOfMedalsText;
    engine::Ref<engine::SceneObject> bigGlow, smallGlow;
    engine::Ref<engine::SceneObject> xText;                                        // the "x" before the number
    engine::Ref<engine::SceneObject> xPlaceholder1, xPlaceholder2, xPlaceholder3;  // its position for 1, 2 and 3 digits

    void Setup(int numberOfMedals);
    void SetMainText(const std::string& mainText);
    void AnimateMainText(const std::string& mainText, TextInterpolation::Callback callback = {});

    void OnCreate() override;

private:
    void OnTextState(TextInterpolation::AnimState state);
    engine::Routine TellEnd();
};
