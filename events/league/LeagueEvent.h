#pragma once
// Functions for the league's screens, about the special event through which the league is played.
#include <memory>
#include <string>

#include "events/SpecialEventsManager.h"

namespace league {

using ExtraData = SpecialEventsManager::ExtraData;
using Description = std::shared_ptr<SpecialEventDescription>;

constexpr const char* kGroupPhase = "world_group_phase";  // tags of events, and keys of their phases' names
constexpr const char* kFinalPhase = "world_final_phase";
inline bool IsPhaseTag(const std::string& tag) {
    return tag == kGroupPhase || tag == kFinalPhase;
}

Description EndedEvent();  // an ended event that is still shown, or nullptr
Description EndedOrActiveEvent();
std::string PackageOf(const Description& event);  // of its extra data; empty without an event
std::string ShownPackage();                       // of the active event, else of the ended one

enum class Load { IfHere, Download };
void RequestPackage(const std::string& package, Load load);

// The package's record. If it isn't in memory, it is requested, and the listener's OnExtraDataLoaded is called for each
// package that arrives, until StopListening.
template <class Listener>
ExtraData ExtraDataFor(Listener* listener, const std::string& package, Load load) {
    SpecialEventsManager& events = *SpecialEventsManager::Get();
    if (ExtraData data = events.GetExtraDataIfPresent(package)) return data;
    events.OnExtraDataLoaded.Remove(listener);
    events.OnExtraDataLoaded.Add(listener, &Listener::OnExtraDataLoaded);
    RequestPackage(package, load);
    return nullptr;
}
void StopListening(const engine::Component* listener);

std::string TextOf(const SpecialEventExtraDataSO& data, std::string_view id);  // translated; empty where it has none

void ShowVipBackground(const Description& event);  // only if the player has its VIP pass

// Opens the page with the results of the event that has ended; false when there is no such event or page.
bool GoToEndRewardPage(bool askForAward);

}  // namespace league
