#include "engine/program/Script.h"

#include <filesystem>
#include <utility>

#include "engine/base/Text.h"
#include "engine/storage/Files.h"

namespace engine {

// --- Words

Words::Words(std::string_view line) {
    for (line = Trim(line); !line.empty() && line[0] != '#'; line = Trim(line)) {
        const bool quoted = line[0] == '"';
        if (quoted) line.remove_prefix(1);
        const size_t end = quoted ? line.find('"') : line.find_first_of(" \t");
        if (quoted && end == line.npos) throw StepFailure("a quotation mark is missing");
        words_.push_back({std::string(line.substr(0, end)), quoted});
        line.remove_prefix(end == line.npos ? line.size() : end + 1);
    }
}

bool Words::NextIsNumber() const {
    double number;
    return !AtEnd() && !NextIsQuoted() && Parse(Peek(), number);
}

const std::string& Words::Peek() const {
    if (AtEnd()) throw StepFailure("the step lacks a word");
    return words_[next_].text;
}

std::string Words::Next() {
    std::string word = Peek();
    ++next_;
    return word;
}

bool Words::Take(std::string_view keyword) {
    if (AtEnd() || NextIsQuoted() || Peek() != keyword) return false;
    ++next_;
    return true;
}

float Words::Number() {
    float number;
    if (const std::string word = Next(); !Parse(word, number)) throw StepFailure(Str("'", word, "' is no number"));
    return number;
}

int Words::Count() {
    int count;
    if (const std::string word = Next(); !Parse(word, count) || count < 1)
        throw StepFailure(Str("'", word, "' is no count"));
    return count;
}

double Words::Seconds() {
    constexpr std::pair<char, double> units[] = {{'s', 1}, {'m', 60}, {'h', 3600}, {'d', 86400}};
    const std::string word = Next();
    std::string_view digits = word;
    double number, unit = 1;
    for (const auto& [letter, seconds] : units) {
        if (!word.ends_with(letter)) continue;
        digits.remove_suffix(1);
        unit = seconds;
    }
    if (!Parse(digits, number) || number < 0) throw StepFailure(Str("'", word, "' is no length of time"));
    return number * unit;
}

void Words::Finish() const {
    if (!AtEnd()) throw StepFailure(Str("'", Peek(), "' is a word too many"));
}

// --- Script

std::string Script::Step::Where() const {
    return Str(file, ":", line, ": ", text);
}

std::string Script::Step::Locate(const std::string& name) const {
    const std::string beside = std::filesystem::path(file).parent_path() / name;
    return Files::IsFile(beside) ? beside : name;
}

Script Script::Read(const std::string& file) {
    Script script;
    script.Include(file, 0);
    if (script.steps_.empty()) throw StepFailure(file + " has no steps");
    script.MatchBlocks();
    return script;
}

void Script::Include(const std::string& file, int depth) {
    if (depth > 16) throw StepFailure("files include each other without end");
    std::string text, error;
    if (!Files::ReadText(file, text, &error)) throw StepFailure(error);
    int number = 0;
    for (const std::string& line : Split(text, '\n')) {
        Step step;
        step.file = file;
        step.line = ++number;
        step.text = Trim(line);
        try {
            Add(step, depth);
        } catch (const StepFailure& failure) {
            throw StepFailure(Str(step.Where(), ": ", failure.what()));
        }
    }
}

void Script::Add(Step step, int depth) {
    Words words(step.text);
    if (words.AtEnd()) return;
    step.verb = words.Next();
    if (step.verb != "include") return steps_.push_back(std::move(step));
    const std::string file = step.Locate(words.Next());
    words.Finish();
    Include(file, depth + 1);
}

void Script::MatchBlocks() {
    size_t open = kNone;
    for (size_t i = 0; i < steps_.size(); ++i) {
        Step& step = steps_[i];
        step.block = open;
        if (step.verb == "repeat" || step.verb == "if") open = i;
        if (step.verb != "else" && step.verb != "end") continue;
        if (open == kNone || (step.verb == "else" && steps_[open].verb != "if"))
            throw StepFailure(step.Where() + ": nothing has begun that it belongs to");
        steps_[open].end = i;
        open = steps_[open].block;
        if (step.verb == "else") step.block = std::exchange(open, i);
    }
    if (open != kNone) throw StepFailure(steps_[open].Where() + ": its 'end' is missing");
}

Json Script::ToJson() const {
    JsonList list;
    for (const Step& step : steps_)
        list.emplace_back(JsonObject{{"file", step.file}, {"line", step.line}, {"text", step.text}});
    return list;
}

Script Script::FromJson(const Json& json) {
    Script script;
    for (const Json& entry : json.List()) {
        Step step;
        step.file = entry["file"].Text();
        step.line = static_cast<int>(entry["line"].Integer());
        step.text = entry["text"].Text();
        script.Add(step, 0);
    }
    script.MatchBlocks();
    return script;
}

}  // namespace engine
