#pragma once
// An element of a document that XMLReader read.
#include <limits>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Math.h"

namespace Vosk::XML {

class XMLNode {
public:
    std::string tagName = "NONE";
    XMLNode* parentNode = nullptr;
    std::vector<std::unique_ptr<XMLNode>> children;
    std::map<std::string, std::string, std::less<>> attributes;
    std::string innerText;  // as written; only of elements without children
    std::string cdata;      // of all CDATA sections directly inside

    const XMLNode* operator[](std::string_view name) const;  // the first child of that name, or nullptr

    // `defaultValue` is returned if the attribute is absent. Numbers that don't parse throw.
    bool HasAttribute(std::string_view name) const { return Find(name) != nullptr; }
    std::string GetAttributeAsString(std::string_view name, std::string_view defaultValue = {}) const;
    float GetAttributeAsFloat(std::string_view name,
                              float defaultValue = std::numeric_limits<float>::quiet_NaN()) const;
    int GetAttributeAsInt(std::string_view name, int defaultValue = 0) const;
    bool GetAttributeAsBool(std::string_view name, bool defaultValue = false) const;  // "true" in any case, or "1"
    // Parts between commas; missing ones are 0.
    engine::Vector2 GetAttributeAsVector2(std::string_view name, engine::Vector2 defaultValue = {}) const;
    engine::Vector3 GetAttributeAsVector3(std::string_view name,
                                          engine::Vector3 defaultValue = {}) const;  // only digits; other parts are 0
    engine::Vector4 GetAttributeAsVector4(std::string_view name, engine::Vector4 defaultValue = {}) const;

private:
    const std::string* Find(std::string_view name) const;
};

}  // namespace Vosk::XML
