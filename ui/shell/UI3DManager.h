#pragma once
// The scenes behind the pages. Showing one switches to the lighting of these scenes.
#include "core/Manager.h"
#include "ui/shell/UI3DManagerBase.h"

class UI3DManager : public Manager<UI3DManager, UI3DManagerBase> {
public:
    void ShowScene(const std::string& sceneName, bool forceExit = false,
                   bool dontPlayEnterAnimIfNoOtherSceneIsShowing = false) override;
};
