// The driver's step "monkey": random touches, keys and letters, and what can happen to a phone meanwhile.
#include <algorithm>
#include <cmath>

#include "engine/base/Random.h"
#include "engine/device/DeviceProfile.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/program/Driver.h"
#include "engine/scene/World.h"
#include "engine/ui/ScreenView.h"

namespace engine {
namespace {

void SetOnline(bool online) {
    DeviceProfile::Current().reachability = online ? Reachability::LocalNetwork : Reachability::None;
}

void DisturbDevice(Driver& driver, Random& chance) {
    const double seconds = std::pow(10.0, chance.Range(0.0f, 5.5f));  // up to four days
    const int dice = chance.Range(0, 10);
    if (dice < 4)
        driver.Minimise(seconds);
    else if (dice < 6)
        driver.Pass(seconds, true);
    else if (dice < 7)
        driver.Pass(-seconds, true);
    else
        SetOnline(false);
}

void DoAnything(Driver& driver, Random& chance, const std::vector<ScreenView::Control>& controls) {
    auto anywhere = [&](float low, float high) {
        return Vector2{chance.Range(0.05f, 0.95f), chance.Range(low, high)} * Screen::Size();
    };
    if (chance.Range(0, 30) == 0) SetOnline(true);
    const int dice = chance.Range(0, 100);
    if (dice < 68 && !controls.empty())
        driver.Tap(controls[static_cast<size_t>(chance.Range(0, static_cast<int>(controls.size())))].point);
    else if (dice < 73)
        driver.Tap(anywhere(0, 1));
    else if (dice < 83)
        driver.Swipe({.from = anywhere(0.1f, 0.3f), .to = anywhere(0.5f, 0.8f)});
    else if (dice < 90)
        driver.Swipe({.from = anywhere(0.1f, 0.9f), .to = anywhere(0.1f, 0.9f)});
    else if (dice < 97)
        Input::PressKey(Key::Back);
    else if (dice < 98)
        Input::TypeText("aپ 7");
    else
        DisturbDevice(driver, chance);
    // Mostly waits as a player would, now and then less than any screen needs to open or close.
    driver.Run((chance.Range(0, 4) == 0 ? 1 : chance.Range(10, 50)) * Driver::kFrame);
}

const DriverStep monkeyStep("monkey", [](Driver& driver, Words& words) {
    constexpr int deadEnd = 300;  // deeds in a row that don't change which controls can be touched
    constexpr const char* memory = "deeds of the monkey";
    const int count = words.Count();
    int done = driver.remembered.contains(memory) ? static_cast<int>(driver.remembered[memory].Integer()) : 0;
    driver.remembered.erase(memory);
    Random chance(Random::Shared().Next());
    std::vector<SceneObject*> seen;
    for (int unchanged = 0; done < count; ++done) {
        const std::vector<ScreenView::Control> controls = ScreenView::Controls();
        unchanged = std::ranges::equal(seen, controls, {}, {}, &ScreenView::Control::object) ? unchanged + 1 : 0;
        if (unchanged == deadEnd) throw StepFailure(Str("a dead end after ", done - deadEnd, " deeds"));
        seen.clear();
        for (const ScreenView::Control& control : controls) seen.push_back(control.object);
        try {
            DoAnything(driver, chance, controls);
        } catch (const Driver::ProgramQuits&) {  // an earlier deed has made the program quit
        }
        if (!World::IsQuitting()) continue;
        driver.remembered[memory] = done + 1;  // the monkey has quit the game: it is restarted, and goes on from here
        driver.Restart(60, false, true);
    }
    SetOnline(true);
});

}  // namespace
}  // namespace engine
