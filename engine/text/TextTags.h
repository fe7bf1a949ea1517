#pragma once
// The tags that style a part of a text: <b>, <i>, <size=40>, <color=#RRGGBB>, <color=#RRGGBBAA> or <color=green>, each
// closed by its name after a slash. Anything else in angle brackets is plain text.
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

// Text that we didn't write, such as a player's name, made safe to stand inside a text with tags: it shows as it is,
// and its direction changes nothing around it. For showing only: marks that nobody sees are added.
std::string NeutraliseTags(std::string_view foreign);

// A stretch of the text that looks the same.
struct TextSpan {
    int end = 0;  // bytes of TaggedText::text
    bool bold = false, italic = false;
    float size = 0;  // 0 for the text's own size
    bool colored = false;
    Color color;
};

struct TaggedText {
    std::string text;  // without the tags
    std::vector<TextSpan> spans;
};
TaggedText ReadTags(std::string_view text);

}  // namespace engine
