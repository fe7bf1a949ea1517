#pragma once
// Reports the player's events to the server, if the configuration describes them. A report stays in the settings, and
// is sent again whenever the descriptions are loaded, until the server has acknowledged it.
#include <optional>

#include "analytics/TypedParameter.h"
#include "config/ConfigTable.h"
#include "core/Manager.h"
#include "net/ClientTriggerDescription.h"

class ClientTriggersManager : public Manager<ClientTriggersManager> {
public:
    using Descriptions = std::vector<std::shared_ptr<ClientTriggerDescription>>;
    using Parameters = std::vector<TypedParameter>;

    // A report.
    struct SentTriggerIdentifier {
        int triggerId = 0;
        int uid = 0;
        bool isFresh = false;  // made since the app was started

        static std::optional<SentTriggerIdentifier> Deserialize(std::string_view text);  // logs what is wrong
        std::string Serialize() const;
        std::string ToString() const;
    };

    // If several descriptions have the same id, triggerDescriptionsById has the last one.
    void SetData(const Descriptions& allClientTriggerDescriptions);

    // Reports an event if a description fits it. With `isUnique`, once for each description until the next SetData.
    void Trigger(ClientTriggerEventType triggerEventType, bool isUnique, const Parameters& parameters);
    void SendTriggerToServer(const SentTriggerIdentifier& report);
    void ReceiveAckFromServer(int uid);

    // True if the description names each of the event's parameters, with the same value or a list that contains it.
    static bool ParametersMatch(const ClientTriggerDescription& description, const Parameters& parameters);

    ConfigTable<int, ClientTriggerDescription> triggerDescriptionsById;
    engine::OrderedMap<ClientTriggerEventType, Descriptions> triggerDescriptionsByType;

private:
    struct WaitTrigger {
        ClientTriggerEventType triggerEventType;
        bool isUnique;
        Parameters parameters;
    };

    void Restore();
    void Save() const;
    void Complete(int triggerId);

    bool isLoaded_ = false;
    int nextUid_ = 0;
    std::vector<WaitTrigger> waitingTriggers_;            // raised before the descriptions were loaded
    std::vector<SentTriggerIdentifier> pendingTriggers_;  // oldest first
    std::vector<int> idOfSentUniqueTriggers_, idOfCompletedSingleTriggers_;
};
