#pragma once
// A notice at the screen's edge: an event will soon end.
#include "services/notices/SlidingNotice.h"

class LocalizedRtlText;
namespace engine {
class UIImage;
}  // namespace engine

class UISpecialEventNotice : public SlidingNotice {
public:
    engine::Ref<LocalizedRtlText> titleText, descText;
    engine::Ref<engine::UIImage> eventImage;

    void OnShow(std::shared_ptr<NotificationData> data) override;
    void Signal_OnDismissRelease() { TakeAction(); }
    void OnBackButtonAction() { Signal_OnDismissRelease(); }
};
