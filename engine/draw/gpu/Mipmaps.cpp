#include "engine/draw/gpu/Mipmaps.h"

#include <epoxy/gl.h>

#include <algorithm>

#include "engine/draw/gpu/ShaderProgram.h"

namespace engine {

namespace {

// Saves the state that MakeMipmaps changes, and restores it at the end.
class KeptState {
public:
    KeptState() {
        glGetIntegerv(GL_CURRENT_PROGRAM, &program_);
        glGetIntegerv(GL_VERTEX_ARRAY_BINDING, &array_);
        glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &target_);
        glGetIntegerv(GL_VIEWPORT, viewport_);
        for (int i = 0; i < kSwitches; ++i)
            if ((on_[i] = glIsEnabled(switches_[i]))) glDisable(switches_[i]);
    }
    ~KeptState() {
        glUseProgram(static_cast<GLuint>(program_));
        glBindVertexArray(static_cast<GLuint>(array_));
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, static_cast<GLuint>(target_));
        glViewport(viewport_[0], viewport_[1], viewport_[2], viewport_[3]);
        for (int i = 0; i < kSwitches; ++i)
            if (on_[i]) glEnable(switches_[i]);
    }
    KeptState(const KeptState&) = delete;
    KeptState& operator=(const KeptState&) = delete;

private:
    static constexpr int kSwitches = 3;
    static constexpr GLenum switches_[kSwitches] = {GL_BLEND, GL_CULL_FACE, GL_DEPTH_TEST};
    GLint program_ = 0, array_ = 0, target_ = 0, viewport_[4] = {};
    bool on_[kSwitches] = {};
};

}  // namespace

void MakeMipmaps(unsigned texture, int width, int height, int count) {
    constexpr int kUnit = 15;
    const KeptState kept;
    static const std::shared_ptr<Shader> shader = Shader::Find("Mipmap");
    const Shader::Program* program = shader ? shader->Variant(0) : nullptr;
    if (!program) return;
    glUseProgram(program->id);
    glUniform1i(program->uniforms[0].location, kUnit);
    glActiveTexture(GL_TEXTURE0 + kUnit);
    glBindTexture(GL_TEXTURE_2D, texture);
    glBindVertexArray(0);
    GLint smallest = 0;
    glGetTexParameteriv(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, &smallest);
    GLuint frame = 0;
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frame);
    for (int level = 1; level <= count && std::max(width, height) >> level; ++level) {
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_BASE_LEVEL, level - 1);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, level - 1);
        glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, level);
        glViewport(0, 0, std::max(width >> level, 1), std::max(height >> level, 1));
        glDrawArrays(GL_TRIANGLES, 0, 3);
    }
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_BASE_LEVEL, 0);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, smallest);
    glDeleteFramebuffers(1, &frame);
}

}  // namespace engine
