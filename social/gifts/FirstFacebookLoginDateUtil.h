#pragma once
#include <cstdint>

#include "core/storage/TimeRecords.h"

// When suggestions first found the player logged in to the social network.
class FirstFacebookLoginDateUtil {
public:
    bool HasRecord() const;
    void SetRecordForUser();  // now
    int64_t GetElapsedMinutesFromLoginDateUntilNow() const;
    bool WaitTimeHasElapsed() const;

private:
    TimeRecords firstLoginRecord_{"facebook_first_login"};
};
