#pragma once
// The pictures from which the player chooses his, over his profile. Nothing is kept before he submits.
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
    std::vector<engine::Ref<AvatarSelectCell>> cells;  // none: all below it

    int pendingIndex = 0;

    static bool Show(UIUserDataHeader* owner);  // false: his own profile, to which it belongs, is closed
    static void Hide();                         // at once
    static void Leave();                        // as windows do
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
