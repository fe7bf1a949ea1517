#include "engine/draw/gpu/Pipeline.h"

#include <epoxy/gl.h>

#include <cstddef>
#include <utility>

#include "engine/draw/gpu/ShaderProgram.h"
#include "engine/draw/lighting/CubeMap.h"
#include "engine/draw/Material.h"

namespace engine::pipeline {

namespace {

struct State {
    GLuint viewBuffer = 0, boneBuffer = 0;
    GLuint streamArray = 0, streamVertices = 0, streamIndices = 0;
    const Shader::Program* program = nullptr;
    int blend = -1, cull = -1, depth = -1, mirrored = -1;
    bool isMasked = false;
    Mask mask;
    GraphicsDevice::Counts counts;
};
State state;

void BindTexture(int unit, const Texture* texture, GLenum kind) {
    GLuint id = texture ? texture->Use() : 0;  // first, because it may bind other textures
    glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(kind, id);
}

void SetStates(const Shader& shader, bool mirrored) {
    if (mirrored != state.mirrored) {
        state.mirrored = mirrored;
        glFrontFace(mirrored ? GL_CCW : GL_CW);
    }
    if (int blend = static_cast<int>(shader.blend); blend != state.blend) {
        state.blend = blend;
        if (shader.blend == Shader::Blend::Off)
            glDisable(GL_BLEND);
        else
            glEnable(GL_BLEND);
        const GLenum factors[][2] = {
            {GL_ONE, GL_ZERO}, {GL_ONE, GL_ONE_MINUS_SRC_ALPHA}, {GL_ONE, GL_ONE}, {GL_DST_COLOR, GL_ZERO}};
        glBlendFunc(factors[blend][0], factors[blend][1]);
    }
    if (int cull = static_cast<int>(shader.cull); cull != state.cull) {
        state.cull = cull;
        if (shader.cull == Shader::Cull::Off)
            glDisable(GL_CULL_FACE);
        else
            glEnable(GL_CULL_FACE);
        glCullFace(shader.cull == Shader::Cull::Front ? GL_FRONT : GL_BACK);
    }
    if (int depth = static_cast<int>(shader.depth); depth != state.depth) {
        state.depth = depth;
        if (shader.depth == Shader::Depth::Off)
            glDisable(GL_DEPTH_TEST);
        else
            glEnable(GL_DEPTH_TEST);
        glDepthMask(shader.depth == Shader::Depth::Write);
    }
}

void SetUniform(const Shader::Program::Uniform& uniform, const PropertyValue& value) {
    using Uniform = Shader::Program::Uniform;
    const float* numbers = &value.numbers.x;
    switch (uniform.kind) {
        case Uniform::Float:
            glUniform1fv(uniform.location, 1, numbers);
            break;
        case Uniform::Vector2:
            glUniform2fv(uniform.location, 1, numbers);
            break;
        case Uniform::Vector3:
            glUniform3fv(uniform.location, 1, numbers);
            break;
        case Uniform::Tiling:
        case Uniform::Vector4:
            glUniform4fv(uniform.location, 1, numbers);
            break;
        case Uniform::Texture:
            BindTexture(uniform.unit, value.texture ? value.texture.get() : uniform.initial->texture.get(),
                        GL_TEXTURE_2D);
            break;
        case Uniform::CubeTexture:
            BindTexture(uniform.unit, dynamic_cast<CubeMap*>(value.texture.get()), GL_TEXTURE_CUBE_MAP);
            break;
    }
}

}  // namespace

bool IsMirrored(const Matrix4& m) {
    return Dot(Cross(m.Direction(Vector3::Right()), m.Direction(Vector3::Up())), m.Direction(Vector3::Forward())) < 0;
}

void Open() {
    state = {};
    glGenBuffers(1, &state.viewBuffer);
    glGenBuffers(1, &state.boneBuffer);
    glGenVertexArrays(1, &state.streamArray);
    glGenBuffers(1, &state.streamVertices);
    glGenBuffers(1, &state.streamIndices);
    glBindVertexArray(state.streamArray);
    glBindBuffer(GL_ARRAY_BUFFER, state.streamVertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, state.streamIndices);
    auto attribute = [](GLuint place, GLint size, GLenum type, size_t offset) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, size, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex2D),
                              reinterpret_cast<void*>(offset));
    };
    attribute(0, 3, GL_FLOAT, offsetof(Vertex2D, position));
    attribute(2, 2, GL_FLOAT, offsetof(Vertex2D, uv));
    attribute(3, 4, GL_UNSIGNED_BYTE, offsetof(Vertex2D, color));
    glDepthFunc(GL_LEQUAL);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
}

void Close() {
    state = {};
}

void ForgetState() {
    state.program = nullptr;
    state.blend = state.cull = state.depth = state.mirrored = -1;
}

void SetArea(const Rect& area, const Color* color, bool depth) {
    int x = RoundToInt(area.x), y = RoundToInt(area.y);
    int width = RoundToInt(area.Right()) - x, height = RoundToInt(area.Top()) - y;
    glViewport(x, y, width, height);
    if (!color && !depth) return;
    glEnable(GL_SCISSOR_TEST);
    glScissor(x, y, width, height);
    glDepthMask(GL_TRUE);
    if (color) glClearColor(color->r * color->a, color->g * color->a, color->b * color->a, color->a);
    glClear((color ? GL_COLOR_BUFFER_BIT : 0) | (depth ? GL_DEPTH_BUFFER_BIT : 0));
    glDisable(GL_SCISSOR_TEST);
    ForgetState();
}

void SetView(const View& view) {
    glBindBuffer(GL_UNIFORM_BUFFER, state.viewBuffer);
    glBufferData(GL_UNIFORM_BUFFER, sizeof view, &view, GL_STREAM_DRAW);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, state.viewBuffer);
    state.isMasked = false;
    ForgetState();
}

void SetShadowMap(const std::shared_ptr<Texture>& map) {
    BindTexture(13, map.get(), GL_TEXTURE_2D);
}

void SetMask(const Mask* mask) {
    state.isMasked = mask;
    state.mask = mask ? *mask : Mask{};
    state.program = nullptr;
}

void SetBones(const Matrix4* bones, int count) {
    float rows[kMaxBones][3][4];
    count = std::min(count, kMaxBones);
    for (int bone = 0; bone < count; ++bone)
        for (int row = 0; row < 3; ++row)
            for (int column = 0; column < 4; ++column) rows[bone][row][column] = bones[bone].At(row, column);
    glBindBuffer(GL_UNIFORM_BUFFER, state.boneBuffer);
    glBufferData(GL_UNIFORM_BUFFER, sizeof rows, rows, GL_STREAM_DRAW);
    glBindBufferBase(GL_UNIFORM_BUFFER, 1, state.boneBuffer);
}

bool Use(const Material& material, const PropertyTable* over, unsigned features, const Matrix4& world) {
    const Shader& shader = *material.GetShader();
    const Shader::Program* program =
        shader.Variant((features | kFog | (state.isMasked ? +kMasked : 0)) & shader.Features());
    if (!program) return false;
    if (program != state.program) {
        state.program = program;
        glUseProgram(program->id);
        if (state.mask.texture && program->maskFromWorld >= 0) {
            BindTexture(14, state.mask.texture.get(), GL_TEXTURE_2D);
            glUniformMatrix4fv(program->maskFromWorld, 1, GL_FALSE, state.mask.fromWorld.m);
            glUniform4fv(program->maskUv, 1, &state.mask.uv.x);
            glUniform4fv(program->maskBorder, 1, &state.mask.border.x);
            glUniform4fv(program->maskBorderUv, 1, &state.mask.borderUv.x);
        }
    }
    SetStates(shader, IsMirrored(world));
    if (program->world >= 0) glUniformMatrix4fv(program->world, 1, GL_FALSE, world.m);
    for (const Shader::Program::Uniform& uniform : program->uniforms) {
        const PropertyValue* value = over ? over->Find(uniform.name) : nullptr;
        if (!value) value = material.Values().Find(uniform.name);
        if (!value) value = Shader::Globals().Find(uniform.name);
        SetUniform(uniform, value ? *value : *uniform.initial);
    }
    return true;
}

void Count(int triangles) {
    ++state.counts.drawCalls;
    state.counts.triangles += triangles;
}

GraphicsDevice::Counts TakeCounts() {
    return std::exchange(state.counts, {});
}

void DrawStream(const Vertex2D* vertices, size_t vertexCount, const uint32_t* indices, size_t indexCount) {
    glBindVertexArray(state.streamArray);
    glBindBuffer(GL_ARRAY_BUFFER, state.streamVertices);
    glBufferData(GL_ARRAY_BUFFER, vertexCount * sizeof(Vertex2D), vertices, GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, indexCount * sizeof(uint32_t), indices, GL_STREAM_DRAW);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(indexCount), GL_UNSIGNED_INT, nullptr);
    Count(static_cast<int>(indexCount / 3));
}

}  // namespace engine::pipeline
