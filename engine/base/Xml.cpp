#include "engine/base/Xml.h"

#include <algorithm>
#include <pugixml.hpp>

#include "engine/base/Text.h"

namespace engine {

constexpr size_t kMostBytes = 16 << 20;
constexpr int kMostLevels = 100;

const std::string* XmlElement::Attribute(std::string_view wanted) const {
    for (const auto& [attribute, value] : attributes)
        if (attribute == wanted) return &value;
    return nullptr;
}

const XmlElement* XmlElement::Child(std::string_view wanted) const {
    for (const XmlElement& child : children)
        if (child.name == wanted) return &child;
    return nullptr;
}

namespace {

// Copies the library's tree into ours, and notes the first thing that is wrong with it.
class XmlCopier {
public:
    explicit XmlCopier(std::string_view source) : source_(source) {}

    std::string error;

    void Copy(const pugi::xml_node& node, XmlElement& element, int level = 1) {
        element.name = node.name();
        element.line = LineAt(node.offset_debug());
        if (level > kMostLevels) return Refuse(element, "too many levels");
        for (const pugi::xml_attribute& attribute : node.attributes()) {
            if (element.Attribute(attribute.name()))
                return Refuse(element, Str("attribute '", attribute.name(), "' stands twice in <", element.name, ">"));
            element.attributes.emplace_back(attribute.name(), attribute.value());
        }
        for (const pugi::xml_node& child : node.children()) {
            if (child.type() == pugi::node_element)
                Copy(child, element.children.emplace_back(), level + 1);
            else
                element.text += child.value();
            if (child.type() == pugi::node_cdata) element.cdata += child.value();
            if (!error.empty()) return;
        }
    }

    int LineAt(ptrdiff_t offset) {  // call it with growing offsets only
        size_t end = std::min(static_cast<size_t>(offset), source_.size());
        for (; counted_ < end; ++counted_) line_ += source_[counted_] == '\n';
        return line_;
    }

private:
    void Refuse(const XmlElement& element, std::string_view reason) {
        error = Str("line ", element.line, ": ", reason);
    }

    std::string_view source_;
    size_t counted_ = 0;
    int line_ = 1;
};

}  // namespace

bool ParseXml(std::string_view text, XmlElement& root, std::string* error) {
    auto fail = [&](std::string reason) {
        if (error) *error = std::move(reason);
        return false;
    };
    if (text.size() > kMostBytes) return fail("line 1: the document is too long");
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);

    XmlCopier copier(text);
    pugi::xml_document document;
    constexpr unsigned flags = pugi::parse_default | pugi::parse_ws_pcdata_single;
    pugi::xml_parse_result result = document.load_buffer(text.data(), text.size(), flags, pugi::encoding_utf8);
    if (!result) return fail(Str("line ", copier.LineAt(result.offset), ": ", result.description()));
    pugi::xml_node first = document.document_element();
    if (pugi::xml_node second = first.next_sibling())
        return fail(Str("line ", copier.LineAt(second.offset_debug()), ": more than one root element"));

    XmlElement copied;
    copier.Copy(first, copied);
    if (!copier.error.empty()) return fail(copier.error);
    root = std::move(copied);
    return true;
}

bool EvaluateXPath(const std::string& expression, double& value, std::string* error) {
    pugi::xml_document document;
    document.append_child("empty");
    try {
        value = pugi::xpath_query(expression.c_str()).evaluate_number(document);
        return true;
    } catch (const pugi::xpath_exception& refused) {
        if (error) *error = refused.what();
        return false;
    }
}

}  // namespace engine
