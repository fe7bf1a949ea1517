#pragma once
// The icon of an item in the interface: a picture or a texture composed for it, and an overlay.
#include <memory>

#include "engine/scene/Ref.h"

class CharacterCustomizationModelSO;
namespace engine {
class RawImage;
class RenderTexture;
class UIImage;
}  // namespace engine

class ItemIcon {
public:
    struct Parts {
        engine::UIImage* picture;
        engine::RawImage* composed;
        engine::UIImage* overlay;
    };

    // Shows the parts that the model needs, and hides the others. Returns whether `picture` shows.
    bool Show(const CharacterCustomizationModelSO* model, const Parts& parts);
    void Release(engine::RawImage* composed);

private:
    std::shared_ptr<engine::RenderTexture> texture_;  // used again as long as its size fits
};
