#pragma once
// Special events: the one that is on, and those to come.
#include "config/ConfigTable.h"
#include "core/Manager.h"

struct CupTypeDescription;
struct SpecialEventDescription;

class SpecialEventsManager : public Manager<SpecialEventsManager> {
public:
    using Events = ConfigTable<int, SpecialEventDescription>;
    using CupTypes = ConfigTable<std::string, CupTypeDescription>;

    // Takes what the configuration knows: events by id, cup types by name.
    void Initialize(const Events& events, const CupTypes& cupTypes);

    std::shared_ptr<SpecialEventDescription> GetEventFromCupItemId(int cupItemId) const {
        return eventsByCupItemId_.Get(cupItemId);
    }

private:
    Events events_, eventsByCupItemId_;
    CupTypes cupTypes_;
};
