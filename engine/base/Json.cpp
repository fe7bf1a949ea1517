#include "engine/base/Json.h"

#include <rapidjson/error/en.h>
#include <rapidjson/memorystream.h>
#include <rapidjson/reader.h>

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/base/Text.h"

namespace engine {

constexpr size_t kMostBytes = 16 << 20;
constexpr size_t kMostLevels = 100;

Json::Json(float v) : Json(static_cast<double>(v)) {
    if (v != 0) Parse(ToText(v), double_);  // 0 keeps its sign
}
Json::Json(std::string v) : kind_(JsonKind::Text), shared_(std::make_shared<const std::string>(std::move(v))) {}
Json::Json(JsonList v) : kind_(JsonKind::List), shared_(std::make_shared<const JsonList>(std::move(v))) {}
Json::Json(JsonObject v) : kind_(JsonKind::Object), shared_(std::make_shared<const JsonObject>(std::move(v))) {}

bool Json::Bool(bool otherwise) const {
    return kind_ == JsonKind::Bool ? bool_ : otherwise;
}

int64_t Json::Integer(int64_t otherwise) const {
    return kind_ == JsonKind::Integer ? integer_ : otherwise;
}

double Json::Number(double otherwise) const {
    return kind_ == JsonKind::Integer ? static_cast<double>(integer_) : kind_ == JsonKind::Double ? double_ : otherwise;
}

template <class T>
static const T& Held(const void* value) {
    static const T none;
    return value ? *static_cast<const T*>(value) : none;
}

const std::string& Json::Text() const {
    return Held<std::string>(IsText() ? shared_.get() : nullptr);
}
const JsonList& Json::List() const {
    return Held<JsonList>(IsList() ? shared_.get() : nullptr);
}
const JsonObject& Json::Object() const {
    return Held<JsonObject>(IsObject() ? shared_.get() : nullptr);
}

const Json& Json::operator[](std::string_view key) const {
    static const Json none{};
    const Json* member = Object().Find(key);
    return member ? *member : none;
}

bool Json::operator==(const Json& other) const {
    if (kind_ != other.kind_) return false;
    switch (kind_) {
        case JsonKind::Null:
            return true;
        case JsonKind::Text:
            return Text() == other.Text();
        case JsonKind::List:
            return List() == other.List();
        case JsonKind::Object:
            return Object() == other.Object();
        default:
            return Bool() == other.Bool() && Number() == other.Number() && Integer() == other.Integer();
    }
}

namespace {

// Written so that it is read back as the same double, and never as an integer.
void AppendDouble(std::string& text, double v) {
    if (!std::isfinite(v)) {
        text += "null";
        return;
    }
    double size = std::abs(v);
    bool plain = v == 0 || (size >= 1e-5 && size < 1e15);
    char buffer[64];
    auto format = plain ? std::chars_format::fixed : std::chars_format::scientific;
    char* end = std::to_chars(buffer, buffer + sizeof buffer, v, format).ptr;
    text.append(buffer, end);
    if (plain && std::find(buffer, end, '.') == end) text += ".0";
}

void AppendText(std::string& text, std::string_view v) {
    text += '"';
    for (char c : v) {
        switch (c) {
            case '"':
                text += "\\\"";
                break;
            case '\\':
                text += "\\\\";
                break;
            case '\n':
                text += "\\n";
                break;
            case '\r':
                text += "\\r";
                break;
            case '\t':
                text += "\\t";
                break;
            default:
                if (static_cast<unsigned char>(c) >= 0x20) {
                    text += c;
                } else {
                    constexpr char digits[] = "0123456789abcdef";
                    text += {'\\', 'u', '0', '0', digits[c >> 4], digits[c & 15]};
                }
        }
    }
    text += '"';
}

class JsonWriter {
public:
    explicit JsonWriter(bool pretty) : pretty_(pretty) {}

    std::string text;

    void Append(const Json& v) {
        switch (v.Kind()) {
            case JsonKind::Null:
                text += "null";
                break;
            case JsonKind::Bool:
                text += v.Bool() ? "true" : "false";
                break;
            case JsonKind::Integer:
                text += ToText(v.Integer());
                break;
            case JsonKind::Double:
                AppendDouble(text, v.Number());
                break;
            case JsonKind::Text:
                AppendText(text, v.Text());
                break;
            case JsonKind::List:
                AppendAll('[', v.List(), ']', [this](const Json& item) { Append(item); });
                break;
            case JsonKind::Object:
                AppendAll('{', v.Object(), '}', [this](const JsonObject::Entry& member) {
                    AppendText(text, member.first);
                    text += pretty_ ? ": " : ":";
                    Append(member.second);
                });
                break;
        }
    }

private:
    template <class Container, class AppendOne>
    void AppendAll(char open, const Container& all, char close, AppendOne appendOne) {
        text += open;
        ++level_;
        bool first = true;
        for (const auto& one : all) {
            if (!first) text += ',';
            first = false;
            BreakLine();
            appendOne(one);
        }
        --level_;
        if (!first) BreakLine();
        text += close;
    }

    void BreakLine() {
        if (pretty_) text.append(1, '\n').append(level_ * 2, ' ');
    }

    bool pretty_;
    size_t level_ = 0;
};

// Takes the reader's events. Finished values wait on a stack until the list or object around them ends.
class JsonBuilder {
public:
    std::vector<Json> values;
    const char* refusal = "";

    bool Null() { return Push({}); }
    bool Bool(bool v) { return Push(v); }
    bool RawNumber(const char* text, size_t length, bool) {
        const char* end = text + length;
        int64_t whole;
        auto read = std::from_chars(text, end, whole);
        if (read.ptr == end && read.ec == std::errc()) return Push(whole);
        double v;
        return std::from_chars(text, end, v).ec == std::errc() ? Push(v) : Refuse("The number fits no double.");
    }
    // Never called: the reader passes all numbers to RawNumber().
    bool Int(int) { return false; }
    bool Uint(unsigned) { return false; }
    bool Int64(int64_t) { return false; }
    bool Uint64(uint64_t) { return false; }
    bool Double(double) { return false; }
    bool String(const char* text, size_t length, bool) { return Push(std::string_view(text, length)); }
    bool Key(const char* text, size_t length, bool) {
        keys_.emplace_back(text, length);
        return true;
    }
    bool StartArray() { return ++level_ <= kMostLevels || Refuse("Too many levels."); }
    bool StartObject() { return StartArray(); }
    bool EndArray(size_t count) {
        auto first = values.end() - count;
        JsonList list(std::make_move_iterator(first), std::make_move_iterator(values.end()));
        return Finish(count, std::move(list));
    }
    bool EndObject(size_t count) {
        JsonObject object;
        object.reserve(count);
        size_t key = keys_.size() - count, value = values.size() - count;
        for (size_t i = 0; i < count; ++i) object.Set(std::move(keys_[key + i]), std::move(values[value + i]));
        keys_.resize(key);
        return Finish(count, std::move(object));
    }

private:
    bool Refuse(const char* reason) {
        refusal = reason;
        return false;
    }
    bool Push(Json v) {
        values.push_back(std::move(v));
        return true;
    }
    bool Finish(size_t count, Json v) {
        --level_;
        values.resize(values.size() - count);
        return Push(std::move(v));
    }

    std::vector<std::string> keys_;
    size_t level_ = 0;
};

}  // namespace

std::string Json::WriteCompact() const {
    JsonWriter writer(false);
    writer.Append(*this);
    return std::move(writer.text);
}

std::string Json::WritePretty() const {
    JsonWriter writer(true);
    writer.Append(*this);
    return std::move(writer.text);
}

bool ParseJson(std::string_view text, Json& value, std::string* error) {
    auto fail = [&](size_t at, std::string_view reason) {
        if (error) *error = Str("line ", 1 + std::count(text.begin(), text.begin() + at, '\n'), ": ", reason);
        return false;
    };
    if (text.size() > kMostBytes) return fail(0, "The text is too long.");
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);

    JsonBuilder builder;
    rapidjson::Reader reader;
    rapidjson::MemoryStream stream(text.data(), text.size());
    constexpr unsigned flags = rapidjson::kParseIterativeFlag | rapidjson::kParseNumbersAsStringsFlag;
    rapidjson::ParseResult result = reader.Parse<flags>(stream, builder);
    size_t at = std::min(result.Offset(), text.size());
    if (result.Code() == rapidjson::kParseErrorTermination) return fail(at, builder.refusal);
    if (result.IsError()) return fail(at, rapidjson::GetParseError_En(result.Code()));
    if (stream.Tell() < text.size()) return fail(stream.Tell(), "More text after the value.");
    value = std::move(builder.values.back());
    return true;
}

}  // namespace engine
