#include "ui/dialogs/UIWaitingDownloadPopup.h"

#include <cmath>

#include "app/LocalizationManager.h"
#include "engine/device/DeviceProfile.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "ui/widgets/UIBar.h"

using Popup = UIWaitingDownloadPopup;
DESCRIBE_AS("UIWaitingDownloadPopup", Popup) {
    FIELDS(DownloadingText, DownloadingProgressText, DownloadingBar);
}

void UIWaitingDownloadPopup::OnEnable() {
    completeFor_ = 0;
    DownloadingBar->Init(0, 100);
    DownloadingProgressText->SetText("0%");
    if (const LocalizationManager* texts = LocalizationManager::Instance())
        DownloadingText->SetText(texts->GetLocaleString("menu_updating") + " ...");
}

void UIWaitingDownloadPopup::OnFrame() {
    if (engine::DeviceProfile::Current().reachability == engine::Reachability::None) return Owner().SetActive(false);
    float progress = std::ceil(*DownloadProgress);
    DownloadingBar->SetValue(progress, 100);
    if (progress < 100) return DownloadingProgressText->SetText(engine::Str(progress, "%"));
    DownloadingProgressText->SetKey("tutorial_completed");
    completeFor_ += engine::Time::UnscaledDelta();
    if (completeFor_ >= 1) Owner().SetActive(false);
}
