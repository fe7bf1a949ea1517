#include "ui/text/RichTextTag.h"

#include "core/text/StringUtils.h"
#include "engine/base/Text.h"

RichTextTag RichTextTag::Size(int size) {
    return {"size", "=" + engine::ToText(size)};
}
RichTextTag RichTextTag::Color(const engine::Color& color) {
    return {"color", "=#" + colorToHex(color)};
}

std::string RichTextTag::colorToHex(const engine::Color& color) {
    return Vosk::Core::StringUtils::GetHexColorString(color).substr(1);
}

std::string RichTextTag::AddRichTextTags(std::string_view text, const std::vector<RichTextTag>& tags) {
    std::string tagged(text);
    for (auto tag = tags.rbegin(); tag != tags.rend(); ++tag)
        tagged = engine::Str('<', tag->name_, tag->value_, '>', tagged, "</", tag->name_, '>');
    return tagged;
}
