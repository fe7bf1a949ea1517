#pragma once
#include <string_view>

// The messaging app on the same phone.
class WhatsappUtils {
public:
    static bool IsAppInstalled();
    static void OpenApp(std::string_view message);  // with the text ready to be sent
};
