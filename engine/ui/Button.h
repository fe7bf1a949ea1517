#pragma once
#include <vector>

#include "engine/scene/Event.h"
#include "engine/scene/NamedCall.h"
#include "engine/ui/Selectable.h"

namespace engine {

class Button : public Selectable, public ClickHandler {
public:
    Event<> onClick;
    std::vector<NamedCall> clickCalls;  // content calls them onClick

    Button() { squash = 0.93f; }
    void OnPointerClick(PointerEvent& event) override;
};

}  // namespace engine
