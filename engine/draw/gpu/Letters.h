#pragma once
// Texts as flat shapes:
//
//     AddText(shape, TextLayout(text, style, box));
//     batch.Draw(shape, LetterTexture(), world, {}, LetterMaterial());
//
// For an outline, add the text as outlined, and draw it with a copy of the material that has an _OutlineWidth.
#include <memory>

#include "engine/base/Math.h"

namespace engine {

class Geometry2D;
class Material;
class Texture;
class TextLayout;

// All outlines are drawn below all letters, so that joined letters stay joined.
void AddText(Geometry2D& shape, const TextLayout& text, bool outlined = false, const Color& tint = {});
const std::shared_ptr<Texture>& LetterTexture();    // contains all letters that were laid out before it is drawn
const std::shared_ptr<Material>& LetterMaterial();  // of the shader "Text", without an outline

}  // namespace engine
