#pragma once
// Tags that style a part of a text:
//     RichTextTag::AddRichTextTags("12", {RichTextTag::Bold(), RichTextTag::Size(40)})
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

class RichTextTag {
public:
    static RichTextTag Bold() { return {"b", ""}; }
    static RichTextTag Italic() { return {"i", ""}; }
    static RichTextTag Size(int size);
    static RichTextTag Color(const engine::Color& color);

    static std::string colorToHex(const engine::Color& color, bool withAlpha = false);  // "FF0000" is red
    static std::string AddRichTextTags(std::string_view text, const std::vector<RichTextTag>& tags);

private:
    RichTextTag(std::string_view name, std::string value) : name_(name), value_(std::move(value)) {}

    std::string_view name_;
    std::string value_;
};
