#include "tools/sounds/Parser.h"

#include <cctype>
#include <cmath>

#include "engine/base/Text.h"

namespace sounds {

namespace {

struct Token {
    enum class Kind { Number, Text, Name, Sign, LineEnd };
    Kind kind = Kind::LineEnd;
    std::string text;
    double number = 0;
    int line = 0;
    bool indented = false;  // first token of an indented line
    bool first = false;     // first token of a line
    size_t begin = 0;
};

bool IsNameStart(char c) {
    return std::isalpha(static_cast<unsigned char>(c)) || c == '_';
}
bool IsNamePart(char c) {
    return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == '#';
}

// A line goes on while a bracket is open, after an operator or a comma, and if the next one begins with an operator.
class Scanner {
public:
    Scanner(const std::string& file, std::string_view text) : file_(file), text_(text) {}

    std::vector<Token> Run() {
        while (at_ < text_.size()) Next();
        EndLine();
        return std::move(tokens_);
    }

private:
    void Next() {
        const char c = text_[at_];
        if (c == '\n') {
            if (depth_ == 0 && !GoesOn()) EndLine();
            ++at_;
            ++line_;
            lineStart_ = at_;
        } else if (c == '#') {
            at_ = std::min(text_.find('\n', at_), text_.size());
        } else if (std::isspace(static_cast<unsigned char>(c))) {
            ++at_;
        } else if (std::isdigit(static_cast<unsigned char>(c)) ||
                   (c == '.' && at_ + 1 < text_.size() && std::isdigit(static_cast<unsigned char>(text_[at_ + 1])))) {
            Number();
        } else if (IsNameStart(c)) {
            const size_t begin = at_;
            while (at_ < text_.size() && IsNamePart(text_[at_])) ++at_;
            Add(Token::Kind::Name, begin, std::string(text_.substr(begin, at_ - begin)));
        } else if (c == '"') {
            Quoted();
        } else {
            if (c == '(' || c == '[') ++depth_;
            if (c == ')' || c == ']') --depth_;
            ++at_;
            Add(Token::Kind::Sign, at_ - 1, std::string(1, c));
        }
    }

    void Number() {
        const size_t begin = at_;
        while (at_ < text_.size() && (std::isdigit(static_cast<unsigned char>(text_[at_])) || text_[at_] == '.')) ++at_;
        double number = 0;
        if (!engine::Parse(text_.substr(begin, at_ - begin), number)) Fail("not a number");
        if (at_ < text_.size() && IsNameStart(text_[at_])) {  // a sound's name may begin with a digit
            while (at_ < text_.size() && IsNamePart(text_[at_])) ++at_;
            Add(Token::Kind::Name, begin, std::string(text_.substr(begin, at_ - begin)));
            return;
        }
        Add(Token::Kind::Number, begin, std::string(text_.substr(begin, at_ - begin)));
        tokens_.back().number = number;
    }

    void Quoted() {
        const size_t begin = at_;
        const size_t end = text_.find('"', at_ + 1);
        if (end == std::string_view::npos) Fail("a text without its closing quote");
        std::string text(text_.substr(begin + 1, end - begin - 1));
        Add(Token::Kind::Text, begin, text);
        for (char c : text) line_ += c == '\n';
        at_ = end + 1;
    }

    void Add(Token::Kind kind, size_t begin, std::string text) {
        Token token{kind, std::move(text), 0, line_, false, false, begin};
        token.first = tokens_.empty() || tokens_.back().kind == Token::Kind::LineEnd;
        token.indented = token.first && begin > lineStart_;
        tokens_.push_back(std::move(token));
    }

    bool GoesOn() const {
        const size_t next = text_.find_first_not_of(" \t", at_ + 1);
        if (next != std::string_view::npos && std::string_view("+*/").find(text_[next]) != std::string_view::npos)
            return true;
        if (tokens_.empty() || tokens_.back().kind != Token::Kind::Sign) return false;
        return std::string_view("+-*/,=:").find(tokens_.back().text) != std::string_view::npos;
    }

    void EndLine() {
        if (!tokens_.empty() && tokens_.back().kind != Token::Kind::LineEnd)
            tokens_.push_back({Token::Kind::LineEnd, "the end of the line", 0, line_, false, false, at_});
    }

    [[noreturn]] void Fail(const std::string& what) const { throw SourceError({file_, line_}, what); }

    const std::string& file_;
    std::string_view text_;
    size_t at_ = 0;
    size_t lineStart_ = 0;
    int line_ = 1;
    int depth_ = 0;
    std::vector<Token> tokens_;
};

class Parser {
public:
    Parser(const std::string& file, std::string_view text)
        : file_(file), text_(text), tokens_(Scanner(file, text).Run()) {}

    SourceFile File() {
        SourceFile result;
        while (at_ < tokens_.size()) {
            if (Now().indented) Fail("an indented line outside of a sound");
            if (IsName("sound") && Later(1).kind != Token::Kind::Sign)
                result.sounds.push_back(Sound());
            else
                result.definitions.push_back(Define());
        }
        return result;
    }

private:
    const Token& Later(size_t by) const {
        static const Token end;
        return at_ + by < tokens_.size() ? tokens_[at_ + by] : end;
    }
    const Token& Now() const { return Later(0); }
    bool IsSign(char sign) const { return Now().kind == Token::Kind::Sign && Now().text[0] == sign; }
    bool IsName(std::string_view name) const { return Now().kind == Token::Kind::Name && Now().text == name; }
    bool Take(char sign) {
        if (!IsSign(sign)) return false;
        ++at_;
        return true;
    }
    void Expect(char sign) {
        if (!Take(sign)) Fail(engine::Str("expected '", sign, "' instead of ", Now().text));
    }
    std::string TakeName() {
        if (Now().kind != Token::Kind::Name && Now().kind != Token::Kind::Number)
            Fail("expected a name instead of " + Now().text);
        return tokens_[at_++].text;
    }
    void EndLine() {
        if (at_ < tokens_.size() && Now().kind != Token::Kind::LineEnd) Fail("unexpected " + Now().text);
        ++at_;
    }
    Place Here() const { return {file_, at_ < tokens_.size() ? Now().line : 0}; }
    [[noreturn]] void Fail(const std::string& what) const { throw SourceError(Here(), what); }
    std::string SourceSince(size_t begin) const {
        const size_t end = at_ < tokens_.size() ? Now().begin : text_.size();
        return std::string(text_.substr(begin, end - begin));
    }

    SoundSource Sound() {
        SoundSource sound;
        const size_t begin = Now().begin;
        sound.place = Here();
        ++at_;
        sound.name = TakeName();
        if (Take('[')) {
            if (Now().kind != Token::Kind::Number) Fail("expected the number of variants instead of " + Now().text);
            sound.variants = static_cast<int>(tokens_[at_++].number);
            Expect(']');
        }
        EndLine();
        while (at_ < tokens_.size() && Now().indented) Line(sound);
        sound.source = SourceSince(begin);
        return sound;
    }

    void Line(SoundSource& sound) {
        const bool isSetting = Later(1).kind != Token::Kind::Sign || Later(1).text == "-";
        if (isSetting && IsName("stereo")) {
            sound.stereo = true;
            ++at_;
        } else if (isSetting && (IsName("level") || IsName("length") || IsName("loop"))) {
            const std::string name = TakeName();
            (name == "level" ? sound.level : name == "length" ? sound.length : sound.loop) = Sum();
        } else if (IsDefinition()) {
            sound.lines.push_back({SoundLine::Kind::Define, Define(), nullptr, nullptr});
            return;
        } else {
            SoundLine line;
            line.kind = IsName("all") ? SoundLine::Kind::Finish : SoundLine::Kind::Layer;
            line.time = Sum();
            Expect(':');
            line.signal = Sum();
            sound.lines.push_back(line);
        }
        EndLine();
    }

    bool IsDefinition() const {
        for (size_t i = at_; i < tokens_.size() && tokens_[i].kind != Token::Kind::LineEnd; ++i)
            if (tokens_[i].kind == Token::Kind::Sign && tokens_[i].text == "=") return true;
        return false;
    }

    DefinitionPtr Define() {
        auto result = std::make_shared<Definition>();
        const size_t begin = Now().begin;
        result->name = TakeName();
        if (Take('(')) {
            result->isFunction = true;
            while (!IsSign(')')) {
                Parameter parameter{TakeName(), nullptr};
                if (Take('=')) parameter.byDefault = Sum();
                result->parameters.push_back(parameter);
                if (!Take(',')) break;
            }
            Expect(')');
        }
        Expect('=');
        result->body = Sum();
        EndLine();
        result->source = SourceSince(begin);
        return result;
    }

    ExpressionPtr Operation(const Place& place, std::string sign, ExpressionPtr a, ExpressionPtr b) {
        auto result = std::make_shared<Expression>();
        result->kind = Expression::Kind::Operation;
        result->place = place;
        result->text = std::move(sign);
        result->arguments = {{nullptr, std::move(a)}, {nullptr, std::move(b)}};
        return result;
    }

    ExpressionPtr Sum() {
        ExpressionPtr result = Product();
        while (IsSign('+') || IsSign('-')) {
            const Place place = Here();
            std::string sign = tokens_[at_++].text;
            result = Operation(place, std::move(sign), result, Product());
        }
        return result;
    }

    ExpressionPtr Product() {
        ExpressionPtr result = Unary();
        while (IsSign('*') || IsSign('/')) {
            const Place place = Here();
            std::string sign = tokens_[at_++].text;
            result = Operation(place, std::move(sign), result, Unary());
        }
        return result;
    }

    ExpressionPtr Unary() {
        const Place place = Here();
        if (!Take('-')) return Single();
        auto zero = std::make_shared<Expression>();
        zero->place = place;
        return Operation(place, "-", zero, Unary());
    }

    ExpressionPtr Single() {
        auto result = std::make_shared<Expression>();
        result->place = Here();
        const Token token = Now();
        if (Take('(')) {
            ExpressionPtr inner = Sum();
            Expect(')');
            return inner;
        }
        if (Take('[')) {
            result->kind = Expression::Kind::List;
            result->arguments = Arguments(']');
            return result;
        }
        ++at_;
        if (token.kind == Token::Kind::Number) {
            result->number = token.number;
        } else if (token.kind == Token::Kind::Text) {
            result->kind = Expression::Kind::Text;
            result->text = token.text;
            while (Now().kind == Token::Kind::Text) result->text += " " + tokens_[at_++].text;
        } else if (token.kind == Token::Kind::Name) {
            result->text = token.text;
            if (Take('(')) {
                result->kind = Expression::Kind::Call;
                result->arguments = Arguments(')');
            } else if (const double pitch = NotePitch(token.text); pitch > 0) {
                result->number = pitch;
            } else {
                result->kind = Expression::Kind::Name;
            }
        } else {
            --at_;
            Fail("unexpected " + token.text);
        }
        return result;
    }

    std::vector<Argument> Arguments(char end) {
        std::vector<Argument> result;
        while (!IsSign(end)) {
            Argument argument{nullptr, Sum()};
            if (Take(':')) argument = {argument.value, Sum()};
            result.push_back(argument);
            if (!Take(',')) break;
        }
        Expect(end);
        return result;
    }

    const std::string& file_;
    std::string_view text_;
    std::vector<Token> tokens_;
    size_t at_ = 0;
};

}  // namespace

SourceFile ParseSounds(const std::string& fileName, std::string_view text) {
    return Parser(fileName, text).File();
}

double NotePitch(std::string_view text) {
    static constexpr int kSteps[] = {9, 11, 0, 2, 4, 5, 7};  // a b c d e f g, in half tones above c
    if (text.size() < 2 || text[0] < 'a' || text[0] > 'g') return 0;
    int step = kSteps[text[0] - 'a'];
    text.remove_prefix(1);
    if (text[0] == '#' || text[0] == 'b') {
        step += text[0] == '#' ? 1 : -1;
        text.remove_prefix(1);
    }
    if (text.size() != 1 || text[0] < '0' || text[0] > '9') return 0;
    const int octave = text[0] - '0';
    return 440.0 * std::exp2((step - 9 + (octave - 4) * 12) / 12.0);
}

}  // namespace sounds
