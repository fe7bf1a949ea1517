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
    ExpressionPtr time;        // Layer: when it starts
    ExpressionPtr signal;      // Layer, Finish
};

struct SoundSource {
    std::string name;
    Place place;
    int variants = 0;  // number of sounds to make, with numbers from 0 added to the name; 0: one, without a number
    bool stereo = false;
    ExpressionPtr level;   // dB above the loudness that all sounds share
    ExpressionPtr length;  // where the sound is cut off
    ExpressionPtr loop;    // seconds after which the sound repeats; its rest is mixed into the beginning
    std::vector<SoundLine> lines;
    std::string source;  // as written in the file
};

struct SourceFile {
    std::vector<DefinitionPtr> definitions;
    std::vector<SoundSource> sounds;
};

SourceFile ParseSounds(const std::string& fileName, std::string_view text);  // throws SourceError

// A note's pitch in hertz ("a4" is 440), or 0 if the text is no note.
double NotePitch(std::string_view text);

}  // namespace sounds
