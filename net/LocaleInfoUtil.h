#pragma once
// The language and region that the game reports to the server.
#include "protocol/locale_info.h"

class LocaleInfoUtil {
public:
    static vazizo::locale_info GetLocaleInfo();  // the game's language and the device's region
};
