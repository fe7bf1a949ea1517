#include "net/ClientTriggersManager.h"

DESCRIBE(ClientTriggersManager) {}

void ClientTriggersManager::SetData(const Descriptions& allClientTriggerDescriptions) {
    triggerDescriptionsById.clear();
    triggerDescriptionsByType.clear();
    for (const auto& description : allClientTriggerDescriptions) {
        triggerDescriptionsById.Set(description->id, description);
        triggerDescriptionsByType[description->eventType].push_back(description);
    }
}
