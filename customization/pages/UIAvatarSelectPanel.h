#pragma once
// Lets the player choose his avatar, over his profile. The choice is saved only when he submits it.
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class AvatarSelectCell;
class UIUserDataHeader;
namespace engine {
class Button;
class Text;
}  // namespace engine

class UIAvatarSelectPanel : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::Text> titleLabel;
    engine::Ref<engine::Button> submitButton;
    std::vector<engine::Ref<AvatarSelectCell>> cells;  // empty: all below it

    int pendingIndex = 0;

    static bool Show(UIUserDataHeader* owner);  // false if the player's own profile, which contains it, is closed
    static void Hide();                         // at once
    static void Leave();                        // with an animation
    static bool IsOpen();

    void SelectIndex(int index);
    void Signal_OnCloseRelease();

    void OnCreate() override;

private:
    static UIAvatarSelectPanel* Find();
    void Submit();

    static inline engine::PerRun<engine::Ref<UIAvatarSelectPanel>> instance;
    engine::Ref<UIUserDataHeader> header_;
};
