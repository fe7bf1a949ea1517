#pragma once
// A tab of a SectionBarHandler.
#include <functional>

#include "engine/scene/Component.h"

namespace engine {
class Button;
}

class SectionBarItem : public engine::Component {
public:
    enum class SectionBarItemState { Normal, Selected, Disabled };

    engine::Ref<engine::Button> btListener;
    SectionBarItemState currentState = SectionBarItemState::Normal;
    int sectionIndex = 0;

    bool isSelected() const { return currentState == SectionBarItemState::Selected; }
    bool isEnabled() const { return currentState != SectionBarItemState::Disabled; }

    virtual void Setup(int index) { sectionIndex = index; }
    virtual void AddButtonCallback(std::function<void()> callback);
    virtual void SetSelected(bool selected);  // enables it first
    virtual void SetTabEnabled(bool enabled);
    void Signal_OnClick() {}
};
