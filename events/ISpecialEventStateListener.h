#pragma once
// A screen that waits for the content of a special event.
#include <memory>

struct SpecialEventCupSO;
struct SpecialEventDataSO;

class ISpecialEventStateListener {
public:
    virtual void OnEventRamDataLoaded(int eventId, std::shared_ptr<SpecialEventDataSO> data) = 0;
    virtual void OnCupRamDataLoaded(std::shared_ptr<SpecialEventCupSO> data) = 0;

protected:
    ~ISpecialEventStateListener() = default;
};
