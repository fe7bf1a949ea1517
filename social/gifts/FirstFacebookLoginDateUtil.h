#pragma once
#include <cstdint>

#include "core/storage/TimeRecords.h"

// The time when the player was first found logged in to the social network. Gift suggestions begin some time after it.
class FirstFacebookLoginDateUtil {
public:
    bool HasRecord() const;
    void SetRecordForUser();  // now
    int64_t GetElapsedMinutesFromLoginDateUntilNow() const;
    bool WaitTimeHasElapsed() const;

private:
    TimeRecords firstLoginRecord_{"facebook_first_login"};
};
