#pragma once
// Reports moments of the player to the server: those that the configuration describes. A report is kept in the
// settings, and sent again with each load of the descriptions, until the server has acknowledged it.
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
        bool isFresh = false;  // made in this run

        static std::optional<SentTriggerIdentifier> Deserialize(std::string_view text);  // logs what is wrong
        std::string Serialize() const;
        std::string ToString() const;
    };

    // Of descriptions with the same id, the last one is found by it.
    void SetData(const Descriptions& allClientTriggerDescriptions);

    // Something that may have been asked for has happened. What `isUnique` is reported once for each description.
    void Trigger(ClientTriggerEventType triggerEventType, bool isUnique, const Parameters& parameters);
    void SendTriggerToServer(const SentTriggerIdentifier& report);
    void ReceiveAckFromServer(int uid);

    // The description has to name each of the event's parameters, with its value or a list that holds it.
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
