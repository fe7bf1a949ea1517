#include "engine/text/TextTags.h"

#include <algorithm>

#include "engine/base/Text.h"

namespace engine {

// Inserted after each "<" of a foreign text, so that it begins no tag. It is never drawn and has no width.
constexpr std::string_view kWordJoiner = "\u2060";
// Text between these two characters doesn't affect the writing direction around it.
constexpr std::string_view kIsolate = "\u2068", kIsolateEnd = "\u2069";

static bool ParseColor(std::string_view text, Color& color) {
    constexpr std::pair<std::string_view, uint32_t> names[] = {
        {"black", 0x000000}, {"white", 0xFFFFFF}, {"red", 0xFF0000},    {"green", 0x008000},
        {"blue", 0x0000FF},  {"grey", 0x808080},  {"yellow", 0xFFFF00}, {"orange", 0xFFA500}};
    auto bytes = [&](uint32_t rgb, float alpha) {
        color = {(rgb >> 16 & 0xFF) / 255.0f, (rgb >> 8 & 0xFF) / 255.0f, (rgb & 0xFF) / 255.0f, alpha};
        return true;
    };
    for (const auto& [name, rgb] : names)
        if (SameIgnoringCase(name, text)) return bytes(rgb, 1);
    if (text.empty() || text[0] != '#' || (text.size() != 7 && text.size() != 9)) return false;
    uint32_t value = 0;
    for (char c : Lower(text.substr(1))) {
        size_t digit = std::string_view("0123456789abcdef").find(c);
        if (digit == std::string_view::npos) return false;
        value = value << 4 | static_cast<uint32_t>(digit);
    }
    return text.size() == 7 ? bytes(value, 1) : bytes(value >> 8, (value & 0xFF) / 255.0f);
}

namespace {

// A tag that isn't closed yet.
struct OpenTag {
    char kind = 0;  // the first letter of its name
    float size = 0;
    Color color;
};

struct Tag : OpenTag {
    bool closes = false;
};

}  // namespace

// Reads what stands between "<" and ">".
static bool ParseTag(std::string_view inner, Tag& tag) {
    if (!inner.empty() && inner[0] == '/') {
        tag.closes = true;
        inner.remove_prefix(1);
    }
    size_t equals = tag.closes ? inner.npos : inner.find('=');
    std::string name = Lower(inner.substr(0, equals));
    std::string_view value = equals == inner.npos ? "" : inner.substr(equals + 1);
    if (name != "b" && name != "i" && name != "size" && name != "color") return false;
    tag.kind = name[0];
    if (tag.closes) return true;
    if (name == "size") return Parse(value, tag.size) && tag.size > 0;
    if (name == "color") return ParseColor(value, tag.color);
    return equals == inner.npos;
}

static TextSpan SpanOf(const std::vector<OpenTag>& open) {
    TextSpan span;
    for (const OpenTag& tag : open) {
        if (tag.kind == 'b') span.bold = true;
        if (tag.kind == 'i') span.italic = true;
        if (tag.kind == 's') span.size = tag.size;
        if (tag.kind == 'c') span.colored = true, span.color = tag.color;
    }
    return span;
}

TaggedText ReadTags(std::string_view text) {
    TaggedText result;
    std::vector<OpenTag> open;
    auto endSpan = [&] {
        int end = static_cast<int>(result.text.size());
        if (end == (result.spans.empty() ? 0 : result.spans.back().end)) return;
        result.spans.push_back(SpanOf(open));
        result.spans.back().end = end;
    };
    while (!text.empty()) {
        size_t start = std::min(text.find('<'), text.size());
        result.text += text.substr(0, start);
        text.remove_prefix(start);
        if (text.empty()) break;
        size_t end = text.find('>');
        Tag tag;
        if (end == text.npos || !ParseTag(text.substr(1, end - 1), tag)) {
            result.text += '<';
            text.remove_prefix(1);
            continue;
        }
        text.remove_prefix(end + 1);
        endSpan();
        if (!tag.closes) {
            open.push_back(tag);
            continue;
        }
        auto innermost = std::find_if(open.rbegin(), open.rend(), [&](const OpenTag& o) { return o.kind == tag.kind; });
        if (innermost != open.rend()) open.erase(std::next(innermost).base());
    }
    endSpan();
    return result;
}

std::string NeutraliseTags(std::string_view foreign) {
    return Str(kIsolate, Replace(std::string(foreign), "<", Str("<", kWordJoiner)), kIsolateEnd);
}

}  // namespace engine
