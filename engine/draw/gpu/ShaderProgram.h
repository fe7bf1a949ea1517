#pragma once
// One compiled form of a shader.
#include <string>
#include <vector>

#include "engine/draw/Shader.h"

namespace engine {

class Shader::Program {
public:
    struct Uniform {
        int location;
        PropertyName name;
        enum Kind { Float, Vector2, Vector3, Vector4, Texture, CubeTexture, Tiling } kind;
        int unit;  // of a texture
        const PropertyValue* initial;
    };

    Program(const Shader& shader, const std::string& source, unsigned features, int level);
    ~Program();

    unsigned id = 0;  // 0: it didn't compile, and the log says why
    std::vector<Uniform> uniforms;
    int world = -1, maskFromWorld = -1, maskUv = -1, maskBorder = -1, maskBorderUv = -1;
};

}  // namespace engine
