#include "engine/device/DeviceProfile.h"

#include <malloc.h>
#include <sys/utsname.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/Screen.h"

namespace engine {

DeviceProfile& DeviceProfile::Current() {
    static DeviceProfile profile;
    return profile;
}

DeviceProfile::DeviceProfile()
    : openAddress([](const std::string& address) { Log::Info("Address to open: " + address); }) {
#ifdef QUIB_DEVELOPMENT
    isDebugBuild = true;
#else
    isDebugBuild = false;
#endif
}

float DeviceProfile::Dpi() const {
    return Screen::Size().Length() / screenInches;
}

std::string DeviceProfile::Language() const {
    size_t letters = locale.find_first_of("_-.@");
    std::string language = Lower(std::string_view(locale).substr(0, letters));
    return language.size() == 2 ? language : "en";
}

// What the user has chosen, such as "fa_IR"; English for the plain "C".
static std::string SystemLocale() {
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(variable);
        if (!value || !*value) continue;
        std::string locale = value;
        locale.resize(std::min(locale.find_first_of(".@"), locale.size()));
        return locale == "C" || locale == "POSIX" ? "en_US" : locale;
    }
    return "en_US";
}

void DeviceProfile::UseSystem() {
    locale = SystemLocale();
    utsname name;
    if (uname(&name) == 0) system = Str(name.sysname, " ", name.release);
    std::ifstream cpu("/proc/cpuinfo");
    for (std::string line; std::getline(cpu, line);) {
        if (!line.starts_with("model name")) continue;
        processor = Trim(std::string_view(line).substr(line.find(':') + 1));
        return;
    }
}

int64_t DeviceProfile::UsedMemory() {
    struct mallinfo2 memory = mallinfo2();
    return static_cast<int64_t>(memory.uordblks + memory.hblkhd);
}

}  // namespace engine
