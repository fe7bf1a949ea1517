#pragma once
// Special events: the one that is on, and those to come.
#include <memory>

#include "config/ConfigTable.h"
#include "core/Manager.h"
#include "engine/scene/Event.h"
#include "protocol/forward.h"

class ActiveEventState;
class ISpecialEventStateListener;

struct BagsProduct;
struct CupTypeDescription;
struct SpecialEventExtraDataSO;
struct SpecialEventDescription;

class UISpecialEventProgressPanel;
struct SpecialEventDataSO;

class SpecialEventsManager : public Manager<SpecialEventsManager> {
public:
    using Events = ConfigTable<int, SpecialEventDescription>;
    using CupTypes = ConfigTable<std::string, CupTypeDescription>;

    enum class DataState { Error, Loading, InRam };
    template <class Data>
    struct RamDataResponse {
        DataState dataState = DataState::Error;
        std::shared_ptr<Data> data;
    };

    // Takes what the configuration knows: events by id, cup types by name.
    void Initialize(const Events& events, const CupTypes& cupTypes);

    std::shared_ptr<SpecialEventDescription> GetEventFromCupItemId(int cupItemId) const {
        return eventsByCupItemId_.Get(cupItemId);
    }

    void SetOwnedCupsAsDownlodable();  // their content is fetched
    // Of the event that is on, else of the one that is announced; none as long as it isn't loaded.
    std::shared_ptr<const SpecialEventExtraDataSO> GetShownEventExtraData() const;

    // The event that is on, and the one that is shown as coming; none where there is none.
    std::shared_ptr<SpecialEventDescription> activeEvent, visibleEvent;
    std::shared_ptr<ActiveEventState> activeSpecialEvent;  // the player's progress in the one that is on

    void VipPassBought();
    bool HasActiveEvent() const;
    bool HasVisibleEvent() const;
    std::shared_ptr<ActiveEventState> GetActiveEvent(bool includeNonVisible = false) const;

    std::shared_ptr<ActiveEventState> pendingActiveEvent;  // the one that last asked the server for its status

    // What the server tells.
    void SetActiveEvent(const vazizo::cup_event_status_data& status);
    void UpdateActiveEvent(const vazizo::cup_event_status_data& status);
    void UnsetActiveEvent();
    void SetNextEvent(const vazizo::cup_event_status_data& status);  // takes its id and its timers
    void UnsetNextEvent();
    void SetVisibleEvent(int id, int64_t seconds);
    void UnsetVisibleEvent();
    void SetCupReward(const std::vector<BagsProduct>& cards);
    void SetVipReward(const std::vector<vazizo::user_info_update>& goods);
    void ReceiveVipPassResponse(const vazizo::cup_event_vip_pass_response& response);

    // For the pages before and after a match.
    std::shared_ptr<SpecialEventDataSO> GetEventRamData(int eventId) const;  // none until it is loaded
    // What is loaded stays for as long as it has a listener, who is told when it has come.
    RamDataResponse<SpecialEventDataSO> GetEventRamData(int eventId, ISpecialEventStateListener* listener);
    void RemoveEventRamData(int eventId, ISpecialEventStateListener* listener);
    UISpecialEventProgressPanel* GetProgressPanelPrefabForCurrentEvent() const;  // a template, or none
    bool SpecialEventCanBeVip(int eventId) const;
    bool HasVipPass(int eventId) const;
    void SaveRemainingLifes();
    engine::Event<SpecialEventsManager*> OnVipPassBought;
    const Events& specialEvents() const { return events_; }

private:
    Events events_, eventsByCupItemId_;
    CupTypes cupTypes_;
};
