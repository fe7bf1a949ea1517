#pragma once
#include <string>
#include <vector>

#include "protocol/user_info_update.h"

// What the phone's store hands over when a purchase has ended.
struct StorePurchase {
    enum class Outcome { Completed, Aborted, Failed, TimedOut };

    std::string productId;  // without the store's prefix
    Outcome outcome = Outcome::Completed;
    bool isAccepted = true;        // by the server
    bool isNativeRestore = false;  // bought earlier, and applied again
    double price = 0;              // in the store's own currency
    std::vector<vazizo::user_info_update> updates;

    bool IsSuccess() const { return outcome == Outcome::Completed && isAccepted; }
};
