#include "ui/text/RichTextTag.h"

#include <cstdio>

#include "engine/base/Text.h"

RichTextTag RichTextTag::Size(int size) {
    return {"size", "=" + engine::ToText(size)};
}
RichTextTag RichTextTag::Color(const engine::Color& color) {
    return {"color", "=#" + colorToHex(color)};
}

std::string RichTextTag::colorToHex(const engine::Color& color, bool withAlpha) {
    const uint32_t bytes = color.Bytes();
    char text[sizeof "RRGGBBAA"];
    std::snprintf(text, sizeof text, "%02X%02X%02X%02X", bytes & 255, bytes >> 8 & 255, bytes >> 16 & 255, bytes >> 24);
    return std::string(text, withAlpha ? 8 : 6);
}

std::string RichTextTag::AddRichTextTags(std::string_view text, const std::vector<RichTextTag>& tags) {
    std::string tagged(text);
    for (auto tag = tags.rbegin(); tag != tags.rend(); ++tag)
        tagged = engine::Str('<', tag->name_, tag->value_, '>', tagged, "</", tag->name_, '>');
    return tagged;
}
