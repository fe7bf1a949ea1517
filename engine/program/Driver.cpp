// Runs a script. The steps themselves are in DriverSteps.cpp, DriverValues.cpp and engine/ui/DriverTouch.cpp.
#include "engine/program/Driver.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <utility>

#include "engine/base/LogListener.h"
#include "engine/base/Text.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/input/Input.h"
#include "engine/program/Program.h"
#include "engine/scene/World.h"

namespace engine {

std::map<std::string, DriverStep::Function>& DriverStep::All() {
    static std::map<std::string, Function> all;
    return all;
}
std::map<std::string, DriverCondition::Function>& DriverCondition::All() {
    static std::map<std::string, Function> all;
    return all;
}
std::map<std::string, DriverValue::Function>& DriverValue::All() {
    static std::map<std::string, Function> all;
    return all;
}
std::multimap<int, DriverDump::Function>& DriverDump::All() {
    static std::multimap<int, Function> all;
    return all;
}

static constexpr size_t kKeptLogLines = 4000;

// --- The whole script

bool Driver::Play(const std::string& file, const DriverHost& host) {
    Driver driver(host);
    return driver.PlayAll([&] { driver.script_ = Script::Read(file); });
}

bool Driver::Resume(const Json& progress, const DriverHost& host) {
    Driver driver(host);
    return driver.PlayAll([&] {
        driver.script_ = Script::FromJson(progress["script"]);
        driver.next_ = static_cast<size_t>(progress["next"].Integer());
        driver.remembered = progress["remembered"].Object();
        for (const Json& rounds : progress["rounds"].List())
            driver.rounds_.push_back(static_cast<int>(rounds.Integer()));
        for (const Json& part : progress["errors"].List()) driver.expectedErrors_[part.Text()] = true;
    });
}

void Driver::Restart(double seconds, bool kill, bool again) {
    CheckInterrupt();
    if (!host_.restart) throw StepFailure("this program can't be started anew");
    if (!kill) Close();
    CheckErrors();
    JsonList errors;
    for (const auto& [part, hasCome] : expectedErrors_)
        if (hasCome) errors.emplace_back(part);
    host_.restart(JsonObject{{"script", script_.ToJson()},
                             {"next", again ? current_ : next_},
                             {"remembered", remembered},
                             {"rounds", JsonList(rounds_.begin(), rounds_.end())},
                             {"errors", errors}},
                  seconds);
    throw StepFailure("the program could not be started anew");
}

bool Driver::PlayAll(const std::function<void()>& load) {
    const LogListener listener([this](LogLevel level, std::string_view line, bool) {
        std::lock_guard lock(logMutex_);
        log_.emplace_back(line);
        if (log_.size() > kKeptLogLines) log_.erase(log_.begin(), log_.begin() + kKeptLogLines / 2);
        if (level == LogLevel::Error) newErrors_.emplace_back(line);
    });
    std::string where;
    try {
        load();
        CheckVerbs();
        rounds_.resize(script_.Steps().size());
        while (next_ < script_.Steps().size()) {
            current_ = next_++;
            where = CurrentStep().Where() + ": ";
            PlayStep();
        }
        where = CurrentStep().file + ", at its end: ";
        Close();
        CheckErrors();
        for (const auto& [part, hasCome] : expectedErrors_)
            if (!hasCome) throw StepFailure(Str("the error '", part, "' has not come"));
        return true;
    } catch (const std::exception& failure) {
        Report(where + failure.what());
        Close();
        return false;
    }
}

static bool IsFlow(const std::string& verb) {
    return verb == "repeat" || verb == "if" || verb == "else" || verb == "end";
}

// Before the first step is played: fails if one is misspelt, and notes the errors that the script expects anywhere.
void Driver::CheckVerbs() {
    for (const Script::Step& step : script_.Steps()) {
        if (!IsFlow(step.verb) && !DriverStep::All().contains(step.verb))
            throw StepFailure(Str(step.Where(), ": no step is called '", step.verb, "'"));
        Words words(step.text);
        if (words.Take("expect") && words.Take("error") && !words.AtEnd()) expectedErrors_.emplace(words.Next(), false);
        if (step.verb == "allow") expectedErrors_[""] = true;  // a part of every line
    }
}

void Driver::PlayStep() {
    Words words(CurrentStep().text);
    const std::string verb = words.Next();
    try {
        if (IsFlow(verb))
            PlayFlow(verb, words);
        else
            DriverStep::All()[verb](*this, words);
        words.Finish();
    } catch (const LoopEnds&) {
        LeaveLoop(EnclosingUntil());
    } catch (const ProgramQuits&) {
        CheckInterrupt();
        Words following(next_ < script_.Steps().size() ? script_.Steps()[next_].text : "");
        const bool isExpected = (following.Take("expect") || following.Take("wait")) && following.Take("quit");
        if (!isExpected) throw StepFailure("the program has quit");
    }
    CheckErrors();
}

// A signal fails the script, even one that expects the program to quit, or restarts it.
void Driver::CheckInterrupt() {
    if (Program::WasInterrupted()) throw StepFailure("interrupted");
}

void Driver::Close() {
    if (!std::exchange(isClosed_, true) && host_.close) host_.close();
}

// --- Blocks

void Driver::PlayFlow(const std::string& verb, Words& words) {
    const Script::Step& step = CurrentStep();
    std::string found;
    if (verb == "repeat" && !Repeats(words)) LeaveLoop(current_);
    if (verb == "else" || (verb == "if" && !ReadCondition(words)(found))) next_ = step.end + 1;
    if (verb == "end" && script_.Steps()[step.block].verb == "repeat") next_ = step.block;
}

bool Driver::Repeats(Words& words) {
    const int round = ++rounds_[current_];
    if (!words.Take("until")) return round <= words.Count();
    const Test isOver = ReadCondition(words);
    const int most = words.AtEnd() ? 500 : words.Count();
    std::string found;
    if (isOver(found)) return false;
    if (round > most) throw StepFailure(Str(found, " after ", most, " rounds"));
    return true;
}

size_t Driver::EnclosingUntil() const {
    size_t block = CurrentStep().block;
    for (; block != Script::kNone; block = script_.Steps()[block].block)
        if (Words words(script_.Steps()[block].text); words.Take("repeat") && words.Take("until")) break;
    return block;
}

void Driver::LeaveLoop(size_t loop) {
    next_ = script_.Steps()[loop].end + 1;
    for (size_t step = loop; step < next_; ++step) rounds_[step] = 0;
}

// --- The log

void Driver::CheckErrors() {
    std::unique_lock lock(logMutex_);
    const std::vector<std::string> errors = std::exchange(newErrors_, {});
    lock.unlock();
    for (const std::string& error : errors) {
        bool isExpected = false;
        for (auto& [part, hasCome] : expectedErrors_)
            if (error.find(part) != error.npos) isExpected = hasCome = true;
        if (!isExpected) throw StepFailure("an error was logged: " + error);
    }
}

bool Driver::HasLogged(std::string_view part) const {
    std::lock_guard lock(logMutex_);
    return std::ranges::any_of(log_, [&](const std::string& line) { return line.find(part) != line.npos; });
}

void Driver::Report(const std::string& failure) {
    Log::Error(failure);
    if (!hasBegun_ || isClosed_) return;
    std::string report = Dump();
    if (GraphicsDevice::IsOpen() && !World::IsQuitting()) {
        const std::string name = std::filesystem::path(CurrentStep().file).stem();
        std::string folder = std::filesystem::temp_directory_path() / "quibbleton-XXXXXX";
        const std::string file = Str(mkdtemp(folder.data()) ? folder : ".", "/", name, "-", CurrentStep().line, ".png");
        if (DrawnFrame().SavePng(file)) report += Str("picture: ", file, "\n");
    }
    Log::Info(Trim(report));
}

std::string Driver::Dump() {
    std::string text;
    for (const auto& [order, write] : DriverDump::All()) text += write();
    return text;
}

// --- Time

static int FramesOf(double seconds) {
    return std::max(1, RoundToInt(seconds / Driver::kFrame));
}

void Driver::Frame() {
    if (World::IsQuitting()) throw ProgramQuits();
    hasBegun_ = true;
    host_.frame(kFrame);
}

void Driver::Run(double seconds) {
    for (int frames = FramesOf(seconds); frames > 0; --frames) {
        Frame();
        CheckErrors();
    }
}

void Driver::Until(double seconds, const Test& test) {
    std::string found;
    for (double left = seconds; !test(found); left -= kFrame) {
        if (left <= 0) throw StepFailure(Str(found, " after ", seconds, " s"));
        Run(kFrame);
    }
}

void Driver::AwaitTurn(double seconds, const Test& test) {
    Test loopEnds;
    if (const size_t loop = EnclosingUntil(); loop != Script::kNone) {
        Words words(script_.Steps()[loop].text);
        words.Take("repeat");
        words.Take("until");
        loopEnds = ReadCondition(words);
    }
    Until(seconds, [&](std::string& found) {
        if (loopEnds && loopEnds(found)) throw LoopEnds();
        return test(found);
    });
}

void Driver::HandOver(const Test& ends) {
    constexpr double kSecondsWithoutPlayer = 120;
    std::string found;
    if (host_.handOver)
        host_.handOver([&] { return ends && ends(found); });
    else if (ends)
        Until(kSecondsWithoutPlayer, ends);
    if (World::IsQuitting()) next_ = script_.Steps().size();
}

void Driver::Pass(double seconds, bool asleep) {
    if (!host_.pass) throw StepFailure("this program's clock can't jump");
    host_.pass(seconds, asleep);
}

void Driver::Minimise(double seconds) {
    Program::SetPaused(true);
    Pass(seconds, false);
    Program::SetPaused(false);
    Frame();
}

Image Driver::DrawnFrame() {
    if (!GraphicsDevice::IsOpen()) throw StepFailure("nothing can be drawn here, so there is no picture");
    const bool watched = GraphicsDevice::IsScreenWatched();
    GraphicsDevice::SetScreenWatched(true);
    Frame();
    GraphicsDevice::SetScreenWatched(watched);
    return GraphicsDevice::ReadScreen();
}

// --- The finger

void Driver::Tap(Vector2 point) {
    Input::Press(0, point);
    Run(2 * kFrame);
    Input::Release(0, point);
    Frame();
    if (!World::IsQuitting()) Frame();
}

void Driver::Swipe(const Stroke& stroke) {
    Input::Press(0, stroke.from);
    Frame();
    const int frames = FramesOf(stroke.seconds);
    for (int i = 1; i <= frames; ++i) {
        const float share = static_cast<float>(i) / static_cast<float>(frames);
        Input::Move(0, Lerp(stroke.from, stroke.to, share) + Vector2{stroke.bow * 4 * share * (1 - share), 0});
        Frame();
    }
    if (stroke.rest > 0) Run(stroke.rest);
    Input::Release(0, stroke.to);
    Frame();
}

// --- Objects

static void CollectNamed(SceneObject* object, std::string_view name, bool alsoInactive,
                         std::vector<SceneObject*>& found) {
    if (!alsoInactive && !object->IsActive()) return;
    if (object->Name() == name && std::ranges::find(found, object) == found.end()) found.push_back(object);
    for (SceneObject* child : object->Children()) CollectNamed(child, name, alsoInactive, found);
}

std::vector<SceneObject*> Driver::Find(std::string_view path, bool alsoInactive) {
    std::vector<SceneObject*> places = World::Roots(), found;
    for (const std::string& part : Split(path, '/')) {
        const size_t bracket = part.rfind('[');
        int number = 0;
        const bool isCounted = bracket != part.npos && part.ends_with(']') &&
                               Parse(part.substr(bracket + 1, part.size() - bracket - 2), number) && number > 0;
        found.clear();
        for (SceneObject* place : places)
            CollectNamed(place, isCounted ? part.substr(0, bracket) : part, alsoInactive, found);
        if (isCounted && std::cmp_greater(number, found.size())) return {};
        if (isCounted) found = {found[static_cast<size_t>(number - 1)]};
        places.clear();
        for (SceneObject* object : found)
            places.insert(places.end(), object->Children().begin(), object->Children().end());
    }
    std::ranges::stable_partition(found, [&](SceneObject* object) { return object->Path().ends_with(path); });
    std::ranges::stable_partition(found, &SceneObject::IsActive);
    return found;
}

}  // namespace engine
