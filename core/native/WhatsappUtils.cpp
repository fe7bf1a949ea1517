#include "core/native/WhatsappUtils.h"

#include "core/native/PluginsUtils.h"
#include "engine/base/Bytes.h"
#include "engine/device/DeviceProfile.h"

bool WhatsappUtils::IsAppInstalled() {
    return PluginsUtils::IsAppInstalled("com.whatsapp");
}

void WhatsappUtils::OpenApp(std::string_view message) {
    engine::DeviceProfile::Current().openAddress("whatsapp://send?text=" + engine::PercentEncode(message));
}
