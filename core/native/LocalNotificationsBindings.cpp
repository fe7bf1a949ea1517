#include "core/native/LocalNotificationsBindings.h"

#include "core/native/AndroidNativePlugins.h"

static const NativeClass bindings{"com.tessaron.LNBindings"};

void LocalNotificationsBindings::Schedule(const std::string& group, const std::string& messageId,
                                          const std::string& text, const std::string& /*action*/, int delay,
                                          const std::string& title) {
    if (delay <= 0) return;
    AndroidNativePlugins::SafeCall(
        [&] { bindings.Call("scheduleLocalNotification", {group, messageId, title, text, delay}); },
        "LocalNotifications.Schedule");
}

void LocalNotificationsBindings::CancelAll() {
    AndroidNativePlugins::SafeCall([] { bindings.Call("cancelAllLocalNotifications"); },
                                   "LocalNotifications.CancelAll");
}
