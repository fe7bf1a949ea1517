#pragma once
// A picture from content/pictures: a part of a texture that it shares with others. Its name is its path there without
// the extension, such as "ui/Coin"; "Coin" is enough if no other folder has a picture of that name.
//
// The root element of an .svg may say: data-pivot="0.5 0" (shares from the lower left; else the middle),
// data-border="12" or "left bottom right top" (what keeps its size when the picture is stretched), data-scale="2"
// (pixels for each unit; else 1) and data-alone="repeat" or "clamp" (a texture of its own, for surfaces and large
// backgrounds).
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Texture;

class Sprite {
public:
    explicit Sprite(std::string_view name = {}) : name_(name) {}
    const std::string& Name() const { return name_; }

    std::shared_ptr<Texture> texture;
    Rect uv = {0, 0, 1, 1};        // its place in the texture
    Vector2 size;                  // in units of the canvas
    Vector2 pivot = {0.5f, 0.5f};  // as shares of its size
    Vector4 border;                // left, bottom, right, top in units
    // The border in a rectangle of that size, times `scale`. If it doesn't fit, all four sides shrink evenly.
    Vector4 BorderIn(Vector2 size, float scale = 1) const;

    // If there is none: a chequered placeholder, and one line in the log.
    static std::shared_ptr<const Sprite> Find(std::string_view name);
    static bool Exists(std::string_view name);
    static std::vector<std::string> NamesIn(std::string_view folder);  // "StadiumTextures": all below it, sorted
    // For a texture made while the game runs, such as an avatar.
    static std::shared_ptr<const Sprite> Whole(std::shared_ptr<Texture> texture, Vector2 pivot = {0.5f, 0.5f});

private:
    std::string name_;
};

}  // namespace engine
