#pragma once
// "Please wait": over everything while a purchase, a video or a download is under way. Open it with
// UIRoot::ShowWaitingPanel. The active page is sent OnWaitingPanelAppeared and OnWaitingPanelRemoved.
#include <string>

#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
class Text;
}  // namespace engine

class UIWaitingPanel : public engine::Component {
public:
    engine::Ref<engine::Text> tfFeedback;
    engine::Ref<engine::SceneObject> loadingIcon;
    engine::Ref<engine::SceneObject> BGObject;  // the dark background

    void Setup(const std::string& str, bool showBG, float visibilityDelay);  // for the next OnShow; seconds
    void OnShow();
    void OnHide();

    void OnFrame() override;

    static void TurnLoadingIcon(engine::SceneObject* icon);  // for each frame; all icons turn in step

private:
    engine::Ref<engine::CanvasGroup> group_;
    std::string message_;
    float visibilityDelay_ = 0;
};
