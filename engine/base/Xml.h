#pragma once
// Reads XML documents: scenes, translations, property lists.
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

struct XmlElement {
    std::string name;
    std::vector<std::pair<std::string, std::string>> attributes;  // as written, each name once
    std::vector<XmlElement> children;
    std::string text;   // its own text and CDATA, joined; spaces between child elements don't count
    std::string cdata;  // the CDATA alone
    int line = 0;

    const std::string* Attribute(std::string_view name) const;  // or nullptr
    const XmlElement* Child(std::string_view name) const;       // the first of that name, or nullptr
};

// Reads a document into its root element. At most 100 levels and 16 MB; entities that a document defines are never
// resolved. When it fails, the root is left alone, and the error tells line and reason.
bool ParseXml(std::string_view text, XmlElement& root, std::string* error = nullptr);

// The number that an XPath 1.0 expression gives on an empty document: "2 * 3 > 5" is 1, and an unknown word is NaN.
// False when the expression is malformed.
bool EvaluateXPath(const std::string& expression, double& value, std::string* error = nullptr);

}  // namespace engine
