// The driver's steps and conditions for the user interface: texts, taps and scrolling.
#include <algorithm>
#include <regex>

#include "engine/draw/Screen.h"
#include "engine/program/Driver.h"
#include "engine/scene/World.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScreenView.h"

namespace engine {
namespace {

// --- Finding objects

// A number matches only as a whole: "2" is not in "125".
bool SaysPart(const std::string& text, const std::string& part) {
    auto isDigit = [&](size_t at) { return at < text.size() && text[at] >= '0' && text[at] <= '9'; };
    for (size_t at = text.find(part); at != text.npos; at = text.find(part, at + 1)) {
        const size_t end = at + part.size();
        if (!(isDigit(at) && isDigit(at - 1)) && !(isDigit(end - 1) && isDigit(end))) return true;
    }
    return false;
}

// English numbers have separators between thousands, Persian ones don't. Without them a script fits both.
std::string WithoutSeparators(const std::string& text) {
    static const std::regex separator("([0-9]),(?=[0-9]{3})");
    return std::regex_replace(text, separator, "$1");
}

// Objects by name, or by a text that they show.
struct Sought {
    std::string name;
    bool isText = false;
    std::string within;  // texts only: the object that they must lie in

    static Sought ReadText(Driver& driver, Words& words) {
        const std::string text = WithoutSeparators(ScreenView::PlainText(driver.ReadText(words)));
        return {text, true, words.Take("in") ? words.Next() : ""};
    }
    static Sought Read(Driver& driver, Words& words) {
        return words.Take("text") ? ReadText(driver, words) : Sought{words.Next(), false, ""};
    }

    // Texts that are equal to `name` come before those that contain it.
    std::vector<SceneObject*> Find() const {
        if (!isText) return Driver::Find(name);
        const std::vector<SceneObject*> places = within.empty() ? World::Roots() : Driver::Find(within);
        std::vector<ScreenView::Label> labels = ScreenView::Labels();
        for (ScreenView::Label& label : labels) label.text = WithoutSeparators(label.text);
        std::ranges::stable_partition(labels, [&](const ScreenView::Label& label) { return label.text == name; });
        std::vector<SceneObject*> found;
        for (const ScreenView::Label& label : labels) {
            auto holds = [&](const SceneObject* place) { return label.object->IsChildOf(*place); };
            if (SaysPart(label.text, name) && std::ranges::any_of(places, holds)) found.push_back(label.object);
        }
        return found;
    }

    std::string Absence() const {
        if (!isText) return Str("no active object '", name, "'");
        return Str("no text", within.empty() ? "" : " in " + within, " says '", name, "'");
    }

    std::optional<Vector2> TouchPoint(std::string& reason) const {
        reason = Absence();
        for (const SceneObject* object : Find())
            if (const auto point = ScreenView::TouchPoint(*object, reason)) return point;
        return {};
    }
};

const DriverCondition textCondition("text", [](Driver& driver, Words& words) {
    return [sought = Sought::ReadText(driver, words)](std::string& found) {
        const std::vector<SceneObject*> objects = sought.Find();
        found = objects.empty() ? sought.Absence() : Str(objects[0]->Path(), " says '", sought.name, "'");
        return !objects.empty();
    };
});

const DriverCondition touchableCondition("touchable", [](Driver& driver, Words& words) {
    return [sought = Sought::Read(driver, words)](std::string& found) {
        if (!sought.TouchPoint(found)) return false;
        found = Str("'", sought.name, "' can be touched");
        return true;
    };
});

// --- Taps

// Waits until the object can be touched and no longer moves, then returns where to touch it.
Vector2 ReadTouchPoint(Driver& driver, Words& words) {
    if (words.NextIsNumber()) return Vector2{words.Number(), words.Number()} * Screen::Size();
    const Sought sought = Sought::Read(driver, words);
    std::optional<Vector2> point;
    auto isTouchable = [&](std::string& reason) {
        point = sought.TouchPoint(reason);
        return point && !EventSystem::IsStrayTap(*point);
    };
    driver.Until(3, isTouchable);
    for (int frames = 60; frames > 0; --frames) {
        const Vector2 before = *point;
        driver.Frame();
        driver.Until(3, isTouchable);
        if (Distance(*point, before) < 0.5f) break;
    }
    return *point;
}

const DriverStep tapStep("tap", [](Driver& driver, Words& words) { driver.Tap(ReadTouchPoint(driver, words)); });

const DriverStep holdStep("hold", [](Driver& driver, Words& words) {
    const Vector2 point = ReadTouchPoint(driver, words);
    driver.Swipe({.from = point, .to = point, .seconds = words.Seconds(1)});
});

// --- Scrolling

// Drags a list by almost half of its visible size; false when its rows haven't moved.
bool DragList(Driver& driver, const ScreenView::Control& list, Vector2 direction) {
    const std::optional<Rect> area = ScreenView::ShownArea(*list.object);
    if (!area) return false;
    std::vector<std::pair<Ref<SceneObject>, Vector3>> before;
    for (RectTransform* rect : list.object->GetAllBelow<RectTransform>())
        before.emplace_back(&rect->Owner(), rect->Owner().Position());
    const Vector2 way = direction * Vector2{area->width, area->height} * 0.45f;
    driver.Swipe({.from = list.point, .to = list.point + way, .seconds = 0.25, .rest = 0.3});
    driver.Run(0.7);
    const auto moved = std::ranges::count_if(before, [](const auto& was) {
        return !was.first || !was.first->IsActive() || Distance(was.first->Position(), was.second) > 0.05f;
    });
    return moved * 4 > std::ssize(before);  // a few may move by themselves
}

// Lists hold only the rows in view, so each one is searched from end to end, as a player would.
const DriverStep scrollStep("scroll", [](Driver& driver, Words& words) {
    constexpr int mostDrags = 150;  // some lists never end: they begin again
    if (!words.Take("to")) throw StepFailure("the step is 'scroll to NAME'");
    const Sought sought = Sought::Read(driver, words);
    auto isInView = [&] {
        return std::ranges::any_of(sought.Find(), [](SceneObject* object) { return ScreenView::IsInView(*object); });
    };
    driver.Run(0.5);  // the screen may still be coming in
    std::vector<std::pair<Ref<SceneObject>, Vector2>> lists;
    for (const ScreenView::Control& list : ScreenView::Lists()) lists.emplace_back(list.object, list.point);
    for (const auto& [list, point] : lists)
        for (Vector2 direction : {Vector2{0, 1}, {0, -1}, {-1, 0}, {1, 0}})
            for (int drags = 0; list && drags < mostDrags && !isInView(); ++drags)
                if (!DragList(driver, {list, point}, direction)) break;
    if (!isInView()) throw StepFailure(Str("no list brings '", sought.name, "' into view"));
});

// --- The dump

// Without the roots that all paths share.
std::string ShortPath(const SceneObject& object) {
    const std::vector<std::string> parts = Split(object.Path(), '/');
    std::string path = parts.back();
    for (size_t i = parts.size() - 1; i-- > 2;) path = Str(parts[i], "/", path);
    return path;
}

const DriverDump controlsAndTexts(20, [] {
    std::vector<ScreenView::Label> labels = ScreenView::Labels();
    auto quoted = [](const ScreenView::Label& label) { return Str(" \"", Replace(label.text, "\n", " "), "\""); };
    std::string text = "can be touched:\n";
    const std::vector<ScreenView::Control> controls = ScreenView::Controls();
    for (const ScreenView::Control& control : controls) {
        text += "  " + ShortPath(*control.object);
        std::erase_if(labels, [&](const ScreenView::Label& label) {
            const bool isOwn = label.object->IsChildOf(*control.object);
            if (isOwn) text += quoted(label);
            return isOwn;
        });
        text += "\n";
    }
    for (const ScreenView::Control& list : ScreenView::Lists()) text += Str("  ", ShortPath(*list.object), " (list)\n");
    text += "other texts:\n";
    for (const ScreenView::Label& label : labels) text += Str("  ", ShortPath(*label.object), quoted(label), "\n");
    return text;
});

}  // namespace
}  // namespace engine
