#include "engine/animation/ClipReader.h"

#include <algorithm>
#include <map>

#include "engine/base/Math.h"
#include "engine/base/Xml.h"
#include "engine/scene/Content.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "engine/storage/Files.h"

namespace engine {

template <>
struct EnumNames<Track::Target> {  // what an object has itself
    using Target = Track::Target;
    static constexpr EnumName<Target> names[] = {{"position", Target::Position},
                                                 {"rotation", Target::Rotation},
                                                 {"scale", Target::Scale},
                                                 {"active", Target::Active}};
};

static std::string_view NextWord(std::string_view& text) {
    text = Trim(text);
    std::string_view word = text.substr(0, text.find_first_of(" ,\t\n"));
    text.remove_prefix(std::min(word.size() + 1, text.size()));
    return word;
}

bool ClipReader::Fail(std::string_view problem) const {
    return Content::Report(file_, line_, problem);
}

std::shared_ptr<Clip> ClipReader::Read(const XmlElement& element, std::string_view name) {
    clip_ = std::make_shared<Clip>();
    clip_->name_ = name;
    clip_->file_ = file_;
    clip_->line_ = line_ = element.line;
    for (const auto& [attribute, value] : element.attributes) {
        bool good = attribute == "name" || (attribute == "length" && Parse(value, clip_->length_)) ||
                    (attribute == "wrap" && ParseEnum(value, clip_->wrap_));
        if (!good) Fail(Str("a clip has no ", attribute, " '", value, "'"));
    }
    ReadChildren(element, "");
    for (const Track& track : clip_->tracks_) clip_->lastKey_ = std::max(clip_->lastKey_, track.times->back());
    float last = clip_->events_.empty() ? 0 : clip_->events_.back().time;
    if (clip_->length_ <= 0) clip_->length_ = std::max(clip_->lastKey_, last);
    return clip_;
}

void ClipReader::ReadObject(const XmlElement& element, const std::string& parent) {
    const std::string* own = element.Attribute("name");
    if (!own || own->empty()) {
        Fail("an object without a name");
        return;
    }
    std::string path = *own == "." ? parent : parent.empty() ? *own : Str(parent, "/", *own);
    for (const auto& [name, value] : element.attributes) {
        Track track{.object = path};
        if (name == "name") continue;
        if (!ParseEnum(name.substr(0, name.find('.')), track.target)) track.type = TypeInfo::Find("RectTransform");
        if (track.target == Track::Target::Field && !track.type)
            Fail(Str("an object has no '", name, "'"));
        else
            AddTrack(std::move(track), name, value);
    }
    ReadChildren(element, path);
}

void ClipReader::ReadChildren(const XmlElement& element, const std::string& path) {
    for (const XmlElement& child : element.children) {
        line_ = child.line;
        if (child.name == "object")
            ReadObject(child, path);
        else if (child.name == "event")
            ReadEvent(child);
        else if (child.name == "turns")
            ReadRows(child, path, Track::Target::Rotation);
        else if (child.name == "moves")
            ReadRows(child, path, Track::Target::Position);
        else
            ReadComponent(child, path);
    }
}

void ClipReader::ReadComponent(const XmlElement& element, const std::string& path) {
    const TypeInfo* type = TypeInfo::Find(element.name);
    if (!type) {
        Fail(Str("no component is called ", element.name));
        return;
    }
    for (const auto& [name, value] : element.attributes) {
        Track track{.object = path, .type = type};
        if (name == "enabled") track.target = Track::Target::Enabled;
        AddTrack(std::move(track), name, value);
    }
}

void ClipReader::ReadEvent(const XmlElement& element) {
    ClipEvent event;
    for (const auto& [name, value] : element.attributes) {
        if (name == "call")
            event.method = value;
        else if (name == "argument")
            event.argument = value;
        else if (name != "at" || !Parse(value, event.time))
            Fail(Str("an event has no ", name, " '", value, "'"));
    }
    if (event.method.empty())
        Fail("an event that calls nothing");
    else
        clip_->AddEvent(std::move(event));
}

void ClipReader::AddTrack(Track track, std::string_view name, std::string_view keys) {
    size_t dot = name.find('.');
    std::string_view part = dot == name.npos ? "" : name.substr(dot + 1);
    if (!part.empty()) {
        size_t place = std::string_view("xyzwrgba").find(part);
        if (place == part.npos || part.size() > 1) {
            Fail(Str("no number is called '", name, "'"));
            return;
        }
        track.part = static_cast<int>(place % 4);
    }
    if (track.target == Track::Target::Field && !(track.field = track.type->FindField(name.substr(0, dot)))) {
        Fail(Str(track.type->Name(), " has no field '", name.substr(0, dot), "'"));
        return;
    }
    if (!ReadKeys(track, keys)) return;
    if (track.target == Track::Target::Rotation && (track.part < 0 ? track.width != 3 : track.part > 2))
        Fail("a rotation has three angles");
    else if (track.part >= 0 && track.width != 1)
        Fail("a part of a value is one number");
    else
        clip_->tracks_.push_back(std::move(track));
}

bool ClipReader::ReadKey(std::string_view text, std::vector<float>& numbers, Easing& easing) const {
    for (text = Trim(text); !text.empty();) {
        const std::string word = Content::Expand(NextWord(text));
        float number;
        bool truth;
        if (Color color; word.starts_with('#') && ParseColor(word, color)) {
            numbers = {color.r, color.g, color.b, color.a};
        } else if (Parse(word, number)) {
            numbers.push_back(number);
        } else if (Parse(word, truth)) {
            numbers.push_back(truth);
            easing = Easing::Step;
        } else if (!ParseEnum(word, easing)) {
            return Fail(Str("'", word, "' is neither a number nor an easing"));
        }
    }
    return true;
}

bool ClipReader::ReadKeys(Track& track, std::string_view text) {
    auto times = std::make_shared<std::vector<float>>();
    track.width = 0;
    for (const std::string& key : Split(text, ';')) {
        std::string_view rest = key;
        float time = 0;
        if (size_t colon = rest.find(':'); colon != rest.npos) {
            if (!Parse(rest.substr(0, colon), time)) return Fail(Str("'", rest.substr(0, colon), "' is no time"));
            rest.remove_prefix(colon + 1);
        }
        std::vector<float> numbers;
        bool isSwitch = track.target == Track::Target::Active || track.target == Track::Target::Enabled;
        Easing easing = isSwitch ? Easing::Step : Easing::Smooth;
        if (!ReadKey(rest, numbers, easing)) return false;
        if (!times->empty() && time < times->back()) return Fail("keys out of order");
        int width = static_cast<int>(numbers.size());
        if (width < 1 || width > 4 || (track.width && width != track.width))
            return Fail("a key with the wrong count of numbers");
        track.width = width;
        times->push_back(time);
        track.values.insert(track.values.end(), numbers.begin(), numbers.end());
        track.easings.push_back(easing);
    }
    track.times = std::move(times);
    return true;
}

void ClipReader::ReadRows(const XmlElement& element, const std::string& path, Track::Target target) {
    const std::string* objects = element.Attribute("objects");
    std::vector<Track> tracks;
    for (std::string_view names = objects ? std::string_view(*objects) : ""; !Trim(names).empty();) {
        std::string_view name = NextWord(names);
        tracks.push_back({.object = path.empty() ? std::string(name) : Str(path, "/", name), .target = target});
        tracks.back().turns = target == Track::Target::Rotation;
        tracks.back().width = tracks.back().turns ? 4 : 3;
    }
    auto times = std::make_shared<std::vector<float>>();
    for (const std::string& row : Split(element.text, '\n')) {
        std::string_view rest = row;
        if (Trim(rest).empty()) continue;
        float time;
        size_t colon = rest.find(':');
        if (colon == rest.npos || !Parse(rest.substr(0, colon), time) || (!times->empty() && time <= times->back())) {
            Fail("a row begins with its time, later than the one before");
            return;
        }
        times->push_back(time);
        rest.remove_prefix(colon + 1);
        for (Track& track : tracks) {
            float n[3] = {};
            for (float& number : n)
                if (!Parse(NextWord(rest), number)) {
                    Fail(Str("the row of ", time, " has no three numbers for ", track.object));
                    return;
                }
            Quaternion turn = Quaternion::Euler(n[0], n[1], n[2]);
            if (track.turns)
                track.values.insert(track.values.end(), {turn.x, turn.y, turn.z, turn.w});
            else
                track.values.insert(track.values.end(), n, n + 3);
        }
        if (!Trim(rest).empty()) Fail(Str("the row of ", time, " has more numbers than objects"));
    }
    if (times->empty())
        Fail("no rows");
    else
        for (Track& track : tracks) {
            track.times = times;
            clip_->tracks_.push_back(std::move(track));
        }
}

// --- Files

static bool IsFile(std::string_view name) {
    return Files::IsFile(Content::FileOf(Str("animations/", name)));
}

// A clip from a file with several clips, or nullptr.
static std::shared_ptr<Clip> FindInFile(std::string_view name) {
    size_t slash = name.rfind('/');
    if (slash == name.npos || !IsFile(name.substr(0, slash))) return nullptr;
    for (const auto& clip : Clip::FindAll(name.substr(0, slash)))
        if (clip->Name() == name.substr(slash + 1)) return clip;
    return nullptr;
}

bool Clip::Exists(std::string_view name) {
    return IsFile(name) || FindInFile(name);
}

std::shared_ptr<Clip> Clip::Find(std::string_view name) {
    if (auto clip = IsFile(name) ? nullptr : FindInFile(name)) return clip;
    auto clips = FindAll(name);
    return clips.empty() ? nullptr : clips.front();
}

std::vector<std::shared_ptr<Clip>> Clip::FindAll(std::string_view file) {
    if (auto clip = IsFile(file) ? nullptr : FindInFile(file)) return {clip};
    static PerRun<std::map<std::string, std::vector<std::shared_ptr<Clip>>, std::less<>>> known;
    auto [entry, isNew] = known->try_emplace(std::string(file));
    XmlElement root;
    std::string path = Str("animations/", file);
    if (!isNew || !Content::Read(path, root)) return entry->second;
    path += ".xml";
    auto read = [&](const XmlElement& element, std::string_view name) {
        entry->second.push_back(ClipReader(path).Read(element, name));
    };
    const std::string* name = root.Attribute("name");
    if (root.name == "clip")
        read(root, name ? std::string_view(*name) : file.substr(file.rfind('/') + 1));
    else if (root.name != "clips")
        Content::Report(path, root.line, "neither a clip nor clips");
    else
        for (const XmlElement& child : root.children) {
            const std::string* own = child.Attribute("name");
            if (child.name == "clip" && own)
                read(child, *own);
            else
                Content::Report(path, child.line, "not a clip with a name");
        }
    return entry->second;
}

}  // namespace engine
