#pragma once
// The stages and lives of a run through a special event.
#include <string>

#include "engine/scene/Component.h"

namespace engine {
class Text;
}
class LocalizedRtlText;
struct ActiveEventProgress;

class UISpecialEventProgressPanel : public engine::Component {
public:
    engine::Ref<LocalizedRtlText> lostText;
    engine::Ref<engine::Text> currentProgressText;

    void Setup(bool usePrevProgress, bool interactable);
    void PlayAnimation(const std::string& name);
    void ToggleParticle(bool on);
    void AnimateProgressToState(const ActiveEventProgress& progress, float delay);
    void RemoveLastLife();
};
