#include "app/settings/SettingsAsset.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/scene/Content.h"
#include "engine/storage/Files.h"

using namespace engine;

SettingsAsset::SettingsAsset(std::string_view name)
    : path_(Str("settings/", name)), exists_(Files::IsFile(Content::FileOf(path_)) && Content::Read(path_, root_)) {}

void SettingsAsset::ReadSwitches(std::initializer_list<std::pair<std::string_view, bool*>> switches) const {
    for (const XmlElement& setting : root_.children) {
        auto known = std::ranges::find(switches, setting.name, &std::pair<std::string_view, bool*>::first);
        bool unknown;
        if (known != switches.end() ? !Parse(setting.text, *known->second) : Parse(setting.text, unknown))
            Content::Report(path_ + ".xml", setting.line,
                            Str("'", setting.name, "' is no switch, or has no such value"));
    }
}

std::vector<std::string> SettingsAsset::List(std::string_view name) const {
    const XmlElement* setting = root_.Child(name);
    return setting ? ListOf(*setting) : std::vector<std::string>();
}

std::vector<std::string> SettingsAsset::ListOf(const XmlElement& element) {
    std::vector<std::string> items;
    for (const std::string& part : Split(element.text, ','))
        if (!Trim(part).empty()) items.emplace_back(Trim(part));
    return items;
}
