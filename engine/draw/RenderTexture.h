#pragma once
// A texture that is drawn into. It keeps its contents until it is cleared or drawn over.
#include "engine/draw/Texture.h"

namespace engine {

class RenderTexture final : public Texture {
public:
    // Starts transparent. Its mipmaps are updated when it is used after something was drawn into it.
    RenderTexture(int width, int height, bool depth = false, const Options& options = {});
    // Depths only, for shadows.
    static std::shared_ptr<RenderTexture> ForShadows(int size);
    // With several samples in each pixel, for anti-aliasing. Its contents can only be read with ResolveInto.
    static std::shared_ptr<RenderTexture> ForSamples();
    ~RenderTexture() override;
    // The name contains the size, as in "GroundShadow-512x512". The first call makes the texture, with depth.
    static std::shared_ptr<RenderTexture> Find(std::string_view name);
    static bool Exists(std::string_view name);  // whether the name contains a size

    void Clear(const Color& color = Color::Clear());
    void Resize(int width, int height);  // the contents are lost
    bool IsUsable() const;               // whether the device can draw into it

    void CopyToWindow(int width, int height) const;  // scaled to the screen's size, in the middle of the window
    void ResolveInto(RenderTexture& other) const;    // `other` must have the same size; this one's contents are lost

    Image Read() const override;
    unsigned Use() const override;

    // While a Target exists, everything is drawn into its texture, afterwards into the previous one.
    class Target {
    public:
        explicit Target(RenderTexture& texture);
        ~Target();
        Target(const Target&) = delete;
        Target& operator=(const Target&) = delete;

    private:
        RenderTexture* before_;
    };
    static RenderTexture* Current();  // nullptr while there is no Target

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
