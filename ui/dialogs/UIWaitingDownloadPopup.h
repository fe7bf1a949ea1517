#pragma once
// The download progress of a friend's challenge. It closes itself when the download is complete or the network is gone.
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class UIBar;
namespace engine {
class Text;
}

class UIWaitingDownloadPopup : public engine::Component {
public:
    static inline engine::PerRun<float> DownloadProgress;  // 0 to 100

    engine::Ref<engine::Text> DownloadingText, DownloadingProgressText;
    engine::Ref<UIBar> DownloadingBar;

    void OnEnable() override;
    void OnFrame() override;

private:
    float completeFor_ = 0;  // seconds
};
