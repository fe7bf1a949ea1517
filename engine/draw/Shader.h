#pragma once
// A shader: content/shaders/NAME.glsl, with the vertex and the fragment part in one file. common.glsl comes before it.
//
//     #pragma queue Transparent      Background, Geometry (default), AlphaTest, Transparent, Overlay, or a number
//     #pragma blend Alpha            Off (default), Alpha, Add, Multiply
//     #pragma cull Off               Back (default), Front, Off
//     #pragma depth Test             Write (default), Test, Off
//     #pragma fog Off                On (default), Off
//     uniform sampler2D _MainTex;    // = black      the materials' default value; without this: white
//     uniform vec4 _Color;           // = 1 1 1 1    without this: 0
//
// Names that begin with an underscore are properties of its materials. `uniform vec4 _MainTex_ST` receives the
// texture's scale and offset. `#include "Lit"` takes in another shader.
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Properties.h"

namespace engine {

class Shader {
public:
    enum class Blend { Off, Alpha, Add, Multiply };
    enum class Cull { Back, Front, Off };
    enum class Depth { Write, Test, Off };
    struct Property {
        PropertyName name;
        PropertyValue initial;
        bool isCube = false;
    };

    // nullptr, and a line in the log, if there is none.
    static std::shared_ptr<Shader> Find(std::string_view name);
    static bool Exists(std::string_view name) { return Find(name) != nullptr; }
    static const std::shared_ptr<Shader>& Plain();  // a texture times a colour

    const std::string& Name() const { return name_; }
    bool Has(PropertyName property) const { return FindProperty(property); }
    const Property* FindProperty(PropertyName name) const;
    const std::vector<Property>& Properties() const { return properties_; }
    int Queue() const { return queue_; }

    // Values for all materials that don't have their own under that name.
    static PropertyTable& Globals();
    // The quality level. Shaders can leave out details at lower ones: `#if LEVEL > 1`.
    static int Level() { return level_; }
    static void SetLevel(int level) { level_ = level; }

    class Program;
    const Program* Variant(unsigned features) const;  // for the pipeline; nullptr when it doesn't compile
    unsigned Features() const { return features_; }   // the pipeline::Feature flags that it uses
    Blend blend = Blend::Off;
    Cull cull = Cull::Back;
    Depth depth = Depth::Write;

private:
    Shader(std::string_view name, std::string source);
    void ReadLine(std::string_view line);

    std::string name_, source_;
    std::vector<Property> properties_;
    int queue_ = 2000;
    unsigned features_;
    bool hasLevels_;
    mutable std::map<unsigned, std::unique_ptr<Program>> variants_;
    static inline int level_ = 3;
};

}  // namespace engine
