#pragma once
#include <memory>

struct TimedBagData;

enum class TimedBagState { collected, waiting, ready };  // locked; being unlocked; may be opened

// A bag in one of the player's slots.
class TimedBag {
public:
    using TimedBagState = ::TimedBagState;

    int timeMax = 0;  // seconds
    TimedBagState state = TimedBagState::collected;
    std::shared_ptr<TimedBagData> data;
    int slotId = 0;                  // from 0; the server counts from 1
    int expirationTimeReceived = 0;  // seconds since 1970 on the server's clock
    int remainingTimeReceived = 0;   // seconds, as the server told last

    void setState(TimedBagState value);  // and refreshes the page that shows it
};
