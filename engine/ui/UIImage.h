#pragma once
// A picture in the user interface, or a plain rectangle without one. Content calls it <Image>.
#include <memory>

#include "engine/base/EnumNames.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/layout/Layout.h"

namespace engine {

class Sprite;

enum class ImageType {
    Simple,  // stretched
    Sliced,  // its borders keep their size; pictures without borders are stretched
    Tiled,
    Filled,  // only a part of it shows
};
template <>
struct EnumNames<ImageType> {
    static constexpr EnumName<ImageType> names[] = {{"Simple", ImageType::Simple},
                                                    {"Sliced", ImageType::Sliced},
                                                    {"Tiled", ImageType::Tiled},
                                                    {"Filled", ImageType::Filled}};
};
template <>
struct EnumNames<SpriteFill::Method> {
    using M = SpriteFill::Method;
    static constexpr EnumName<M> names[] = {{"Horizontal", M::Horizontal},
                                            {"Vertical", M::Vertical},
                                            {"Radial90", M::Radial90},
                                            {"Radial180", M::Radial180},
                                            {"Radial360", M::Radial360}};
};

class UIImage : public Graphic, public LayoutSource {
public:
    const std::shared_ptr<const Sprite>& GetSprite() const { return sprite_; }
    void SetSprite(std::shared_ptr<const Sprite> sprite);
    // Shown instead of the sprite until it is set to nullptr; disabled controls use it.
    void SetOverrideSprite(std::shared_ptr<const Sprite> sprite);
    const std::shared_ptr<const Sprite>& ShownSprite() const { return override_ ? override_ : sprite_; }
    void SetNativeSize();  // the sprite's own size

    ImageType GetType() const { return type_; }
    void SetType(ImageType type) { Set(type_, type); }
    bool PreserveAspect() const { return preserveAspect_; }  // for all types except Tiled
    void SetPreserveAspect(bool preserve) { Set(preserveAspect_, preserve); }
    float TileScale() const { return tileScale_; }
    void SetTileScale(float scale) { Set(tileScale_, scale); }

    float FillAmount() const { return fill_.amount; }
    void SetFillAmount(float amount) { Set(fill_.amount, Clamp01(amount)); }
    SpriteFill::Method FillMethod() const { return fill_.method; }
    void SetFillMethod(SpriteFill::Method method) { Set(fill_.method, method); }
    int FillOrigin() const { return fill_.origin; }  // see SpriteFill
    void SetFillOrigin(int origin) { Set(fill_.origin, origin); }
    bool FillClockwise() const { return fill_.clockwise; }
    void SetFillClockwise(bool clockwise) { Set(fill_.clockwise, clockwise); }

    std::shared_ptr<Texture> MainTexture() override;
    LayoutWish Wish(Axis axis) override;

protected:
    void OnPopulateMesh(Geometry2D& mesh) override;

private:
    template <class T>
    void Set(T& field, T value) {
        if (field == value) return;
        field = value;
        SetDirty();
    }

    std::shared_ptr<const Sprite> sprite_, override_;
    ImageType type_ = ImageType::Sliced;
    bool preserveAspect_ = false;
    float tileScale_ = 1;
    SpriteFill fill_;
};

}  // namespace engine
