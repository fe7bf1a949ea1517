#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "tools/sounds/Expression.h"

namespace sounds {

// One indented line below `sound NAME`.
struct SoundLine {
    enum class Kind { Define, Layer, Finish };
    Kind kind = Kind::Layer;
    DefinitionPtr definition;  // Define
    ExpressionPtr time;        // Layer: when it begins
    ExpressionPtr signal;      // Layer, Finish
};

struct SoundSource {
    std::string name;
    Place place;
    int variants = 0;  // above 0: that many sounds, their numbers appended to the name
    bool stereo = false;
    ExpressionPtr level;   // dB above the loudness that all sounds share
    ExpressionPtr length;  // cut off there
    ExpressionPtr loop;    // repeats after so many seconds, and what rings on is heard at its beginning
    std::vector<SoundLine> lines;
    std::string source;  // as written
};

struct SourceFile {
    std::vector<DefinitionPtr> definitions;
    std::vector<SoundSource> sounds;
};

SourceFile ParseSounds(const std::string& fileName, std::string_view text);  // throws SourceError

// "a4" is 440: a note's pitch in hertz, or 0 when the text is no note.
double NotePitch(std::string_view text);

}  // namespace sounds
