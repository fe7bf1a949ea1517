#include <gtest/gtest.h>

#include <cmath>
#include <stdexcept>

#include "engine/device/DeviceProfile.h"
#include "engine/device/NativeHost.h"
#include "engine/draw/Screen.h"

namespace engine {

TEST(DeviceProfile, TheScreenReadsAsAPhoneWhateverTheWindow) {
    DeviceProfile device;
    Vector2 before = Screen::Size();
    for (auto [width, height] : {std::pair{1080, 1920}, {360, 640}, {1440, 3120}}) {
        Screen::SetSize(width, height);
        float inches = 1 / device.Dpi() * std::sqrt(static_cast<float>(width * width + height * height));
        EXPECT_NEAR(inches, 4.9f, 1e-4f);
    }
    Screen::SetSize(static_cast<int>(before.x), static_cast<int>(before.y));
}

TEST(DeviceProfile, TheLanguageHasTwoLetters) {
    DeviceProfile device;
    for (auto [locale, language] :
         {std::pair{"fa_IR", "fa"}, {"PT-br", "pt"}, {"de", "de"}, {"", "en"}, {"fil_PH", "en"}}) {
        device.locale = locale;
        EXPECT_EQ(device.Language(), language);
    }
    setenv("LC_ALL", "fa_IR.UTF-8", 1);
    device.UseSystem();
    EXPECT_EQ(device.locale, "fa_IR");
    setenv("LC_ALL", "C", 1);
    device.UseSystem();
    EXPECT_EQ(device.Language(), "en");
    unsetenv("LC_ALL");
}

TEST(NativeHost, AnswersOnlyWhatIsRegistered) {
    EXPECT_FALSE(NativeHost::HasClass("Activity"));
    EXPECT_THROW(NativeHost::Call("Activity", "sum"), std::runtime_error);
    NativeHost::Register("Activity",
                         {{"sum", [](const JsonList& of) { return Json(of[0].Integer() + of[1].Integer()); }}});
    EXPECT_EQ(NativeHost::Call("Activity", "sum", {2, 3}), Json(5));
    EXPECT_THROW(NativeHost::Call("Activity", "other"), std::runtime_error);
    NativeHost::Clear();
    EXPECT_FALSE(NativeHost::HasClass("Activity"));
}

}  // namespace engine
