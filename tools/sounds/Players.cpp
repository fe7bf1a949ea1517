// Several sounds together: tunes, crowds, repeats; and random choices.
#include <algorithm>
#include <cmath>
#include <sstream>

#include "tools/sounds/BuiltIns.h"
#include "tools/sounds/Parser.h"

namespace sounds {

namespace {

struct Event {
    double time;
    float level;
    SignalPtr signal;
};

Value Together(std::vector<Event> events) {
    double length = 0;
    for (const Event& event : events) length = std::max(length, event.time + event.signal->length);
    return MakeSignal(length, [events = std::move(events)](size_t size) {
        Wave wave(size);
        for (const Event& event : events) {
            const size_t at = ToSamples(event.time);
            if (at >= size) continue;
            const size_t own = event.signal->length == kEndless ? size : ToSamples(event.signal->length);
            wave.Add(event.signal->Render(std::min(own, size - at)), at, event.level);
        }
        return wave;
    });
}

// Calls a function with the values; a signal is played unchanged.
SignalPtr Play(Call& call, const Value& player, std::vector<Value> values) {
    const Function* function = std::get_if<Function>(&player);
    const SignalPtr signal =
        (function ? call.evaluator.Apply(*function, std::move(values), call.place) : player).ToSignal();
    if (!signal) call.Fail("this can't be played");
    return signal;
}

// "c4 e4 . g4 - c4+e4! |": notes one beat apart. '.' is a rest, '-' continues the note before, '+' makes chords, 'x' is
// a beat without a pitch, '!' is louder, ',' softer; bars are ignored. The tune is repeated `times` times.
Value Tune(Call& call) {
    struct Note {
        std::string text;
        double beat, beats;
    };
    const double beat = call.Number(1), level = call.Number(3), loose = call.Number(4);
    std::vector<Note> notes;
    double beats = 0;
    std::string text;
    for (int i = 0; i < static_cast<int>(call.Number(5)); ++i) text += call.Text(2) + " ";
    std::istringstream words(text);
    for (std::string word; words >> word;) {
        if (word == "|") continue;
        if (word == "-" && !notes.empty())
            notes.back().beats += 1;
        else if (word != ".")
            notes.push_back({word, beats, 1});
        beats += 1;
    }
    std::vector<Event> events;
    for (Note& note : notes) {
        double loud = level;
        while (!note.text.empty() && (note.text.back() == '!' || note.text.back() == ',')) {
            loud *= note.text.back() == '!' ? 1.35 : 0.6;
            note.text.pop_back();
        }
        std::istringstream chord(note.text);
        for (std::string name; std::getline(chord, name, '+');) {
            const double pitch = name == "x" ? 0 : NotePitch(name);
            if (pitch == 0 && name != "x") call.Fail("'" + name + "' is no note");
            const double late = loose * call.evaluator.random.NextDouble();
            events.push_back({note.beat * beat + late, static_cast<float>(loud),
                              Play(call, call.values[0], {pitch, note.beats * beat, loud})});
        }
    }
    if (events.empty()) call.Fail("a tune needs a note");
    return Together(std::move(events));
}

// `count` players at the same time, each a little different, and softer the more there are. A player gets its number,
// and then the values of `with`.
Value Many(Call& call) {
    const int count = static_cast<int>(call.Number(0));
    const double within = call.Number(2);
    const List* with = std::get_if<List>(&call.values[3]);
    std::vector<Event> events;
    for (int i = 0; i < count; ++i) {
        const double time = within * call.evaluator.random.NextDouble();
        std::vector<Value> values = {static_cast<double>(i)};
        if (with) values.insert(values.end(), with->begin(), with->end());
        events.push_back(
            {time, 1 / std::sqrt(static_cast<float>(count)), Play(call, call.values[1], std::move(values))});
    }
    if (events.empty()) call.Fail("a crowd needs people");
    return Together(std::move(events));
}

Value Repeat(Call& call) {
    std::vector<Event> events;
    for (int i = 0; i < static_cast<int>(call.Number(2)); ++i)
        events.push_back({i * call.Number(1), 1, call.Signal(0)});
    if (events.empty()) call.Fail("this is never played");
    return Together(std::move(events));
}

Value Rand(Call& call) {
    return call.Number(0) + (call.Number(1) - call.Number(0)) * call.evaluator.random.NextDouble();
}

Value Pick(Call& call) {
    const List* list = std::get_if<List>(&call.values[0]);
    if (!list || list->empty()) call.Fail("there is nothing to pick from");
    const double index = call.Number(1);
    const size_t count = list->size();
    return (*list)[index < 0 ? static_cast<size_t>(call.evaluator.random.Range(0, static_cast<int>(count)))
                             : static_cast<size_t>(index) % count];
}

Value HalfTones(Call& call) {
    return std::exp2(call.Number(0) / 12);
}

}  // namespace

BuiltInList Players() {
    return {
        {"tune", {"player, beat, notes, loud = 1, loose = 0, times = 1", Tune, {}}},
        {"many", {"count, player, within = 0, with = []", Many, {}}},
        {"repeat", {"in, every, times", Repeat, {}}},
        {"rand", {"from, to", Rand, {}}},
        {"pick", {"list, index = -1", Pick, {}}},
        {"up", {"halftones", HalfTones, {}}},
    };
}

}  // namespace sounds
