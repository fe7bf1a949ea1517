#pragma once
// One picture of an atlas as a texture of its own. The device copies it out of the atlas.
#include "engine/draw/Texture.h"

namespace engine {

class CutPicture final : public Texture {
public:
    CutPicture(std::string_view name, std::shared_ptr<const Texture> atlas, const Rect& uv);

    Image Read() const override;
    unsigned Use() const override;

private:
    void CopyFromAtlas() const;

    std::shared_ptr<const Texture> atlas_;
    mutable int leftOut_ = 0;  // atlas_->LeftOut() when it was copied
};

}  // namespace engine
