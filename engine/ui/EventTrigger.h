#pragma once
// Passes on pointer events of its object to listeners added by code. Events without an entry go to the objects above.
#include <functional>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

namespace engine {

enum class PointerEventKind { Enter, Exit, Down, Up, Click, Drag, Drop, Wheel, BeginDrag, EndDrag };

class EventTrigger final : public Component {
public:
    struct Entry {
        PointerEventKind kind;
        std::function<void(PointerEvent&)> callback;
    };
    std::vector<Entry> entries;

    bool Takes(PointerEventKind kind) const;
    void Pass(PointerEventKind kind, PointerEvent& event);
};

}  // namespace engine
