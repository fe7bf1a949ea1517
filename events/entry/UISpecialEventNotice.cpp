#include "events/entry/UISpecialEventNotice.h"

#include "engine/scene/Type.h"
#include "engine/ui/UIImage.h"
#include "events/EventWidgets.h"
#include "ui/text/LocalizedRtlText.h"
#include "ui/UISound.h"

DESCRIBE(UISpecialEventNotice, SlidingNotice) {
    FIELDS(titleText, descText, eventImage);
    METHODS(Signal_OnDismissRelease, OnBackButtonAction);
}

void UISpecialEventNotice::OnShow(std::shared_ptr<NotificationData> data) {
    constexpr float kSecondsShown = 3.5f;
    Notification::OnShow(data);
    const auto& notice = dynamic_cast<const SpecialEventNotifData&>(*data);
    events::ShowKey(titleText, notice.titleId);
    events::ShowKey(descText, notice.descId);
    eventImage->SetSprite(notice.texture);

    UISound::Panel();
    Open(kSecondsShown);
}
