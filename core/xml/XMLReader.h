#pragma once
// Reads XML as it comes, in one pass from tag to tag: closing tags are not compared with opening ones, entities stay as
// written, and a text that ends too early gives what was read so far. For documents that ought to be well formed there
// is engine/base/Xml.h.
#include <memory>
#include <string_view>

#include "core/xml/XMLNode.h"

namespace Vosk::XML {

class XMLReader {
public:
    // The elements are children of the node that it gives. Throws on an attribute given twice, an empty tag, a closing
    // tag too many, an end behind a CDATA section, and more than a thousand levels.
    std::unique_ptr<XMLNode> read(std::string_view xml) const;
};

}  // namespace Vosk::XML
