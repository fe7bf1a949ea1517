#pragma once
// The tags that style a part of a text: <b>, <i>, <size=40>, <color=#RRGGBB>, <color=#RRGGBBAA> or <color=green>, each
// closed by its name after a slash. Anything else in angle brackets is plain text.
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

// Makes a text that we didn't write, such as a player's name, safe inside a text with tags: it is shown as it is, and
// its writing direction doesn't affect the text around it. Only for display: it adds invisible characters.
std::string NeutraliseTags(std::string_view foreign);

// A part of the text with the same look.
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
