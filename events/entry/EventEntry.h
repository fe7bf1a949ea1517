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

    // Asks the server to let the player in with a ticket, the free one first, or buys one. Input is disabled until the
    // answer has opened the event's page, for at most 5 seconds. False without the money or the connection for it.
    static bool Enter(const ActiveEventState& event);

    // While the player's level is too low, the button `lock` covers `enter`. When pressed, it only shakes.
    static void ShowLock(bool locked, engine::Button& enter, engine::CanvasGroup& enterGroup, engine::Button& lock);
    static void ShakeLock(engine::Button& lock);
    static void RestLock(engine::Button& lock);
};
