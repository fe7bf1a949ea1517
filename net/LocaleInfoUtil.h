#pragma once
// What the server is told of language and region.
#include "protocol/locale_info.h"

class LocaleInfoUtil {
public:
    static vazizo::locale_info GetLocaleInfo();  // the game's language and the device's region
};
