#pragma once
// A texture that is drawn into. It keeps its contents until it is cleared or drawn over.
#include "engine/draw/Texture.h"

namespace engine {

class RenderTexture final : public Texture {
public:
    // Starts out clear. With mipmaps, the smaller sizes are made anew when it is used after having been drawn into.
    RenderTexture(int width, int height, bool depth = false, const Options& options = {});
    // Depths only, for shadows.
    static std::shared_ptr<RenderTexture> ForShadows(int size);
    // With several samples in each pixel, for smooth edges. Nothing can be done with it but to resolve it.
    static std::shared_ptr<RenderTexture> ForSamples();
    ~RenderTexture() override;
    // Named with its size, such as "GroundShadow-512x512": made, with depth, for the first who asks.
    static std::shared_ptr<RenderTexture> Find(std::string_view name);
    static bool Exists(std::string_view name);  // whether it is such a name

    void Clear(const Color& color = Color::Clear());
    void Resize(int width, int height);  // the contents are lost
    bool IsUsable() const;               // whether the device can draw into it

    void CopyToWindow(int width, int height) const;  // at the screen's size, in its middle
    void ResolveInto(RenderTexture& other) const;    // of the same size; its own contents are lost

    Image Read() const override;
    unsigned Use() const override;

    // During its lifetime drawing goes here, afterwards to the previous target.
    class Target {
    public:
        explicit Target(RenderTexture& texture);
        ~Target();
        Target(const Target&) = delete;
        Target& operator=(const Target&) = delete;

    private:
        RenderTexture* before_;
    };
    static RenderTexture* Current();  // nullptr outside of any

private:
    void Make() const;
    void Forget();
    void Bind() const;

    bool depth_ = false, shadows_ = false;
    int samples_ = 0;
    mutable unsigned frame_ = 0, depthId_ = 0, samplesId_ = 0;
    mutable bool complete_ = false;
    mutable bool drawn_ = false;  // since the mipmaps were made
};

}  // namespace engine
