#pragma once
// Plays a file of plain steps on the running program, as fast as the machine can, on a clock of its own. The same file
// and seed do the same thing twice. docs/driver.md lists the words; any source file can add some:
//
//     static const engine::DriverStep cheer("cheer", [](engine::Driver& driver, engine::Words& words) {
//         CrowdManager::Get()->Exult();
//         driver.Run(words.Seconds(1));
//     });
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/program/Script.h"

namespace engine {

class Image;
class SceneObject;
class Value;

// The program that is driven. A step fails if it needs a function that is empty here.
struct DriverHost {
    std::function<void(double seconds)> frame = {};  // runs one frame of this length
    // Lets time pass without a frame; below 0, sets the date back. Asleep, only the date and the time since boot move.
    std::function<void(double seconds, bool asleep)> pass = {};
    // Where there is a window: lets a person play on until `ends` returns true or he quits.
    std::function<void(const std::function<bool()>& ends)> handOver = {};
    std::function<void()> close = {};  // ends the program as when the player quits
    // Restarts the program, `seconds` later by its clock; that calls Driver::Resume with `progress`. Doesn't return.
    std::function<void(const Json& progress, double seconds)> restart = {};
};

class Driver {
public:
    static constexpr double kFrame = 1.0 / 60;

    // Whether something holds now. Either way `found` tells what there is: "the page is MainPage".
    using Test = std::function<bool(std::string& found)>;

    // Plays all steps, or until one fails, which is logged with its line and the reason. True if none failed, and no
    // error was logged that the script doesn't expect.
    static bool Play(const std::string& file, const DriverHost& host);
    static bool Resume(const Json& progress, const DriverHost& host);

    // ==== For steps. What goes wrong throws a StepFailure; a frame after the program has quit throws ProgramQuits.

    struct ProgramQuits {};
    void Frame();
    void Run(double seconds);  // at least a frame
    void Until(double seconds, const Test& test);
    // The same, but also ends when the condition of a `repeat until` around the step holds: a turn may never come.
    void AwaitTurn(double seconds, const Test& test);
    void Pass(double seconds, bool asleep);
    void Minimise(double seconds);
    void HandOver(const Test& ends = {});  // without a window it only waits for `ends`
    Image DrawnFrame();
    bool HasBegun() const { return hasBegun_; }  // the program has had a frame since it was started

    // One finger; points are pixels.
    void Tap(Vector2 point);
    struct Stroke {
        Vector2 from, to;
        double seconds = 0.15;
        float bow = 0;    // how far the middle of the way bends to the right
        double rest = 0;  // seconds at its end before the finger is lifted
    };
    void Swipe(const Stroke& stroke);

    // The script goes on with the next step or, with `again`, with this one.
    [[noreturn]] void Restart(double seconds, bool kill, bool again = false);
    JsonObject remembered;  // outlives restarts

    Test ReadCondition(Words& words);          // as after `wait`, `expect`, `if` and `repeat until`
    std::string ReadText(Words& words) const;  // "$name" is a remembered value, "@key" a translation
    static inline std::function<std::string(const std::string& key)> translate;
    const Script::Step& CurrentStep() const { return script_.Steps()[current_]; }
    bool HasLogged(std::string_view part) const;

    // Objects by name. "Popup/Close" is a Close anywhere below a Popup, "Row[2]" the second Row. Active ones come
    // first.
    static std::vector<SceneObject*> Find(std::string_view path, bool alsoInactive = false);
    static std::string Dump();  // what is on the screen

private:
    struct LoopEnds {};

    explicit Driver(const DriverHost& host) : host_(host) {}
    bool PlayAll(const std::function<void()>& load);
    void CheckVerbs();
    void PlayStep();
    void PlayFlow(const std::string& verb, Words& words);
    bool Repeats(Words& words);
    size_t EnclosingUntil() const;
    void LeaveLoop(size_t loop);
    void Close();
    static void CheckInterrupt();
    void CheckErrors();
    void Report(const std::string& failure);

    const DriverHost& host_;
    Script script_;
    size_t current_ = 0, next_ = 0;
    std::vector<int> rounds_;  // how often each `repeat` has begun a round; the index is its step
    bool hasBegun_ = false, isClosed_ = false;

    std::map<std::string, bool> expectedErrors_;  // a part of the line, and whether such a line was logged
    mutable std::mutex logMutex_;
    std::vector<std::string> log_, newErrors_;
};

// ==== Words of the layers above. Each is a static object in a source file.

// A step. It must take all words of its line, or it fails.
struct [[maybe_unused]] DriverStep {
    using Function = std::function<void(Driver& driver, Words& words)>;
    DriverStep(const std::string& verb, Function play) { All()[verb] = std::move(play); }
    static std::map<std::string, Function>& All();
};

// Something to wait for or to expect, such as `page MainPage`.
struct [[maybe_unused]] DriverCondition {
    using Function = std::function<Driver::Test(Driver& driver, Words& words)>;
    DriverCondition(const std::string& kind, Function read) { All()[kind] = std::move(read); }
    static std::map<std::string, Function>& All();
};

// A value with a name of its own, such as `coins`; empty while there is none.
struct [[maybe_unused]] DriverValue {
    using Function = std::function<Value()>;
    DriverValue(const std::string& name, Function read) { All()[name] = std::move(read); }
    static std::map<std::string, Function>& All();
};

// Lines of `dump`; lower orders come first.
struct [[maybe_unused]] DriverDump {
    using Function = std::function<std::string()>;
    DriverDump(int order, Function write) { All().emplace(order, std::move(write)); }
    static std::multimap<int, Function>& All();
};

}  // namespace engine
