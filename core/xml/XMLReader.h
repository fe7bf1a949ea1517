#pragma once
// A simple XML reader that goes from tag to tag, once: closing tags are not compared with opening ones, entities stay
// as written, and a text that ends too early gives what was read so far. For documents that ought to be well formed
// there is engine/base/Xml.h.
#include <memory>
#include <string_view>

#include "core/xml/XMLNode.h"

namespace Vosk::XML {

class XMLReader {
public:
    // Returns a node that has the top-level elements as its children. Throws on an attribute given twice, an empty tag,
    // a closing tag too many, a text that ends after a CDATA section, and more than a thousand levels.
    std::unique_ptr<XMLNode> read(std::string_view xml) const;
};

}  // namespace Vosk::XML
