#include "engine/input/Input.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Time.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

struct Event {
    int finger;
    TouchPhase phase;
    Vector2 position;
    double time = Touch::kUnknown;
};
std::vector<Event> events;  // in the order in which they came
std::vector<int> resting;   // fingers that haven't been shown as moving in any frame yet
Vector2 nextPointer;
bool nextHovers = false;
float nextWheel = 0;
std::vector<Key> nextKeys;
std::string nextText, nextDeveloperKeys;

// A slow machine has few frames for a quick swipe, so this returns the finger's positions at each 60th of a second.
// `points` are its reported positions, with the seconds since the last frame, and `position` the one before them.
std::vector<Touch::Step> InSixtieths(const std::vector<Touch::Step>& points, Vector2 position) {
    std::vector<Touch::Step> steps;
    const float whole = points.back().seconds;
    const int count = Clamp(RoundToInt(whole * 60), 1, 60);
    size_t next = 0;
    for (int i = 1; i <= count; ++i) {
        while (next < points.size() &&
               (i == count || points[next].seconds * static_cast<float>(count) <= whole * static_cast<float>(i)))
            position = points[next++].position;
        steps.push_back({position, whole / static_cast<float>(count)});
    }
    return steps;
}

// Of a finger's press, first move and release, a frame shows only one; the others wait for the next frames. So the
// quickest tap is still seen as down and up, and the quickest swipe as down, moving and up.
class FingerFrame {
public:
    explicit FingerFrame(std::vector<Touch>& touches) : touches_(touches) {
        std::erase_if(touches, [](const Touch& touch) { return touch.phase >= TouchPhase::Ended; });
        for (Touch& touch : touches) {
            touch.frame = std::max(Time::UnscaledDelta(), touch.phase == TouchPhase::Began ? touch.frame : 0);
            touch.phase = TouchPhase::Stationary;
            touch.delta = {};
            touch.steps.clear();
        }
    }

    // False when the event has to wait.
    bool Take(const Event& event) {
        if (Has(settled_, event.finger)) return false;
        const auto touch = std::ranges::find(touches_, event.finger, &Touch::finger);
        if (event.phase == TouchPhase::Began) {
            settled_.push_back(event.finger);
            if (touch != touches_.end()) {  // its release was never reported
                touch->phase = TouchPhase::Canceled;
                return false;
            }
            touches_.push_back(
                {event.finger, event.position, {}, TouchPhase::Began, {}, event.time, Time::UnscaledDelta()});
            resting.push_back(event.finger);
            return true;
        }
        if (touch == touches_.end()) return true;
        const bool isMove = event.phase == TouchPhase::Moved;
        if (!isMove) settled_.push_back(event.finger);
        if (!isMove && touch->phase == TouchPhase::Moved && Has(resting, event.finger)) return false;

        touch->delta += event.position - touch->position;
        touch->position = event.position;
        if (event.time >= 0 && touch->time >= 0)
            touch->steps.push_back({event.position, static_cast<float>(event.time - touch->time)});
        if (!isMove || touch->delta != Vector2{}) touch->phase = event.phase;
        return true;
    }

    void End() {
        for (Touch& touch : touches_) {
            if (touch.phase != TouchPhase::Began && touch.phase != TouchPhase::Stationary)
                std::erase(resting, touch.finger);
            if (touch.steps.empty()) continue;
            touch.time += touch.steps.back().seconds;
            touch.steps = InSixtieths(touch.steps, touch.position - touch.delta);
        }
        std::ranges::sort(touches_, {}, &Touch::finger);
    }

private:
    static bool Has(const std::vector<int>& fingers, int finger) { return std::ranges::count(fingers, finger) > 0; }

    std::vector<Touch>& touches_;
    std::vector<int> settled_;  // fingers whose further events wait for the next frame
};

}  // namespace

std::vector<Touch::Step> Touch::Moves(float whole) const {
    const bool isUp = phase >= TouchPhase::Ended;
    const auto count = std::min(std::ssize(steps), std::ptrdiff_t{RoundToInt(frame * 60)});
    if (count < 2) return isUp ? std::vector<Step>{} : std::vector<Step>{{position, whole}};
    return {steps.end() - count, steps.end() - isUp};
}

struct InputStep {
    static void Run() { Input::BeginFrame(); }
};
static const AtPhase readInput(Phase::Input, 0, &InputStep::Run);

void Input::BeginFrame() {
    FingerFrame fingers(touches_);
    std::vector<Event> later;
    for (const Event& event : events)
        if (!fingers.Take(event)) later.push_back(event);
    events = std::move(later);
    fingers.End();

    wentDown_ = wentUp_ = false;
    pointer_ = nextPointer;
    if (const Touch* first = FindTouch(0)) {
        nextPointer = pointer_ = first->position;
        wentDown_ = first->phase == TouchPhase::Began;
        wentUp_ = first->phase == TouchPhase::Ended;
        held_ = first->phase < TouchPhase::Ended;
        nextHovers = false;
    } else {
        held_ = false;
    }
    hovers_ = nextHovers;
    wheel_ = std::exchange(nextWheel, 0.0f);
    if (wheel_ * partOfNotch_ < 0) partOfNotch_ = 0;
    notches_ = ToInt(partOfNotch_ + wheel_);
    partOfNotch_ += wheel_ - static_cast<float>(notches_);
    keys_ = std::exchange(nextKeys, {});
    typed_ = std::exchange(nextText, {});
    developerKeys_ = std::exchange(nextDeveloperKeys, {});
}

const Touch* Input::FindTouch(int finger) {
    for (const Touch& touch : touches_)
        if (touch.finger == finger) return &touch;
    return nullptr;
}

bool Input::WentDown(Key key) {
    return std::find(keys_.begin(), keys_.end(), key) != keys_.end();
}
bool Input::DeveloperKeyWentDown(char letter) {
    return developerKeys_.find(letter) != std::string::npos;
}

void Input::Press(int finger, Vector2 position, double time) {
    events.push_back({finger, TouchPhase::Began, position, time});
}
void Input::Move(int finger, Vector2 position, double time) {
    events.push_back({finger, TouchPhase::Moved, position, time});
}
void Input::Release(int finger, Vector2 position, double time) {
    events.push_back({finger, TouchPhase::Ended, position, time});
}
void Input::Cancel(int finger) {
    const Touch* touch = FindTouch(finger);
    events.push_back({finger, TouchPhase::Canceled, touch ? touch->position : Vector2{}});
}
void Input::MovePointer(Vector2 position) {
    nextPointer = position;
    nextHovers = true;
}
void Input::TurnWheel(float notches) {
    nextWheel += notches;
}
void Input::PressKey(Key key) {
    nextKeys.push_back(key);
}
void Input::TypeText(std::string_view text) {
    nextText += text;
}
void Input::PressDeveloperKey([[maybe_unused]] char letter) {
#ifdef QUIB_DEVELOPMENT
    nextDeveloperKeys += letter;
#endif
}

void Input::Clear() {
    events.clear();
    resting.clear();
    touches_.clear();
    nextKeys.clear();
    nextText.clear();
    nextDeveloperKeys.clear();
    nextWheel = partOfNotch_ = 0;
    nextHovers = false;
    BeginFrame();
}

}  // namespace engine
