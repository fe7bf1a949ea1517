#pragma once
// Where the game's own files lie. An installed game has them in share/quibbleton beside its bin folder; one that runs
// from its build folder reads them from the source tree and the build.
#include <string>

namespace engine {

class Installation {
public:
    static const std::string& AuthoredContent();  // written by hand: scenes, templates, shaders
    static const std::string& MadeContent();      // made by the build: pictures, sounds, models, motions, configuration
    static const std::string& Fonts();
};

}  // namespace engine
