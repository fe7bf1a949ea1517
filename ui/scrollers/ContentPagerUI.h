#pragma once
// Turns a page: a photograph of the screen slides out while the new page slides in beside it.
#include <functional>
#include <memory>

#include "engine/scene/Routine.h"
#include "engine/ui/RectTransform.h"

namespace engine {
class RenderTexture;
}

class ContentPagerUI : public engine::Component {
public:
    using OnSetupPage = std::function<void()>;

    // Set by the scene
    engine::Ref<engine::RectTransform> child;   // the page
    engine::Ref<engine::RectTransform> shadow;  // its first child is the raw image for the photograph
    engine::Ref<engine::RectTransform> pivot;   // where the photograph lies, and how large it is

    // `onSetup` fills the new page while the photograph covers it. A page with a lower `pos` than the current one comes
    // from the left. During a change one more can wait; further ones are dropped.
    void ChangePage(OnSetupPage onSetup, int pos);
    int Index() const { return index_; }

    void OnDisable() override;

private:
    engine::Routine Flip(OnSetupPage onSetup, bool fromLeft);
    engine::Routine WaitAndFlip(OnSetupPage onSetup, int pos);
    void TakePhotograph();

    engine::RoutineHandle changingPage_, waitChangingPage_;
    std::shared_ptr<engine::RenderTexture> photograph_;
    int index_ = 0;
};
