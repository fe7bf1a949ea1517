#pragma once
// Facts about the current match that several screens need.
#include <memory>
#include <string>
#include <string_view>

class ActiveEventState;
class StateData;
class UISpecialEventProgressPanel;
struct CareerStageData;
struct TierData;
namespace engine {
class SceneObject;
}

namespace MatchFacts {

StateData& State();
CareerStageData* Stage();                   // nullptr outside the career
std::shared_ptr<ActiveEventState> Event();  // the special event that the match belongs to, or nullptr
bool IsChallenge();                         // between friends

// In coins, from the career's stage or else from the tier, whose taxes are taken off the prize.
int Fee(const TierData& tier);
int Prize(const TierData& tier);
const char* TitleKey(const TierData& tier);  // text key of the kind of match

std::string WindText(float speed);  // with one decimal

// A new panel of the event's progress; nullptr outside an event. The menus' background turns gold for a VIP.
UISpecialEventProgressPanel* CreateEventProgress(engine::SceneObject& container);

// `state`: one of TutorialStates.
bool IsTutorialDone(std::string_view state);
bool IsInTutorial(std::string_view state);

}  // namespace MatchFacts
