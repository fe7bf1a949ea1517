#include "core/native/AlertViewBindings.h"

#include "core/native/AlertDialog.h"
#include "core/native/AndroidNativePlugins.h"
#include "engine/device/NativeHost.h"

void AlertViewBindings::OpenAndroidDialog(const std::string& title, const std::string& message,
                                          const std::string& button, const std::vector<std::string>& otherButtons,
                                          bool pausesGame) {
    const NativeClass bindings{"com.tessaron.AlertDialogBindings"};
    if (!engine::NativeHost::HasClass(bindings.name)) {
        AlertDialog::Open({title, message, button, otherButtons, pausesGame});
        return;
    }
    engine::JsonList others(otherButtons.begin(), otherButtons.end());
    bindings.Call("open", {title, message, button, others, others.size(), pausesGame ? 1 : 0});
}
