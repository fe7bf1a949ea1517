#pragma once

namespace engine {

// Locks the data folder, so that a second running copy of the program doesn't overwrite the files of this one. The
// system releases the lock however the program ends.
class DataLock {
public:
    DataLock();
    ~DataLock();
    DataLock(const DataLock&) = delete;

    // True if another copy has the lock. If the folder can't be made or locked at all, it is false: the game can start.
    bool IsRefused() const { return isRefused_; }

private:
    int folder_ = -1;
    bool isRefused_ = false;
};

}  // namespace engine
