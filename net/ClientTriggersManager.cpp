#include "net/ClientTriggersManager.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "engine/base/Log.h"
#include "engine/storage/Settings.h"
#include "net/ServerConnection.h"

using engine::Json;
using engine::Settings;
using Report = ClientTriggersManager::SentTriggerIdentifier;

DESCRIBE(ClientTriggersManager) {}

static std::string TriggerKey(std::string_view suffix) {
    const PlayerData* player = PlayerData::Instance();
    return engine::Str("clntrg_", player ? player->userData.id : "", suffix);
}

static std::vector<std::string> StoredTriggerList(std::string_view suffix) {
    std::string text = Settings::Shared().GetText(TriggerKey(suffix));
    return text.empty() ? std::vector<std::string>{} : engine::Split(text, ';');
}

// The configuration may have 5, 5.0 or "5" for the same value.
static bool IsSameValue(const Json& described, const Json& value) {
    auto text = [](const Json& json) {
        if (json.Kind() == engine::JsonKind::Double) return engine::ToText(json.Number());
        return json.IsText() ? json.Text() : json.WriteCompact();
    };
    return !described.IsNull() && text(described) == text(value);
}

// ==== Descriptions and reports

Json ClientTriggerDescription::Parameters() const {
    Json parameters;
    return engine::ParseJson(rawParameters, parameters) && parameters.IsObject() ? parameters : engine::JsonObject{};
}

std::string ClientTriggerDescription::ToString() const {
    return engine::Str("Trigger ", id, " [", engine::NameOf(eventType), "]: RawParameters = ", rawParameters);
}

std::optional<Report> Report::Deserialize(std::string_view text) {
    std::vector<std::string> parts = engine::Split(text, ':');
    Report report;
    const char* fault = text.empty()                                 ? "string is empty"
                        : parts.size() < 2                           ? "string is not in the correct format"
                        : !engine::Parse(parts[0], report.triggerId) ? "can't transform first part into \"id\""
                        : !engine::Parse(parts[1], report.uid)       ? "can't transform second part uid \"id\""
                                                                     : nullptr;
    if (!fault) return report;
    engine::Log::Warning(engine::Str("Invalid serialized string: ", fault));
    return {};
}

std::string Report::Serialize() const {
    return engine::Str(triggerId, ":", uid);
}

std::string Report::ToString() const {
    return engine::Str(triggerId, ", uid=", uid, ", isFresh=", isFresh);
}

bool ClientTriggersManager::ParametersMatch(const ClientTriggerDescription& description, const Parameters& parameters) {
    const Json described = description.Parameters();
    return std::ranges::all_of(parameters, [&](const TypedParameter& parameter) {
        auto isSame = [&](const Json& value) { return IsSameValue(value, parameter.value); };
        const Json& wanted = described[parameter.name];
        return wanted.IsList() ? std::ranges::any_of(wanted.List(), isSame) : isSame(wanted);
    });
}

// ==== The manager

void ClientTriggersManager::SetData(const Descriptions& allClientTriggerDescriptions) {
    triggerDescriptionsById.clear();
    triggerDescriptionsByType.clear();
    for (const auto& description : allClientTriggerDescriptions) {
        triggerDescriptionsById.Set(description->id, description);
        triggerDescriptionsByType[description->eventType].push_back(description);
    }
    isLoaded_ = true;
    idOfSentUniqueTriggers_.clear();
    Restore();
    for (const Report& report : std::vector(pendingTriggers_)) SendTriggerToServer(report);
    for (const WaitTrigger& event : std::exchange(waitingTriggers_, {}))
        Trigger(event.triggerEventType, event.isUnique, event.parameters);
}

void ClientTriggersManager::Trigger(ClientTriggerEventType triggerEventType, bool isUnique,
                                    const Parameters& parameters) {
    if (!isLoaded_) return waitingTriggers_.push_back({triggerEventType, isUnique, parameters});
    const Descriptions* candidates = triggerDescriptionsByType.Find(triggerEventType);
    if (!candidates) return;
    auto match = std::ranges::find_if(*candidates, [&](const auto& one) { return ParametersMatch(*one, parameters); });
    if (match == candidates->end()) return;

    const int id = (*match)->id;
    if (isUnique) {
        if (std::ranges::count(idOfSentUniqueTriggers_, id)) return;
        idOfSentUniqueTriggers_.push_back(id);
    }
    Report report{id, nextUid_++, true};
    pendingTriggers_.push_back(report);
    Save();
    SendTriggerToServer(report);
}

void ClientTriggersManager::SendTriggerToServer(const Report& report) {
    if (ServerConnection* connection = ServerConnection::Instance())
        connection->SendClientTriggerRequest(report.triggerId, report.uid, report.isFresh);
}

void ClientTriggersManager::ReceiveAckFromServer(int uid) {
    auto report = std::ranges::find(pendingTriggers_, uid, &Report::uid);
    if (report == pendingTriggers_.end()) return;
    if (auto description = triggerDescriptionsById.Get(report->triggerId); description && description->isSingle)
        Complete(description->id);
    pendingTriggers_.erase(report);
    Save();
}

void ClientTriggersManager::Complete(int triggerId) {
    if (!std::ranges::count(idOfCompletedSingleTriggers_, triggerId)) idOfCompletedSingleTriggers_.push_back(triggerId);
    if (auto description = triggerDescriptionsById.Get(triggerId)) {
        std::erase(triggerDescriptionsByType[description->eventType], description);
        triggerDescriptionsById.erase(triggerId);
    }
}

// Replaces everything that belongs to the player who was signed in before.
void ClientTriggersManager::Restore() {
    constexpr int kHighestUid = 1'000'000;
    idOfCompletedSingleTriggers_.clear();
    for (const std::string& part : StoredTriggerList("_sntsngids"))
        if (int id = 0; engine::Parse(part, id)) Complete(id);

    nextUid_ = Settings::Shared().GetInt(TriggerKey("_uidcnt"));
    if (nextUid_ > kHighestUid) nextUid_ = 0;

    pendingTriggers_.clear();
    for (const std::string& part : StoredTriggerList("_pndtrgs"))
        if (auto report = Report::Deserialize(part); report && triggerDescriptionsById.contains(report->triggerId))
            pendingTriggers_.push_back(*report);
}

void ClientTriggersManager::Save() const {
    std::string completed, pending;
    for (int id : idOfCompletedSingleTriggers_) completed += engine::Str(completed.empty() ? "" : ";", id);
    for (const Report& report : pendingTriggers_) pending += (pending.empty() ? "" : ";") + report.Serialize();
    Settings& settings = Settings::Shared();
    settings.SetText(TriggerKey("_sntsngids"), completed);
    settings.SetInt(TriggerKey("_uidcnt"), nextUid_);
    settings.SetText(TriggerKey("_pndtrgs"), pending);
    settings.Save();
}
