#include "engine/program/Driver.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <fstream>
#include <map>
#include <stdexcept>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/GraphicsDevice.h"
#include "engine/draw/Image.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

constexpr double kFrame = 1.0 / 60;

std::map<std::string, Driver::Condition, std::less<>>& Conditions() {
    static std::map<std::string, Driver::Condition, std::less<>> conditions;
    return conditions;
}
std::vector<Driver::TouchPlace>& TouchPlaces() {
    static std::vector<Driver::TouchPlace> places;
    return places;
}

// A failed step; what() is the reason.
using Failure = std::runtime_error;

// Words between spaces; "…" is one word.
std::vector<std::string> Words(std::string_view line) {
    std::vector<std::string> words;
    for (line = Trim(line); !line.empty() && line[0] != '#'; line = Trim(line)) {
        bool quoted = line[0] == '"';
        if (quoted) line.remove_prefix(1);
        size_t end = quoted ? line.find('"') : line.find_first_of(" \t");
        if (quoted && end == line.npos) throw Failure("a quotation mark is missing");
        words.emplace_back(line.substr(0, end));
        line.remove_prefix(end == line.npos ? line.size() : end + 1);
    }
    return words;
}

float Number(const std::vector<std::string>& words, size_t index) {
    float number;
    if (index >= words.size()) throw Failure("a number is missing");
    if (!Parse(words[index], number)) throw Failure(Str("'", words[index], "' is no number"));
    return number;
}

const std::string& Word(const std::vector<std::string>& words, size_t index) {
    if (index >= words.size()) throw Failure("the step lacks a word");
    return words[index];
}

class Run {
public:
    explicit Run(const std::function<void(double)>& frame) : frame_(frame) {}

    void Step(const std::vector<std::string>& words) {
        const std::string& step = words[0];
        if (step == "wait")
            Wait(words);
        else if (step == "tap")
            Tap(Word(words, 1));
        else if (step == "swipe")
            Swipe(words);
        else if (step == "run")
            Seconds(Number(words, 1));
        else if (step == "key")
            PressKey(Word(words, 1));
        else if (step == "picture")
            Picture(Word(words, 1));
        else if (step == "phases")
            Phases(words);
        else if (step == "measure")
            Measure(Number(words, 1));
        else if (step == "scene")
            GoToScene(Word(words, 1));
        else if (step == "call")
            Call(words);
        else if (step == "expect")
            Expect(words);
        else
            throw Failure(Str("no step is called '", step, "'"));
    }

private:
    void Seconds(double seconds) {
        for (int frames = std::max(1, RoundToInt(seconds / kFrame)); frames > 0; --frames) Frame();
    }
    void Frame() {
        if (World::IsQuitting()) throw Failure("the program has quit");
        frame_(kFrame);
    }

    // Goes on until the test holds; fails with its last reason.
    template <class Test>
    void Until(double seconds, const Test& test) {
        std::string reason;
        for (double left = seconds; !test(reason); left -= kFrame) {
            if (left <= 0) throw Failure(Str(reason, " within ", seconds, " s"));
            Frame();
        }
    }

    void Wait(const std::vector<std::string>& words) {
        const std::string& kind = Word(words, 1);
        const std::string& name = Word(words, 2);
        auto condition = Conditions().find(kind);
        if (condition == Conditions().end()) throw Failure(Str("nothing is known of '", kind, "' to wait for"));
        Until(words.size() > 3 ? Number(words, 3) : 10,
              [&](std::string& reason) { return condition->second(name, reason); });
    }

    // Where it can be touched, as soon as it can.
    Vector2 PlaceOf(const std::string& name) {
        Vector2 point;
        Until(2, [&](std::string& reason) {
            SceneObject* object = World::Find(name);
            if (!object) return reason = Str("no active object '", name, "'"), false;
            auto& places = TouchPlaces();
            for (auto place = places.rbegin(); place != places.rend(); ++place) {
                reason.clear();
                if ((*place)(*object, point, reason)) return true;
                if (!reason.empty()) return false;
            }
            return reason = Str(object->Path(), " can't be touched"), false;
        });
        return point;
    }

    void Tap(const std::string& name) {
        Vector2 point = PlaceOf(name), before;
        for (int frames = 60; frames > 0; --frames) {  // whoever can wait doesn't tap what is still flying in
            before = point;
            Frame();
            point = PlaceOf(name);
            if (Distance(point, before) < 0.5f) break;
        }
        Input::Press(0, point);
        Frame();
        Frame();
        Input::Release(0, point);
        Frame();
        Frame();
    }

    void Swipe(const std::vector<std::string>& words) {
        Vector2 from{Number(words, 1), Number(words, 2)}, to{Number(words, 3), Number(words, 4)};
        from = from * Screen::Size();
        to = to * Screen::Size();
        int frames = std::max(1, RoundToInt(Number(words, 5) / kFrame));
        Vector2 bow = {words.size() > 6 ? Number(words, 6) * Screen::Size().x : 0, 0};
        Input::Press(0, from);
        Frame();
        for (int i = 1; i <= frames; ++i) {
            float share = static_cast<float>(i) / static_cast<float>(frames);
            Input::Move(0, Lerp(from, to, share) + bow * (4 * share * (1 - share)));
            Frame();
        }
        Input::Release(0, to);
        Frame();
    }

    void PressKey(const std::string& name) {
        if (name == "back")
            Input::PressKey(Key::Back);
        else if (name == "enter")
            Input::PressKey(Key::Enter);
        else
            throw Failure(Str("no key is called '", name, "'"));
        Frame();
    }

    Image DrawnFrame() {
        bool watched = GraphicsDevice::IsScreenWatched();
        GraphicsDevice::SetScreenWatched(true);
        Frame();
        GraphicsDevice::SetScreenWatched(watched);
        if (!GraphicsDevice::IsOpen()) throw Failure("nothing can be drawn here, so there is no picture");
        return GraphicsDevice::ReadScreen();
    }

    static void Save(const Image& image, const std::string& file) {
        if (!image.SavePng(file)) throw Failure(Str("the picture can't be written to ", file));
    }

    void Picture(const std::string& file) { Save(DrawnFrame(), file); }

    void Phases(const std::vector<std::string>& words) {
        constexpr int across = 4;
        const std::string& file = Word(words, 1);
        const int count = std::max(static_cast<int>(words.size()) - 2, 1);
        Image sheet(std::min(count, across) * Screen::Width(), (count + across - 1) / across * Screen::Height());
        int frames = 0;
        for (int i = 0; i < count; ++i) {
            for (const int due = RoundToInt(Number(words, i + 2) / kFrame); ++frames < due;) Frame();
            sheet.Paste(DrawnFrame(), i % across * Screen::Width(), i / across * Screen::Height());
        }
        Save(sheet, file);
    }

    // Each frame is read back, as a window would. The processors' time says more than the clock's on a busy machine.
    void Measure(double seconds) {
        DrawnFrame();  // shaders are compiled when they are first needed
        const int frames = std::max(1, RoundToInt(seconds / kFrame));
        const auto start = std::chrono::steady_clock::now();
        const std::clock_t workAtStart = std::clock();
        for (int i = 0; i < frames; ++i) DrawnFrame();
        const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
        const double work = static_cast<double>(std::clock() - workAtStart) / CLOCKS_PER_SEC;
        const GraphicsDevice::Counts& counts = GraphicsDevice::FrameCounts();
        std::printf("%.0f frames a second, %.1f ms of all processors for each; %d draw calls, %d triangles\n",
                    frames / passed.count(), 1000 * work / frames, counts.drawCalls, counts.triangles);
    }

    void GoToScene(const std::string& name) {
        auto load = World::LoadScene(name, false);
        while (!load->done) Frame();
        if (load->failed) throw Failure(Str("there is no scene ", name));
    }

    static void Call(const std::vector<std::string>& words) {
        const std::string& path = Word(words, 1);
        size_t dot = std::min(path.rfind('.'), path.size());
        SceneObject* object = World::Find(path.substr(0, dot));
        if (!object) throw Failure(Str("no active object '", path.substr(0, dot), "'"));
        Values arguments(words.begin() + 2, words.end());
        Value argument = arguments.size() > 1 ? Value(arguments) : arguments.empty() ? Value() : arguments[0];
        if (!object->Send(path.substr(std::min(dot + 1, path.size())), argument))
            throw Failure("nothing there answers to it");
    }

    void Expect(const std::vector<std::string>& words) {
        const std::string &path = Word(words, 1), &sign = Word(words, 2), &wanted = Word(words, 3);
        std::string found = ValueOf(path).Text();
        double a, b;
        bool numbers = Parse(found, a) && Parse(wanted, b);
        bool holds = sign == "="    ? (numbers ? a == b : found == wanted)
                     : sign == "!=" ? (numbers ? a != b : found != wanted)
                     : sign == "<"  ? numbers && a < b
                     : sign == ">"  ? numbers && a > b
                                    : throw Failure(Str("'", sign, "' is none of = != < >"));
        if (!holds) throw Failure(Str(path, " is ", found));
    }

    // "Parent/Object.Component.member"; names of objects may hold dots.
    static Value ValueOf(const std::string& path) {
        size_t last = path.rfind('.'), middle = last == path.npos || last == 0 ? path.npos : path.rfind('.', last - 1);
        if (middle == path.npos) throw Failure(Str("'", path, "' is not Object.Component.member"));
        std::string object = path.substr(0, middle), type = path.substr(middle + 1, last - middle - 1),
                    name = path.substr(last + 1);
        SceneObject* owner = World::Find(object);
        if (!owner) throw Failure(Str("no active object '", object, "'"));
        for (Component* component : owner->Components()) {
            if (!component) continue;
            const TypeInfo* known = TypeInfo::Find(type);
            if (!known || !component->Type().IsA(*known)) continue;
            if (const FieldInfo* field = component->Type().FindField(name)) return field->Get(component);
            const MethodInfo* method = component->Type().FindMethod(name, false);
            if (!method || method->takesArgument)
                throw Failure(Str(type, " has no field or argument-free method '", name, "'"));
            return method->call(*method, *component, {});
        }
        throw Failure(Str(object, " has no component ", type));
    }

    const std::function<void(double)>& frame_;
};

}  // namespace

void Driver::AddCondition(std::string_view kind, Condition condition) {
    Conditions()[std::string(kind)] = std::move(condition);
}

void Driver::AddTouchPlace(TouchPlace place) {
    TouchPlaces().push_back(std::move(place));
}

bool Driver::Play(const std::string& file, const std::function<void(double)>& frame) {
    Conditions().emplace("object", [](const std::string& name, std::string& reason) {
        reason = Str("no active object '", name, "'");
        return World::Find(name) != nullptr;
    });
    std::ifstream stream(file);
    if (!stream) {
        Log::Error(Str("the file of steps ", file, " can't be read"));
        return false;
    }
    Run run(frame);
    std::string line;
    for (int number = 1; std::getline(stream, line); ++number) {
        try {
            std::vector<std::string> words = Words(line);
            if (!words.empty()) run.Step(words);
        } catch (const Failure& failure) {
            Log::Error(Str(file, ":", number, ": ", Trim(line), ": ", failure.what()));
            return false;
        }
    }
    return true;
}

}  // namespace engine
