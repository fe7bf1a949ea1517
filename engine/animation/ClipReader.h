#pragma once
// Turns the XML of a clip into its tracks; see Clip.h for how it is written.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/Clip.h"

namespace engine {

struct XmlElement;

class ClipReader {
public:
    explicit ClipReader(std::string_view file) : file_(file) {}
    std::shared_ptr<Clip> Read(const XmlElement& element, std::string_view name);

private:
    void ReadObject(const XmlElement& element, const std::string& parent);
    void ReadChildren(const XmlElement& element, const std::string& path);
    void ReadComponent(const XmlElement& element, const std::string& path);
    void ReadEvent(const XmlElement& element);
    void ReadRows(const XmlElement& element, const std::string& path, Track::Target target);
    void AddTrack(Track track, std::string_view name, std::string_view keys);
    bool ReadKeys(Track& track, std::string_view text);
    bool ReadKey(std::string_view text, std::vector<float>& numbers, Easing& easing) const;
    bool Fail(std::string_view problem) const;

    std::string file_;
    std::shared_ptr<Clip> clip_;
    int line_ = 0;  // of the element being read
};

}  // namespace engine
