#pragma once
// Announces that the career is unlocked, or that the lucky shot is ready. Its main button leads there.
#include <memory>
#include <string>

#include "ui/UIWindow.h"

namespace engine {
class Sprite;
class Text;
class UIImage;
}  // namespace engine

class UICareerUnlockedPopup : public UIWindow {
public:
    // Set by the scene
    engine::Ref<engine::Text> tfTitle, tfDescr, tfKeepPlaying;
    engine::Ref<engine::UIImage> imgBanner;
    std::shared_ptr<const engine::Sprite> careerSprite, lsSprite;

    // Call one of these after pushing the popup.
    void OnShowForCareer();
    void OnShowForLS(const std::string& unlockTitle, const std::string& descr, const std::string& keepPlayingText,
                     bool playSound);

    void OnEnter();
    void Signal_BtKeepPlayingRelease();
    void Signal_BtQuitRelease() { CloseFor(Sequel::None); }
    void Signal_OnCloseRelease() override { Signal_BtQuitRelease(); }

private:
    enum class Sequel { None, Career, LuckyShot };

    void CloseFor(Sequel sequel);
    void OnLeft() override;

    Sequel subject_ = Sequel::Career;  // what it announces
    Sequel sequel_ = Sequel::None;     // what opens once it has left
};
