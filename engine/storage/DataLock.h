#pragma once

namespace engine {

// Keeps other copies of the program out of the data folder while it lives; they would lose each other's writes. The
// system lets go of it however the program ends.
class DataLock {
public:
    DataLock();
    ~DataLock();
    DataLock(const DataLock&) = delete;

    // Another copy was there first. A folder that can't be made or locked at all doesn't keep anybody from playing.
    bool IsRefused() const { return isRefused_; }

private:
    int folder_ = -1;
    bool isRefused_ = false;
};

}  // namespace engine
