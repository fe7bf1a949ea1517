#pragma once
// Base of the notices that slide in, stay for a while and slide out again. All times are game time.
#include <string_view>

#include "services/notices/Notification.h"

namespace engine {
class ClipPlayer;
}

class SlidingNotice : public Notification {
public:
    engine::Ref<engine::ClipPlayer> Anim;  // set by the scene

    void OnChangeTimeOut(float seconds) override;
    void Close();

    void OnFrame() override;

protected:
    void Open(float seconds);
    bool IsWaiting() const { return closingFor_ < 0; }
    double SecondsLeft() const;  // until it closes by itself
    bool TakeAction();           // on a button: plays a click and closes the notice; false if it is closing already

    virtual void OnExpired() {}     // just before it closes
    virtual void WhileWaiting() {}  // each frame

    std::string_view enterClip_ = "NotificationEnter@", exitClip_ = "NotificationExit@";

private:
    float timeout_ = 0;
    double shownAt_ = 0;
    float closingFor_ = -1;  // seconds since Close(); negative: it isn't closing
};
