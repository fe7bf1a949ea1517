#include "engine/draw/gpu/ShaderProgram.h"

#include <epoxy/gl.h>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/gpu/Pipeline.h"
#include "engine/scene/Content.h"
#include "engine/storage/Files.h"

namespace engine {

namespace {

const std::string& Common() {
    static const std::string text = [] {
        std::string all;
        Files::Read(Content::Folder() + "/shaders/common.glsl", all);
        return all;
    }();
    return text;
}

// 0, and a line in the log, when it doesn't compile.
GLuint Compile(GLenum half, const std::string& name, const std::string& head, const std::string& source) {
    GLuint shader = glCreateShader(half);
    const char* parts[] = {head.c_str(), Common().c_str(), "\n#line 1\n", source.c_str()};
    glShaderSource(shader, 4, parts, nullptr);
    glCompileShader(shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (good) return shader;
    char problems[2000] = "";
    glGetShaderInfoLog(shader, sizeof problems, nullptr, problems);
    Log::Error(Str("shader ", name, ", or common.glsl before it: ", problems));
    glDeleteShader(shader);
    return 0;
}

Shader::Program::Uniform::Kind KindOf(GLenum type) {
    using Uniform = Shader::Program::Uniform;
    switch (type) {
        case GL_FLOAT:
            return Uniform::Float;
        case GL_FLOAT_VEC2:
            return Uniform::Vector2;
        case GL_FLOAT_VEC3:
            return Uniform::Vector3;
        case GL_SAMPLER_2D:
            return Uniform::Texture;
        case GL_SAMPLER_CUBE:
            return Uniform::CubeTexture;
        default:
            return Uniform::Vector4;
    }
}

}  // namespace

Shader::Program::Program(const Shader& shader, const std::string& source, unsigned features, int level) {
    std::string head = Str("#version 300 es\n#define LEVEL ", level, "\n");
    const std::pair<unsigned, const char*> names[] = {{pipeline::kSkinned, "SKINNED"},
                                                      {pipeline::kFog, "FOG"},
                                                      {pipeline::kShadows, "SHADOWS"},
                                                      {pipeline::kMasked, "MASKED"}};
    for (auto [feature, name] : names)
        if (features & feature) head += Str("#define ", name, "\n");
    GLuint vertex = Compile(GL_VERTEX_SHADER, shader.Name(), head + "#define VERTEX\n", source);
    GLuint fragment = vertex ? Compile(GL_FRAGMENT_SHADER, shader.Name(), head + "#define FRAGMENT\n", source) : 0;
    if (!fragment) return;
    id = glCreateProgram();
    glAttachShader(id, vertex);
    glAttachShader(id, fragment);
    const char* attributes[] = {"aPosition", "aNormal", "aUv", "aColor", "aBones", "aWeights"};
    for (int i = 0; i < 6; ++i) glBindAttribLocation(id, i, attributes[i]);
    glLinkProgram(id);
    for (GLuint half : {vertex, fragment}) {
        glDetachShader(id, half);  // or the device would keep what it was compiled from
        glDeleteShader(half);
    }
    GLint good = 0;
    glGetProgramiv(id, GL_LINK_STATUS, &good);
    if (!good) {
        char problems[2000] = "";
        glGetProgramInfoLog(id, sizeof problems, nullptr, problems);
        Log::Error(Str("shader ", shader.Name(), ": ", problems));
        glDeleteProgram(id);
        id = 0;
        return;
    }
    for (auto [block, place] : {std::pair{"View", 0}, std::pair{"Bones", 1}})
        if (GLuint index = glGetUniformBlockIndex(id, block); index != GL_INVALID_INDEX)
            glUniformBlockBinding(id, index, place);
    world = glGetUniformLocation(id, "uWorld");
    maskFromWorld = glGetUniformLocation(id, "uMaskFromWorld");
    maskUv = glGetUniformLocation(id, "uMaskUv");
    maskBorder = glGetUniformLocation(id, "uMaskBorder");
    maskBorderUv = glGetUniformLocation(id, "uMaskBorderUv");

    glUseProgram(id);
    glUniform1i(glGetUniformLocation(id, "uShadowMap"), 13);
    glUniform1i(glGetUniformLocation(id, "uMask"), 14);
    GLint count = 0;
    glGetProgramiv(id, GL_ACTIVE_UNIFORMS, &count);
    int unit = 0;
    for (GLint i = 0; i < count; ++i) {
        char name[100];
        GLint size;
        GLenum type;
        glGetActiveUniform(id, i, sizeof name, nullptr, &size, &type, name);
        if (name[0] != '_') continue;
        std::string text = name;
        Uniform uniform{glGetUniformLocation(id, name), text, KindOf(type), 0, nullptr};
        if (text.ends_with("_ST")) {
            uniform.name = text.substr(0, text.size() - 3);
            uniform.kind = Uniform::Tiling;
        } else if (uniform.kind == Uniform::Texture || uniform.kind == Uniform::CubeTexture) {
            uniform.unit = unit++;
            glUniform1i(uniform.location, uniform.unit);
        }
        if (const Property* property = shader.FindProperty(uniform.name)) uniform.initial = &property->initial;
        if (uniform.initial)
            uniforms.push_back(uniform);
        else
            Log::Error(Str("shader ", shader.Name(), ": '", text, "' needs a line of its own that declares it"));
    }
}

Shader::Program::~Program() {
    if (id && GraphicsDevice::IsOpen()) glDeleteProgram(id);
}

}  // namespace engine
