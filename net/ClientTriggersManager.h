#pragma once
// Reports moments of the player to the server: those that the configuration describes.
#include "analytics/TypedParameter.h"
#include "config/ConfigTable.h"
#include "core/Manager.h"
#include "net/ClientTriggerDescription.h"

class ClientTriggersManager : public Manager<ClientTriggersManager> {
public:
    using Descriptions = std::vector<std::shared_ptr<ClientTriggerDescription>>;

    // Of descriptions with the same id, the last one is found by it.
    void SetData(const Descriptions& allClientTriggerDescriptions);

    // Something that may have been asked for has happened. What `isUnique` is reported once for each description.
    void Trigger(ClientTriggerEventType triggerEventType, bool isUnique, const std::vector<TypedParameter>& parameters);

    ConfigTable<int, ClientTriggerDescription> triggerDescriptionsById;
    engine::OrderedMap<ClientTriggerEventType, Descriptions> triggerDescriptionsByType;
};
