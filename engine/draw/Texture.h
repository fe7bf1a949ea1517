#pragma once
// A picture that surfaces are drawn with. Coordinates start at the lower left corner.
#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/Image.h"

namespace engine {

class Texture {
public:
    enum class Wrap { Repeat, Clamp, Mirror };
    enum class Filter { Point, Linear, Smooth };  // Smooth: blends between mipmaps, too
    struct Options {
        Wrap wrap = Wrap::Clamp;
        Filter filter = Filter::Linear;
        int mipmaps = 0;  // number of mipmaps; kAllSizes for surfaces in the 3D world
    };
    static constexpr int kAllSizes = 100;

    Texture(std::string_view name, Image image, const Options& options);
    explicit Texture(Image image) : Texture("", std::move(image), {}) {}
    // Read from its file when it is first needed.
    Texture(std::string_view name, std::string path, int width, int height, const Options& options);
    virtual ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    // The picture of that name, see Sprite.h. Missing ones give a placeholder and a line in the log.
    static std::shared_ptr<Texture> Find(std::string_view name);
    static bool Exists(std::string_view name);
    static const std::shared_ptr<Texture>& White();
    static const std::shared_ptr<Texture>& Black();

    const std::string& Name() const { return name_; }
    int Width() const { return width_; }
    int Height() const { return height_; }
    Wrap WrapMode() const { return options_.wrap; }
    void SetWrap(Wrap wrap);
    void SetFilter(Filter filter, int anisotropy = 1);
    bool HasMipmaps() const { return options_.mipmaps > 0; }

    virtual Image Read() const;
    void Write(Image image);  // new pixels, also of another size

    virtual int LeftOut() const { return 0; }  // how many of the largest mipmap levels aren't uploaded
    virtual unsigned Use() const;              // the device's id, with the pixels uploaded; 0 without a device

protected:
    Texture(std::string_view name, int width, int height, const Options& options);
    void ApplyOptions() const;  // to the texture that is bound

    std::string name_, path_;
    int cutX_ = 0, cutY_ = 0;  // of a CutPicture: its place in the atlas, in pixels from the top left
    int width_ = 0, height_ = 0;
    Options options_;
    int anisotropy_ = 1;
    mutable Image image_;  // the pixels, if it wasn't made from a file
    mutable unsigned id_ = 0;
    mutable bool changed_ = true, optionsChanged_ = true;
};

}  // namespace engine
