#pragma once
// One statement of a source file: words, each with the numbers or the name after it, if any. The first is the verb.
#include <filesystem>
#include <string>
#include <vector>

#include "engine/base/Math.h"

namespace figures {

using namespace engine;

class Line {
public:
    static std::vector<Line> ReadAll(const std::filesystem::path& file);

    const std::string& Verb() const { return words_[0].text; }
    bool Has(std::string_view word) const { return Find(word); }
    std::string Name(std::string_view word) const;  // empty if the word is missing
    // Numbers in rows of `columns`; fails if there are fewer than `rows`.
    const std::vector<float>& Numbers(std::string_view word, size_t columns, size_t rows = 1) const;
    float Number(std::string_view word, float otherwise) const;
    Vector3 Vector(std::string_view word, const Vector3& otherwise) const;  // a single number is used for all three
    Rect Area(std::string_view word) const;
    Matrix4 Place() const;  // from the words `at`, `turn` and `scale`

    [[noreturn]] void Fail(const std::string& problem) const;
    void FailOnUnreadWords() const;

private:
    struct Word {
        std::string text, name;
        std::vector<float> numbers;
        mutable bool read = false;
    };
    const Word* Find(std::string_view word) const;

    std::string where_;
    std::vector<Word> words_;
};

}  // namespace figures
