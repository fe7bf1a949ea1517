#pragma once
// A font whose letters are pictures: for scores and the like, drawn letter by letter.
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Sprite;
class SpriteRenderer;
}  // namespace engine

class UIBitmapFont : public engine::Component {
public:
    static constexpr std::u16string_view lineEndingChars = u"\n\t .,;:-";  // a line may break after these

    struct Character {  // lengths in metres
        int code = 0;   // UTF-16
        std::shared_ptr<const engine::Sprite> sprite;
        engine::Vector2 offset;  // how far the picture is moved, to the left and down
        float width = 0, height = 0;
        float xAdvance = 0;
    };
    struct Kerning {  // between two letters
        int code0 = 0, code1 = 0;
        float kerning = 0;
    };
    std::vector<Character> characters;
    std::vector<Kerning> kernings;
    float lineHeight = 1;
    float extraSpacing = 0;  // after each letter

    struct Line {
        int end = 0;  // where the next one begins
        float width = 0;
    };

    const Character* TryGetCharacter(char16_t code) const;  // nullptr: the font lacks it, and shows nothing
    bool HasCharacter(char16_t code) const { return TryGetCharacter(code) != nullptr; }
    float Advance(std::u16string_view text, int index) const;  // to the next letter
    engine::Vector2 GetTextSize(std::u16string_view text) const;
    // Breaks the text into lines of at most `maxWidth`, where words allow that. The returned width is never smaller.
    engine::Vector2 GetMultilineTextSize(std::u16string_view text, std::vector<Line>& lines, float maxWidth) const;

    // Draws a letter as a child of `root`, with its upper left corner at the pen. Then moves the pen on and extends
    // `bounds`. Uses the given renderer, or a new one for nullptr. Returns nullptr for a letter without a picture.
    struct Pen {
        engine::SceneObject* root = nullptr;
        engine::Color color;
        engine::Vector2 position;
        std::optional<engine::Bounds> bounds;
    };
    engine::SpriteRenderer* DrawCharacter(char16_t code, Pen& pen, engine::SpriteRenderer* renderer) const;
    engine::SpriteRenderer* DrawCharacterWithKerning(char16_t code, char16_t next, Pen& pen,
                                                     engine::SpriteRenderer* renderer) const;

private:
    float KerningBetween(char16_t first, char16_t second) const;
    float WidthOf(std::u16string_view text, int begin, int end) const;
    int FindBreak(std::u16string_view text, int begin, int last, float maxWidth) const;  // -1: no break fits
};
