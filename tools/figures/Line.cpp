#include "tools/figures/Line.h"

#include <fstream>
#include <sstream>
#include <stdexcept>

#include "engine/base/Text.h"

namespace figures {

std::vector<Line> Line::ReadAll(const std::filesystem::path& file) {
    std::vector<Line> lines;
    std::ifstream source(file);
    int count = 0;
    for (std::string text; std::getline(source, text);) {
        ++count;
        bool goesOn = text.starts_with("        ") && !lines.empty();
        std::istringstream tokens(Replace(text.substr(0, text.find('#')), ",", " "));
        for (std::string token; tokens >> token; goesOn = true) {
            if (!goesOn) lines.emplace_back().where_ = Str(file.string(), ":", count);
            std::vector<Word>& words = lines.back().words_;
            if (float number; goesOn && Parse(token, number))
                words.back().numbers.push_back(number);
            else if (goesOn && Lower(token) != token)
                words.back().name = token;
            else
                words.push_back({token});
        }
    }
    return lines;
}

const Line::Word* Line::Find(std::string_view word) const {
    for (const Word& candidate : words_) {
        if (candidate.text != word) continue;
        candidate.read = true;
        return &candidate;
    }
    return nullptr;
}

std::string Line::Name(std::string_view word) const {
    return Has(word) ? Find(word)->name : "";
}

const std::vector<float>& Line::Numbers(std::string_view word, size_t columns, size_t rows) const {
    const Word* found = Find(word);
    if (!found || found->numbers.size() < columns * rows || found->numbers.size() % columns)
        Fail(Str("'", word, "' needs ", rows, " or more rows of ", columns, " numbers"));
    return found->numbers;
}

float Line::Number(std::string_view word, float otherwise) const {
    return Has(word) ? Numbers(word, 1)[0] : otherwise;
}

Vector3 Line::Vector(std::string_view word, const Vector3& otherwise) const {
    if (!Has(word)) return otherwise;
    if (Numbers(word, 1).size() == 1) return Vector3::One() * Number(word, 0);
    const std::vector<float>& numbers = Numbers(word, 3);
    return {numbers[0], numbers[1], numbers[2]};
}

Rect Line::Area(std::string_view word) const {
    const std::vector<float>& numbers = Numbers(word, 4);
    return {numbers[0], numbers[1], numbers[2], numbers[3]};
}

Matrix4 Line::Place() const {
    return Matrix4::Placed(Vector("at", {}), Quaternion::Euler(Vector("turn", {})), Vector("scale", Vector3::One()));
}

void Line::Fail(const std::string& problem) const {
    throw std::runtime_error(Str(where_, ": ", problem));
}

void Line::FailOnUnreadWords() const {
    for (const Word& word : words_)
        if (!word.read) Fail(Str("'", word.text, "' means nothing here"));
}

}  // namespace figures
