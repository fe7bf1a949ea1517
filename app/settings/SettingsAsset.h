#pragma once
// A file of content/settings. It belongs to the build, unlike the configuration, which a server may replace.
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Xml.h"
#include "engine/scene/PerRun.h"

// Settings are the root's child elements, with their values as text.
class SettingsAsset {
public:
    explicit SettingsAsset(std::string_view name);
    explicit operator bool() const { return exists_; }
    const engine::XmlElement& Root() const { return root_; }

    // Sets the switches that the file names; the others stay as they are. Wrong values and unknown switches are
    // reported.
    void ReadSwitches(std::initializer_list<std::pair<std::string_view, bool*>> switches) const;
    std::vector<std::string> List(std::string_view name) const;
    static std::vector<std::string> ListOf(const engine::XmlElement& element);  // its parts between commas

private:
    std::string path_;
    engine::XmlElement root_;
    bool exists_;
};
