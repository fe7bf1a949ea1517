#pragma once
// How the player gets into an event, from its page or its popup.
#include "engine/scene/Ref.h"

class ActiveEventState;
namespace engine {
class Button;
class CanvasGroup;
}  // namespace engine

class EventEntry {
public:
    static bool IsLevelTooLow(const ActiveEventState& event);
    static int TicketPrice(const ActiveEventState& event);

    // Asks the server to let him in with a ticket, the free one first, or buys one. The menus rest until its answer has
    // opened the event's page, or it is overdue. False when nothing was sent: he lacks the money, or the connection.
    static bool Enter(const ActiveEventState& event);

    // While his level is too low, a second button lies over the one to enter, and only shakes its head.
    static void ShowLock(bool locked, engine::Button& enter, engine::CanvasGroup& enterGroup, engine::Button& lock);
    static void ShakeLock(engine::Button& lock);
    static void RestLock(engine::Button& lock);
};
