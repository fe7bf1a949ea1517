#include "engine/ui/EventTrigger.h"

#include <algorithm>

#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(EventTrigger) {}

// Gives the events of one handler class the same kind: Exit becomes Enter, Up becomes Down, BeginDrag and EndDrag Drag.
static PointerEventKind First(PointerEventKind kind) {
    using Kind = PointerEventKind;
    return kind == Kind::Exit ? Kind::Enter : kind == Kind::Up ? Kind::Down : kind > Kind::Wheel ? Kind::Drag : kind;
}

bool EventTrigger::Takes(PointerEventKind kind) const {
    return std::any_of(entries.begin(), entries.end(),
                       [&](const Entry& entry) { return First(entry.kind) == First(kind); });
}

void EventTrigger::Pass(PointerEventKind kind, PointerEvent& event) {
    for (const Entry& entry : std::vector(entries))
        if (entry.kind == kind) entry.callback(event);
}

}  // namespace engine
