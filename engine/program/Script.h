#pragma once
// The driver's files: one step a line, made of words.
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Json.h"

namespace engine {

// Ends a driven run; what() is the reason.
class StepFailure : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

// The words of a step, taken one after another. "…" is one word, and # starts a comment. A word that is missing or of
// the wrong kind throws a StepFailure.
class Words {
public:
    explicit Words(std::string_view line);

    bool AtEnd() const { return next_ == words_.size(); }
    bool NextIsQuoted() const { return !AtEnd() && words_[next_].quoted; }
    bool NextIsNumber() const;
    const std::string& Peek() const;

    std::string Next();
    bool Take(std::string_view keyword);  // if it comes next, without quotation marks
    float Number();
    float Number(float otherwise) { return NextIsNumber() ? Number() : otherwise; }
    int Count();       // a whole number above 0
    double Seconds();  // 2.5, 90s, 15m, 8h or 2d; never below 0
    double Seconds(double otherwise) { return AtEnd() ? otherwise : Seconds(); }
    void Finish() const;  // fails if words are left

private:
    struct Word {
        std::string text;
        bool quoted;
    };
    std::vector<Word> words_;
    size_t next_ = 0;
};

// The steps of a file, with those of the files that it includes in their places.
class Script {
public:
    static constexpr size_t kNone = ~size_t{0};

    struct Step {
        std::string file;
        int line = 0;
        std::string text;
        std::string verb;      // its first word
        size_t block = kNone;  // the `repeat`, `if` or `else` that it stands in, or that it ends
        size_t end = kNone;    // of a block: its `else` or `end`

        std::string Where() const;  // file, line and text
        // A file that the step names: beside the step's own file, or else as it is given.
        std::string Locate(const std::string& name) const;
    };

    static Script Read(const std::string& file);
    static Script FromJson(const Json& json);
    Json ToJson() const;

    const std::vector<Step>& Steps() const { return steps_; }

private:
    void Include(const std::string& file, int depth);
    void Add(Step step, int depth);
    void MatchBlocks();

    std::vector<Step> steps_;
};

}  // namespace engine
