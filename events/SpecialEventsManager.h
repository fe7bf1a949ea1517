#pragma once
// Holds the special events: those that are configured, the active one, the next one, and the visible one, which has
// ended but is still shown. While the feature is switched off, none is active, next or visible.
// Sources by theme: SpecialEventsManager_Packages, vip/SpecialEventsManager_Vip.
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "config/ConfigTable.h"
#include "core/Manager.h"
#include "engine/scene/Event.h"
#include "events/RAMData.h"
#include "protocol/forward.h"

class ActiveEventState;
class UISpecialEventProgressPanel;
class VipTournamentHandler;
class VisibleEventState;
struct BagsProduct;
struct CupTypeDescription;
struct EventNoticeData;
struct SpecialEventDescription;
struct SpecialEventExtraDataSO;
struct SpecialEventVipReward;
struct VipPassData;

class SpecialEventsManager : public Manager<SpecialEventsManager> {
public:
    using Events = ConfigTable<int, SpecialEventDescription>;
    using CupTypes = ConfigTable<std::string, CupTypeDescription>;
    using Status = vazizo::cup_event_status_data;
    using ExtraData = std::shared_ptr<SpecialEventExtraDataSO>;

    enum class DataState { Error, Loading, InRam };
    template <class Data>
    struct RamDataResponse {
        DataState dataState = DataState::Error;  // also if the event isn't configured
        std::shared_ptr<Data> data;              // only with InRam
    };

    static constexpr const char* PP_SESSIONS_LAST_WON_CUP_KEY = "_se_sessions_won_cup";
    static constexpr const char* PP_SEEN_EVENTS_KEY = "_se_seen_event_";
    static constexpr const char* PP_EVENT_LIFES_KEY = "_se_lifes_event_";

    engine::Ref<UISpecialEventProgressPanel> progressPanel, progressPanelVip, progressPanelVipSmall;  // templates

    engine::Event<SpecialEventsManager*> EventConfigured;            // each time the active event gets its description
    engine::Event<const std::string&, ExtraData> OnExtraDataLoaded;  // with its package's name
    engine::Event<SpecialEventsManager*> OnVipPassBought;

    std::shared_ptr<ActiveEventState> activeSpecialEvent;        // even if it isn't visible
    std::shared_ptr<ActiveEventState> pendingActiveEvent;        // the one that last asked the server for its status
    std::shared_ptr<VipTournamentHandler> vipTournamentHandler;  // created by the first Initialize

    // ==== What is configured. Most getters call Initialize if nobody has, once the configuration is ready.

    void Initialize(const Events& events, const CupTypes& cupTypes);  // by id, and by name
    const Events& GetAllEvents() const { return specialEvents_; }
    std::shared_ptr<SpecialEventDescription> GetEvent(int id) const;  // or nullptr
    std::shared_ptr<SpecialEventDescription> GetEventFromCupItemId(int cupItemId) const;

    // ==== Data from the server

    void SetActiveEvent(const Status& status);
    void UpdateActiveEvent(const Status& status);
    void UnsetActiveEvent() { activeSpecialEvent = nullptr; }
    void SetNextEvent(const Status& status);  // uses only the id and the countdowns
    void UnsetNextEvent() { nextSpecialEvent_ = nullptr; }
    void SetVisibleEvent(int id, int64_t seconds);
    void UnsetVisibleEvent() { visibleEvent_ = nullptr; }
    void SetCupReward(const std::vector<BagsProduct>& cards);
    void SetVipReward(const std::vector<vazizo::user_info_update>& goods);

    // ==== The current events

    bool HasActiveEvent() const { return GetActiveEvent() != nullptr; }
    std::shared_ptr<ActiveEventState> GetActiveEvent(bool includeNonVisible = false) const;
    std::shared_ptr<ActiveEventState> GetNextEvent() const;
    bool HasVisibleEvent() const;
    std::shared_ptr<VisibleEventState> GetVisibleEvent() const { return visibleEvent_; }
    bool IsEventActive(int id) const;
    bool IsEventActive(const SpecialEventDescription& event) const;
    std::shared_ptr<SpecialEventDescription> ActiveDescription() const;  // or nullptr
    std::shared_ptr<SpecialEventDescription> ShownDescription() const;   // of the active event, else of the visible one

    // ==== What is stored for each player

    void SetEventSeen(int eventId, int value);
    void AddEventSeen(int eventId) { SetEventSeen(eventId, GetEventSeen(eventId) + 1); }
    int GetEventSeen(int eventId) const;
    void SaveRemainingLifes();    // before a match
    bool ShouldShowRetryPopup();  // true once for each lost run
    int GetSessionsFromLastCupWinning() const { return sessionsFromLastCupWinning_; }
    void SetSessionsFromLastCupWinning(int value);

    // ==== Content packages

    void RequestAssetBundles();
    std::vector<std::string> GetSpecialEventsAssetBundlePacks() const;
    void SetOwnedCupsAsDownlodable();

    // A record is loaded only for a listener, which is called afterwards. It stays until its last listener is removed.
    RamDataResponse<SpecialEventDataSO> GetEventRamData(int eventId, ISpecialEventStateListener* listener);
    RamDataResponse<SpecialEventCupSO> GetCupRamData(int eventId, ISpecialEventStateListener* listener);
    void RemoveEventRamData(int eventId, ISpecialEventStateListener* listener);
    void RemoveCupRamData(int eventId, ISpecialEventStateListener* listener);
    // Without a listener: the record if it is in memory, else nullptr.
    std::shared_ptr<SpecialEventDataSO> GetEventRamData(int eventId) const;
    std::shared_ptr<SpecialEventCupSO> GetCupRamData(int eventId) const;
    ExtraData GetExtraDataIfPresent(const std::string& packageName) const;
    ExtraData GetShownEventExtraData() const;

    void OnEventRamDataLoaded(const std::string& packageName, const std::shared_ptr<SpecialEventDataSO>& record);
    void OnCupRamDataLoaded(const std::string& packageName,
                            const std::vector<std::shared_ptr<SpecialEventCupSO>>& records);
    void OnEventExtraDataLoaded(const std::string& packageName, const ExtraData& record);

    // ==== The VIP pass

    bool SpecialEventCanBeVip(int eventId) const;
    std::shared_ptr<VipPassData> GetVipPassData(int eventId) const;  // or nullptr
    bool HasVipPass(int eventId) const;
    bool ActiveEventHasVipRewards() const;
    UISpecialEventProgressPanel* GetProgressPanelTemplateForCurrentEvent() const;  // or nullptr
    std::vector<SpecialEventVipReward> GetVipRewardForEvent(int eventId) const;
    std::vector<int> GetAllEventIdsWithSameVipPassAsActive() const;
    std::vector<int> GetEventIdsWithSameVipGroup(const std::string& group) const;
    void VipPassBought();
    void ReceiveVipPassResponse(const vazizo::cup_event_vip_pass_response& response);
    void TriggerVipAnimation();

    // ==== Time

    void CheckUpEventNotices();
    void OnFrame() override;

private:
    using CupHolder = RAMDataHolder<std::string, CupRAMData>;  // by cup type

    bool HoldsEvents() const;
    void ConfigureActiveEvent();
    void ConfigureNextEvent();
    void Describe(ActiveEventState& state) const;
    void UpdateStates(float elapsed);
    std::shared_ptr<CupTypeDescription> CupTypeOf(int eventId) const;
    CupRAMData& CupEntry(const std::string& packageName, const std::string& typeName);  // created if it is missing
    const CupRAMData* FindCupEntry(const std::string& packageName, const std::string& typeName) const;
    static void SetDownloadable(std::vector<std::string> packageNames);  // ignores empty names

    bool isInitialized_ = false;
    Events specialEvents_, specialEventsByCupItemId_;
    CupTypes cupTypes_;
    std::map<int, SpecialEventRAMData> specialEventRamData_;  // by event
    std::map<std::string, CupHolder> cupRamData_;             // by package
    std::map<std::string, ExtraData> extraDataByPackageName_;

    std::shared_ptr<ActiveEventState> nextSpecialEvent_;
    std::shared_ptr<VisibleEventState> visibleEvent_;
    std::vector<std::shared_ptr<EventNoticeData>> eventNotices_;  // of the active event
    double lastNoticeCheckUp_ = 0;                                // game time
    float updateTimer_ = 0, visibilityTimer_ = 0;                 // seconds not yet passed on to the states
    bool isFirstConfiguration_ = true;                            // no active event has been configured yet
    int sessionsFromLastCupWinning_ = 0;
};
