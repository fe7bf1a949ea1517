#include "core/xml/XMLReader.h"

#include <stdexcept>

#include "engine/base/Text.h"

namespace Vosk::XML {

constexpr std::string_view kCdataStart = "<![CDATA[", kCdataEnd = "]]>", kCommentEnd = "-->";
constexpr int kDeepest = 1000;

static std::string Name(std::string_view text) {
    size_t first = text.find_first_not_of("\r\n ");
    if (first == text.npos) return {};
    return std::string(text.substr(first, text.find_last_not_of("\r\n ") - first + 1));
}

static void ReadAttributes(std::string_view text, XMLNode& node) {
    for (size_t at = 0;;) {
        size_t equals = text.find("=\"", at);
        if (equals == text.npos) return;
        size_t space = text.rfind(' ', equals), end = text.find('"', equals + 2);
        if (space == text.npos || end == text.npos) return;
        std::string name(text.substr(space + 1, equals - space - 1));
        if (!node.attributes.emplace(name, text.substr(equals + 2, end - equals - 2)).second)
            throw std::invalid_argument(engine::Str("<", node.tagName, "> has the attribute '", name, "' twice"));
        at = end;
    }
}

static std::unique_ptr<XMLNode> ReadTag(std::string_view tag) {
    auto node = std::make_unique<XMLNode>();
    size_t space = tag.find(' ');
    node->tagName = Name(tag.substr(0, space));
    if (space != tag.npos) ReadAttributes(tag.substr(space), *node);
    return node;
}

std::unique_ptr<XMLNode> XMLReader::read(std::string_view xml) const {
    auto root = std::make_unique<XMLNode>();
    XMLNode* current = root.get();
    int depth = 0;
    size_t textStart = 0;  // after the last tag or comment
    for (size_t at = 0;;) {
        size_t start = xml.find('<', at);
        if (start == xml.npos) return root;
        if (xml.substr(start).starts_with(kCdataStart)) {
            size_t from = start + kCdataStart.size(), end = xml.find(kCdataEnd, from);
            if (end == xml.npos) return root;
            current->cdata += xml.substr(from, end - from);
            at = end + kCdataEnd.size();
            if (xml.find('>', at) == xml.npos) throw std::invalid_argument("ends behind a CDATA section");
            continue;
        }
        size_t end = xml.find('>', start);
        if (end == xml.npos) return root;
        std::string_view tag = xml.substr(start + 1, end - start - 1);
        if (tag.empty()) throw std::invalid_argument("an empty tag");
        if (tag[0] == '!') {
            end = xml.find(kCommentEnd, start);
            if (end == xml.npos) return root;
        } else if (tag[0] == '/') {
            if (current->children.empty()) current->innerText = xml.substr(textStart, start - textStart);
            current = current->parentNode;
            if (!current) throw std::invalid_argument(engine::Str("<", tag, "> closes nothing"));
            --depth;
        } else if (tag[0] != '?') {
            bool closed = tag.back() == '/';
            if (closed) tag.remove_suffix(1);
            std::unique_ptr<XMLNode>& node = current->children.emplace_back(ReadTag(tag));
            node->parentNode = current;
            if (!closed) current = node.get();
            if (!closed && ++depth > kDeepest) throw std::invalid_argument("too many levels");
        }
        at = textStart = end + 1;
    }
}

}  // namespace Vosk::XML
