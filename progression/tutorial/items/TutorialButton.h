#pragma once
// A tutorial item on a button: it takes the button's click over, and passes on those that are allowed.
#include "engine/scene/Event.h"
#include "progression/tutorial/items/TutorialItem.h"

class TutorialButton : public TutorialItem {
public:
    void OnCreate() override;

private:
    void OnClick();
    bool PassesClickOn() const;

    engine::Event<> clickFoward_;
};
