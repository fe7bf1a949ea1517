#include "promotions/game/delegates/PList.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/base/Xml.h"

Data::PList::PList(std::string_view text) {
    engine::XmlElement root;
    if (std::string error; !text.empty() && !engine::ParseXml(text, root, &error))
        engine::Log::Warning("[PList] " + error);
    if (const engine::XmlElement* dictionary = root.Child("dict")) Read(*dictionary);
}

void Data::PList::Read(const engine::XmlElement& element) {
    Str = element.text;
    engine::Parse(Str, Int);
    engine::Parse(Str, Float);
    Bool = element.name == "true";
    for (const engine::XmlElement& child : element.children) {
        if (child.name != "key")
            List.emplace_back().Read(child);
        else if (Keys.size() == List.size())
            Keys.push_back(child.text);
    }
}

const Data::PList* Data::PList::Find(std::string_view key) const {
    for (size_t i = 0; i < Keys.size() && i < List.size(); ++i)
        if (Keys[i] == key) return &List[i];
    return nullptr;
}
