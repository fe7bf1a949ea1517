#pragma once
// What skills are.

#include "ui/UIWindow.h"

namespace engine {
class Text;
}

class UIInfoSkills : public UIWindow {
public:
    engine::Ref<engine::Text> tfTitle;

    void OnShow(bool isTutorial);  // true: they have just been unlocked
    void Signal_OnOkRelease() { Signal_OnCloseRelease(); }
};
