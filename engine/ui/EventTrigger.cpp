#include "engine/ui/EventTrigger.h"

#include <algorithm>

#include "engine/scene/Type.h"

namespace engine {

static const auto type = Describe<EventTrigger>("EventTrigger");

bool EventTrigger::Takes(PointerEventKind kind) const {
    return std::any_of(entries.begin(), entries.end(), [&](const Entry& entry) { return entry.kind == kind; });
}

void EventTrigger::Pass(PointerEventKind kind, PointerEvent& event) {
    for (const Entry& entry : std::vector(entries))
        if (entry.kind == kind) entry.callback(event);
}

}  // namespace engine
