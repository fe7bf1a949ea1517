#pragma once
// One side of a match, on the pages before and after it: picture, name, level, and the logo of an official kit.
#include <memory>
#include <string>

#include "engine/scene/Component.h"

namespace engine {
class Sprite;
class Text;
class UIImage;
}  // namespace engine

class UIMatchCard : public engine::Component {
public:
    using Picture = std::shared_ptr<const engine::Sprite>;

    // Set by the scene
    engine::Ref<engine::Text> tfName, tfLevel;
    engine::Ref<engine::SceneObject> star;  // behind the level
    engine::Ref<engine::UIImage> avatarImage;
    engine::Ref<engine::UIImage> officialKitLogo;  // its parent is shown and hidden

    void ShowNobody();
    void ShowPlayer();
    void ShowOpponent(const std::string& name, int level);
    void ShowLastOpponent();  // as TurnManager remembers him
    void SetLevel(int level);
    void SetAvatar(const Picture& picture);
    void SetupOpponentKitLogo();
    void SetKitLogo(const Picture& logo);  // nullptr hides it
};
