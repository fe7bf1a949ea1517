#pragma once
// Base of components that change a figure with its kind of character. They are on the same object as its handler.
#include <memory>
#include <vector>

#include "customization/types.h"
#include "engine/scene/Component.h"

class CharacterCustomizationHandler;
class FigurePiece;
namespace engine {
class Mesh;
class StateMachine;
}  // namespace engine

class CharacterCustomVariant : public engine::Component {
public:
    void OnCreate() override { JoinHandler(); }
    void JoinHandler();

    virtual void OnInitializationFinished(bool /*isFirstTimeInit*/) {}  // also after each change of kind
    virtual void OnCharacterFilterChanged() {}

protected:
    engine::Ref<CharacterCustomizationHandler> myHandler;
};

// Gives each kind its own animations.
class AnimatorAvatarCustomVariant : public CharacterCustomVariant {
public:
    struct AnimatorAvatar {
        CharacterFilterFlag Character = CharacterFilterFlag::None;
        std::shared_ptr<const engine::StateMachine> Controller;
        engine::Ref<engine::SceneObject> Avatar;  // what its clips know as "content"
    };
    std::vector<AnimatorAvatar> AnimatorAvatars;

    void OnInitializationFinished(bool isFirstTimeInit) override;
    void SetUpAnimatorAvatar(CharacterFilterFlag characterFilterFlag);
    // The entry for exactly this kind, else the first that overlaps it, else nullptr.
    const AnimatorAvatar* GetBestFit(CharacterFilterFlag characterFilterFlag) const;

private:
    const AnimatorAvatar* currentAnimationAvatar_ = nullptr;
};

// Gives each kind its own body: the same pieces with other meshes.
class BuildCustomVariant : public CharacterCustomVariant {
public:
    struct Fit {
        engine::Ref<FigurePiece> piece;
        CharacterFilterFlag Character = CharacterFilterFlag::All;
        std::shared_ptr<engine::Mesh> mesh;  // none: that kind doesn't show the piece
    };
    std::vector<Fit> fits;

    void OnInitializationFinished(bool isFirstTimeInit) override;
};
