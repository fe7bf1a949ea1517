#pragma once
// Asks for a rating in the store. The rating service says what the answers do.
#include <functional>
#include <vector>

#include "ui/UIWindow.h"

namespace engine {
class Text;
}

class UIUserRatePopup : public UIWindow {
public:
    engine::Ref<engine::Text> ContentText;  // may be nullptr
    std::vector<engine::Ref<engine::SceneObject>> AndroidDisabledItems;

    void Setup(std::function<void()> rateBehaviour, std::function<void()> cancelBehaviour);
    void OnEnter();
    void Signal_OnRateRelease() { Answer(rateBehaviour_); }
    void Signal_OnCancelRelease() { Answer(cancelBehaviour_); }
    void OnBackButtonAction() override { Signal_OnCancelRelease(); }

private:
    void Answer(const std::function<void()>& behaviour);
    void OnLeft() override;

    std::function<void()> rateBehaviour_, cancelBehaviour_;
};
